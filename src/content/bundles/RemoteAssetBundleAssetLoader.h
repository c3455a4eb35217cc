#pragma once

#include "content/bundles/AssetBundleAssetLoader.h"

namespace Tessarine::Bundles {

/// The bundle loader over the content server, at the address that belongs to this build.
class RemoteAssetBundleAssetLoader : public AssetBundleAssetLoader {
public:
    static constexpr const char* AndroidCompressionFilePath = "Tessarine/Build/AndroidCompression";
    static constexpr const char* StreamNameFilePath = "Tessarine/Build/StreamName";
    /// "{HOST}" is the setting "content.host", in which "{ENVIRONMENT}" stands.
    static constexpr const char* ServerURLFormat =
        "{HOST}/assetbundles/{PLATFORM}/{BUILD_TYPE}/{STREAM_NAME}/{VERSION}.{BUILD_NUMBER}/";

    /// The text of a resource, untrimmed. Throws when it is missing.
    static std::string GetStringFromTextFile(const std::string& path);

    void Initialize(IApplication& app, AssetBundleManager& manager, const std::string& environment,
                    const std::string& platform) override;
    std::string URL() const override { return url; }

private:
    std::string url;
};

} // namespace Tessarine::Bundles
