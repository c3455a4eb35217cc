/*
 * Answers questions about the build and opens addresses, on Android by forwarding to a native
 * plug-in object and in a browser from settings. The Android calls need Initialize first, since it
 * creates that object. The browser adapter reads its settings once, in the constructor, so later
 * changes to them do not show.
 */
#include "app/platform/os/PluginAdapters.h"

#include "engine/io/Settings.h"
#include "engine/platform/Device.h"
#include "engine/util/Text.h"

using Engine::NativeBridge;
using Engine::Settings;

namespace Plugin::Android {

// The other methods call through the object made here.
void AndroidPluginAdapter::Initialize()
{
    androidPlugin = NativeBridge::New(GAME_ANDROID_PLUGINS_NAMESPACE, NativeBridge::CurrentActivity());
}

std::string AndroidPluginAdapter::GetVersionString()
{
    return androidPlugin.Call<std::string>("getVersionString");
}

std::string AndroidPluginAdapter::GetPrettyVersionString()
{
    return androidPlugin.Call<std::string>("getVersionStringPretty");
}

std::string AndroidPluginAdapter::GetBuildType()
{
    return androidPlugin.Call<std::string>("GetBuildType", NativeBridge::CurrentActivity());
}

std::string AndroidPluginAdapter::GetBuildNumber()
{
    return androidPlugin.Call<std::string>("GetBuildNumber", NativeBridge::CurrentActivity());
}

bool AndroidPluginAdapter::OpenURL(const std::string& url, bool usePackageName)
{
    return androidPlugin.Call<bool>("openURL", NativeBridge::CurrentActivity(), url, usePackageName);
}

bool AndroidPluginAdapter::CanOpenURL(const std::string& url, bool usePackageName)
{
    return androidPlugin.Call<bool>("canOpenURL", NativeBridge::CurrentActivity(), url, usePackageName);
}

} // namespace Plugin::Android

namespace Plugin::WebGL {

WebGLPluginAdapter::WebGLPluginAdapter()
    : buildVersion(Settings::Get("web.version")), environment(Settings::Get("web.environment")),
      buildType(Settings::Get("web.buildType")), buildNumber(Settings::Get("web.buildNumber"))
{
}

std::string WebGLPluginAdapter::GetPrettyVersionString()
{
    // Version "1.4" with build number "27" gives "1.4(27)".
    return Engine::Text::Format("{0}({1})", buildVersion, buildNumber);
}

// The setting is kept as text and parsed on each call.
PluginAdapter::EnvironmentType WebGLPluginAdapter::GetEnvironmentType()
{
    return Tessarine::AppEnvironment::Parse(environment);
}

// The result is true whatever becomes of the request, and a package name is treated like any other
// address.
bool WebGLPluginAdapter::OpenURL(const std::string& url, bool /*usePackageName*/)
{
    Engine::Device::OpenUrl(url);
    return true;
}

} // namespace Plugin::WebGL
