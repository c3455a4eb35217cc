/*
 * Builds the content server's address once, in `Initialize`, from the build's properties and two
 * text resources; `URL` then returns the stored result.
 */
#include "content/bundles/RemoteAssetBundleAssetLoader.h"

#include "app/IApplication.h"
#include "app/platform/IPlugIns.h"
#include "engine/assets/Resources.h"
#include "engine/io/Settings.h"
#include "engine/util/Text.h"

namespace Tessarine::Bundles {

std::string RemoteAssetBundleAssetLoader::GetStringFromTextFile(const std::string& path)
{
    return Engine::Resources::Get<Engine::TextAsset>(path).text;
}

void RemoteAssetBundleAssetLoader::Initialize(IApplication& app, AssetBundleManager& manager,
                                              const std::string& environment, const std::string& platform)
{
    IPlugIns& plugIns = app.PlugIns();
    // The order matters: the host comes first because its value contains "{ENVIRONMENT}", which a
    // later entry fills in. Version "1.2" and build number "34" end up as "1.2.34".
    const std::pair<const char*, std::string> places[] = {
        {"{HOST}", Engine::Settings::Get("content.host")},
        {"{PLATFORM}", platform},
        {"{VERSION}", plugIns.GetVersionString()},
        {"{ENVIRONMENT}", Engine::Text::ToLower(environment)},
        {"{BUILD_TYPE}", Engine::Text::ToLower(plugIns.GetBuildType())},
        {"{BUILD_NUMBER}", plugIns.GetBuildNumber()},
        {"{STREAM_NAME}", GetStringFromTextFile(StreamNameFilePath)},
    };
    url = ServerURLFormat;
    for (const auto& [place, value] : places) {
        url = Engine::Text::Replace(url, place, value);
    }
    // Resource text is not trimmed, so a line break at its end would become part of the address.
    url += GetStringFromTextFile(AndroidCompressionFilePath) + "/";
    // The address is complete before the base class starts, and the base gets the environment in
    // its original case.
    AssetBundleAssetLoader::Initialize(app, manager, environment, platform);
}

} // namespace Tessarine::Bundles
