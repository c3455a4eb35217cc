/*
 * Puts the phone's services behind one object that turns C++ calls into native ones. Questions
 * about the phone go to the plug-in object, deep links and network state to two native classes,
 * and several build and version details to the platform object, which may answer from the editor.
 * The constructor gets all of these ready. Native calls that take an activity are given the
 * current one each time. Native methods are named by plain strings, so the compiler cannot catch a
 * misspelling.
 */
#include "shell/platform/PlugIns.h"

#include "app/platform/os/PluginAdapters.h"
#include "engine/util/Text.h"
#include "shell/TzvApp.h"
#include "shell/platform/StaticOrreryPlatform.h"

namespace Tessarine {

using Engine::NativeBridge;
using Engine::NativeObject;

namespace {

constexpr int VERSION_CHECK_PROTOCOL = 2;

/// Never kept: the phone may replace its activity at any time.
NativeObject Activity()
{
    return NativeBridge::CurrentActivity();
}

/// Dialogs belong to the phone's UI thread, so the call is made later.
void RunOnUiThread(std::function<void(const NativeObject& activity)> call)
{
    const NativeObject activity = Activity();
    activity.Call("runOnUiThread", Engine::NativeRunnable([call = std::move(call), activity] { call(activity); }));
}

} // namespace

PlugIns& PlugIns::Instance()
{
    // Made on first use. Nothing that runs during construction, platform.Initialize() included,
    // may come back to Instance(), because entering the initialisation of a local static again is
    // undefined.
    static PlugIns instance;
    return instance;
}

PlugIns::PlugIns() : platform(OrreryPlatform::StaticOrreryPlatform::Get())
{
    platform.Initialize();
    // The constant is passed as the name of the class to create. The activity given here is the
    // one of that moment; later calls pass the current one themselves.
    pluginInterface =
        NativeBridge::New(Plugin::Android::AndroidPluginAdapter::GAME_ANDROID_PLUGINS_NAMESPACE, Activity());
    // These two are kept as classes and no object is made of them, so what is called on them must
    // be static.
    deepLinkControllerClass = NativeBridge::Class("com.kestro.TessarineVales.DeepLinkController");
    networkMonitorClass = NativeBridge::Class("com.kestro.TessarineVales.NetworkMonitorReceiver");
}

int PlugIns::GetAndroidAPILevel()
{
    return pluginInterface.Call<int>("GetAndroidAPILevel");
}

std::string PlugIns::GetLocalizedStringFromSystem(const std::string& stringId)
{
    return pluginInterface.Call<std::string>("GetLocalizedStringFromSystem", Activity(), stringId);
}

std::string PlugIns::GetCurrCountryCode()
{
    return pluginInterface.Call<std::string>("getCountryCode", Activity());
}

std::string PlugIns::GetCarrierCountryCode()
{
    return pluginInterface.Call<std::string>("getCarrierNetworkCountryCode", Activity());
}

std::string PlugIns::GetCurrLanguageCode()
{
    return pluginInterface.Call<std::string>("getOSLang");
}

// The flag makes no difference here: the phone's locale is asked for either way.
std::string PlugIns::GetCurrLocaleCode(bool /*useAppDefined*/)
{
    return pluginInterface.Call<std::string>("getLocale", Activity());
}

std::string PlugIns::GetCurrencyCode()
{
    return pluginInterface.Call<std::string>("getCurrencyCode");
}

std::string PlugIns::GetCurrencySymbol()
{
    return pluginInterface.Call<std::string>("getCurrencySymbol");
}

// The number's type is part of the native method's name, so a change of type here needs a matching
// method on the other side.
std::string PlugIns::FormatNumberWithLocaleAwareness(int input, int groupingSize)
{
    return pluginInterface.Call<std::string>("formatNumberWithLocaleAwarenessInt", input, groupingSize);
}

std::string PlugIns::FormatNumberWithLocaleAwareness(double input, int groupingSize, bool inputIsCurrency,
                                                     bool withCurrencySymbol)
{
    return pluginInterface.Call<std::string>("formatNumberWithLocaleAwarenessDouble", input, groupingSize,
                                             inputIsCurrency, withCurrencySymbol);
}

float PlugIns::GetSystemVolume()
{
    return pluginInterface.Call<float>("getMediaVolume", Activity());
}

float PlugIns::GetBatteryLevel()
{
    return pluginInterface.Call<float>("getBatteryLevel", Activity());
}

void PlugIns::OpenSettingsApp()
{
    pluginInterface.Call("openSettingsApp", Activity());
}

std::string PlugIns::GetVersionString()
{
    return platform.GetVersionString();
}

std::string PlugIns::GetVersionStringPretty()
{
    return platform.GetPrettyVersionString();
}

// Unlike the two version strings above, this is the plug-in's whole-number version code as decimal
// text; 120 gives "120".
std::string PlugIns::GetInternalVersionString()
{
    return std::to_string(pluginInterface.Call<int>("getVersionCode"));
}

std::string PlugIns::GetBundleId()
{
    return pluginInterface.Call<std::string>("getBundleId");
}

std::string PlugIns::GetUserAgentString()
{
    return pluginInterface.Call<std::string>("getUserAgent", Activity());
}

std::string PlugIns::GetValueFromRegistry(const std::string& key, const std::string& defaultValue, bool /*obfuscated*/)
{
    return pluginInterface.Call<std::string>("getValueFromRegistry", Activity(), key, defaultValue);
}

void PlugIns::SaveValueToRegistry(const std::string& key, const std::string& value, bool /*obfuscated*/)
{
    pluginInterface.Call("saveValueToRegistry", Activity(), key, value);
}

void PlugIns::ShowFacebookMFS(const std::string& objectName, const std::string& function, const std::string& title,
                              const std::string& message, const std::vector<std::string>& suggestions,
                              const std::string& objectId, const std::string& data)
{
    // The suggestions cross as a single string, so "12" and "34" become "12,34"; a comma inside
    // one could not be told from the separator.
    const std::string suggestionsText = Engine::Text::Join(suggestions, ",");
    // The strings are captured by value because the caller's may be gone when the UI thread runs
    // this.
    RunOnUiThread([=, this](const NativeObject& activity) {
        // The misspelt name is the plug-in's.
        pluginInterface.Call("SendFacebookReqeustDialog", activity, objectName, function, title, message,
                             suggestionsText, objectId, data);
    });
}

void PlugIns::MinimizeApp()
{
    pluginInterface.Call("minimizeActivity", Activity());
}

// Must ask the plug-in and not the platform object: MobileOrreryPlatform::GetVendorID calls this
// method, and going back to it would never end.
std::string PlugIns::GetVendorID()
{
    return pluginInterface.Call<std::string>("GetAndroidDeviceId", Activity());
}

// Returns the ID as it stands at the moment of the call, so an empty result may only mean that it
// is not known yet.
std::optional<std::string> PlugIns::GetAdvertiserID()
{
    // The exchange sets the flag as it reads it, so at most one request goes out however often
    // this is called.
    if (!std::exchange(GetAdvertisingIdTaskStarted, true)) {
        if (const Engine::Handle<TzvApp> root = TzvApp::Instance()) {
            // The answer is addressed by object name and method name, so renaming either one
            // breaks the callback without a compile error.
            pluginInterface.Call("GetAndroidAdvertisingId", Activity(), root->Owner().Name(),
                                 "GetAdvertiserIDCallBack");
        }
    }
    return AndroidAdvertisingId;
}

std::string PlugIns::GetDeviceName()
{
    return pluginInterface.Call<std::string>("GetDeviceName");
}

std::string PlugIns::GetBuildType()
{
    return platform.GetBuildType();
}

std::string PlugIns::GetBuildNumber()
{
    return platform.GetBuildNumber();
}

// On a phone the platform object answers Live without asking the plug-in.
AppEnvironment::EnvironmentType PlugIns::GetEnvironmentType()
{
    return platform.GetEnvironmentType();
}

std::string PlugIns::GetFacebookAppId()
{
    return platform.GetFacebookAppId();
}

void PlugIns::RegisterDeepLinkCommand(const std::string& command, const std::vector<std::string>& schemes,
                                      const std::string& func)
{
    // Two schemes give two calls with the same command and function, and an empty list registers
    // nothing.
    for (const std::string& scheme : schemes) {
        deepLinkControllerClass.Call("RegisterDeepLinkCommand", command, scheme, func);
    }
}

void PlugIns::RegisterDeepLinkObject(const std::string& name)
{
    deepLinkControllerClass.Call("RegisterDeepLinkObject", name);
}

void PlugIns::RegisterDeepLinkScheme(const std::string& scheme, bool allowExternal)
{
    deepLinkControllerClass.Call("RegisterDeepLinkScheme", scheme, allowExternal);
}

void PlugIns::InitializeVersionCheck()
{
    pluginInterface.Call("InitializeVersionCheck", Activity(), VERSION_CHECK_PROTOCOL);
}

bool PlugIns::IsCurrentVersionSupported()
{
    return pluginInterface.Call<bool>("IsCurrentVersionSupported");
}

bool PlugIns::IsNewVersionAvailable()
{
    return pluginInterface.Call<bool>("IsNewVersionAvailable");
}

void PlugIns::ShowUpgradeDialog(bool forceUpgrade)
{
    RunOnUiThread(
        [=, this](const NativeObject& activity) { pluginInterface.Call("ShowUpgradeDialog", activity, forceUpgrade); });
}

void PlugIns::RegisterNetworkMonitor(const std::string& objName, const std::string& funcName)
{
    networkMonitorClass.Call("registerNetworkMonitor", Activity(), objName, funcName);
}

NetworkMonitorStatus PlugIns::GetNetworkStatus(bool forceRefresh)
{
    // The native number is cast without a range check, so its codes must agree with the values of
    // NetworkMonitorStatus.
    return static_cast<NetworkMonitorStatus>(
        networkMonitorClass.Call<int>("getNetworkStatus", Activity(), forceRefresh));
}

bool PlugIns::IsNetworkReachable()
{
    return networkMonitorClass.Call<bool>("isNetworkReachable");
}

void PlugIns::OnApplicationPause()
{
    pluginInterface.Call("OnPause", Activity());
}

void PlugIns::OnApplicationResume()
{
    // The activity is fetched again, as it may not be the one that OnPause was given.
    pluginInterface.Call("OnResume", Activity());
}

bool PlugIns::IsAndroidNotchPresent()
{
    return pluginInterface.Call<bool>("IsAndroidNotchPresent", Activity());
}

int PlugIns::GetTopNotchDisplayHeight()
{
    return pluginInterface.Call<int>("GetTopNotchDisplay", Activity());
}

int PlugIns::GetBottomNotchDisplayHeight()
{
    return pluginInterface.Call<int>("GetBottomNotchDisplay", Activity());
}

} // namespace Tessarine
