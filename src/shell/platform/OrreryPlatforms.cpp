/*
 * Answers the game's questions about its platform from whichever source applies. The shared layer
 * prefers the editor's value and otherwise asks the plug-in adapter. Phones take their IDs from
 * the persistor and their locale from the native plug-ins, while the web build takes both from the
 * social profile. No answer is stored here, so each call asks its source again.
 */
#include "shell/platform/OrreryPlatforms.h"

#include "app/App.h"
#include "engine/io/Settings.h"
#include "engine/platform/Device.h"
#include "engine/util/Text.h"
#include "profile/files/FileWrapper.h"
#include "profile/save/MobileIDPersistor.h"
#include "services/ads/video/SupersonicManager.h"
#include "shell/platform/PlugIns.h"
#include "social/SocialFactory.h"
#include "telemetry/Counters.h"

namespace OrreryPlatform {

using Tessarine::App;
using Tessarine::AppEnvironment;

namespace {

/// Empty while nobody is logged in.
Tessarine::SocialProfile LoggedInPlayer()
{
    // A default profile stands in when there is none, so callers read its fields without testing
    // for a login.
    return Tessarine::SocialFactory::Facebook().GetProfile().value_or(Tessarine::SocialProfile());
}

// Splits a locale such as "pt_BR" into "pt" and "BR" and returns the piece asked for. With fewer
// than two pieces the fallback is returned, so an index of 0 or 1 is always in range; a higher one
// is not checked.
std::string WebLocalePiece(std::size_t index, const std::string& fallback)
{
    const auto pieces = Engine::Text::SplitAny(LoggedInPlayer().locale, WebGLOrreryPlatform::LOCALE_DELIMS);
    return pieces.size() >= 2 ? pieces[index] : fallback;
}

} // namespace

std::string AdaptedOrreryPlatform::GetVersionString()
{
    // The choice rests on ShouldBeUsed and not on what the value holds; when it is true, the
    // adapter is not asked at all.
    const auto editor = editorAdapter.GetBundleVersion();
    return editor.ShouldBeUsed() ? editor.GetValue() : pluginAdapter->GetVersionString();
}

std::string AdaptedOrreryPlatform::GetPrettyVersionString()
{
    const auto editor = editorAdapter.GetBundleVersion();
    return editor.ShouldBeUsed() ? editor.GetValue() : pluginAdapter->GetPrettyVersionString();
}

std::string AdaptedOrreryPlatform::GetBuildNumber()
{
    const auto editor = editorAdapter.GetEmptyString();
    return editor.ShouldBeUsed() ? editor.GetValue() : pluginAdapter->GetBuildNumber();
}

std::string AdaptedOrreryPlatform::GetFacebookAppId()
{
    const EnvironmentType type = GetEnvironmentType();
    // Values that follow Live in the enum share Stage's setting, so the order of the enumerators
    // matters here.
    const EnvironmentType known = type > EnvironmentType::Live ? EnvironmentType::Stage : type;
    return Engine::Settings::Get(fmt::format("facebookAppId.{}", AppEnvironment::NameOf(known)));
}

std::unique_ptr<Tessarine::IFile> AdaptedOrreryPlatform::GetFileHandle()
{
    return std::make_unique<Tessarine::StreamedFileHandle>();
}

bool AdaptedOrreryPlatform::CanOpenURL(const std::string& url, bool usePackageName)
{
    return pluginAdapter->CanOpenURL(url, usePackageName);
}

bool AdaptedOrreryPlatform::OpenURL(const std::string& url, bool usePackageName)
{
    return pluginAdapter->OpenURL(url, usePackageName);
}

std::string MobileOrreryPlatform::GetLocalUID()
{
    return idPersistor->GetLocalUID();
}

std::string MobileOrreryPlatform::GetGeneratedGUID()
{
    return idPersistor->GetGeneratedGUID();
}

std::string MobileOrreryPlatform::GetBuildType()
{
    const auto editor = editorAdapter.GetEmptyString();
    return editor.ShouldBeUsed() ? editor.GetValue() : pluginAdapter->GetBuildType();
}

std::optional<std::string> MobileOrreryPlatform::GetOSVersion()
{
    return Engine::Device::Instance().operatingSystem;
}

std::optional<std::string> MobileOrreryPlatform::GetHardwareVersion()
{
    return Engine::Device::Instance().model;
}

std::optional<std::string> MobileOrreryPlatform::GetVendorID()
{
    return Tessarine::PlugIns::Instance().GetVendorID();
}

int MobileOrreryPlatform::GetLocalNoteStats()
{
    return Tessarine::LocalNotesTelemetry::Build().Encode();
}

std::string MobileOrreryPlatform::GetLanguageCode()
{
    return App::PlugIns().GetCurrLanguageCode();
}

std::string MobileOrreryPlatform::GetCountryCode()
{
    return App::PlugIns().GetCurrCountryCode();
}

std::string MobileOrreryPlatform::GetSupersonicAppKey()
{
    // The identifier comes from the derived class, so the key ends in "Android" or "iOS"; a
    // changed identifier needs a changed setting.
    return Engine::Settings::Get("supersonicAppKey." + GetPlatformIdentifier());
}

void MobileOrreryPlatform::InitializeSupersonic()
{
    Tessarine::SupersonicManager::Instance().Initialize();
}

std::string WebGLOrreryPlatform::GetLocalUID()
{
    // Until someone logs in this is the empty profile's uid, so an early answer must not be kept
    // as the player's ID.
    return LoggedInPlayer().uid;
}

std::string WebGLOrreryPlatform::GetBuildType()
{
    const auto editor = editorAdapter.GetBuildType();
    return editor.ShouldBeUsed() ? editor.GetValue() : pluginAdapter->GetBuildType();
}

AppEnvironment::EnvironmentType WebGLOrreryPlatform::GetEnvironmentType()
{
    const auto editor = editorAdapter.GetEnvironmentType();
    // The editor gives the environment as text, which has to be parsed; the adapter already gives
    // the enum.
    return editor.ShouldBeUsed() ? AppEnvironment::Parse(editor.GetValue()) : pluginAdapter->GetEnvironmentType();
}

std::string WebGLOrreryPlatform::GetLanguageCode()
{
    return WebLocalePiece(0, "en");
}

std::string WebGLOrreryPlatform::GetCountryCode()
{
    return WebLocalePiece(1, "US");
}

} // namespace OrreryPlatform
