/*
 * Registers with the native bridge the classes and methods that the game calls on its phone, and
 * answers them from settings, the locale, a stored registry and the desktop. Simple questions are
 * answered in place, while network, links and notifications bring method tables of their own.
 * Alerts and opened addresses are recorded in lists, and only an interactive phone goes on to show
 * or open them on the desktop.
 */
#include "standins/phone/Phone.h"

#include "engine/core/Log.h"
#include "engine/crypto/Crypto.h"
#include "engine/input/Input.h"
#include "engine/io/Files.h"
#include "engine/io/Settings.h"
#include "engine/native/NativeBridge.h"
#include "engine/platform/Device.h"
#include "engine/platform/Diagnostics.h"
#include "engine/platform/Screen.h"
#include "engine/util/MainThread.h"
#include "engine/util/Text.h"
#include "standins/phone/ExpansionDownloader.h"
#include "standins/phone/Receiver.h"
#include "standins/phone/SystemStrings.h"

#include <SDL2/SDL.h>

namespace StandIns {

using Engine::NativeBridge;
using Engine::NativeMethods;
using Engine::Settings;
using Activity = const Engine::NativeObject&;
using String = const std::string&;

namespace {

int VersionCode()
{
    return Settings::GetInt("phone.versionCode");
}

bool IsVersionSupported()
{
    // With a minimum of 10 and a latest version of 15, version 12 is supported and
    // IsNewVersionAvailable is true as well.
    return VersionCode() >= Settings::GetInt("phone.minimumVersionCode");
}

/// The other apps are only names in a setting, and opening one starts nothing.
bool IsForAnInstalledApp(String url)
{
    const auto schemes =
        Engine::Text::Split(Settings::Get("phone.installedSchemes"), ',', Engine::Text::Empties::Remove);
    // Without a colon find gives npos and the whole text is compared, so a bare name works too.
    return std::ranges::count(schemes, url.substr(0, url.find(':'))) > 0;
}

float BatteryLevel()
{
    // SDL sets -1 when it cannot tell, as on a desktop without a battery, and that reads as full.
    // Otherwise 42 percent becomes 0.42.
    int percent = -1;
    SDL_GetPowerInfo(nullptr, &percent);
    return percent < 0 ? 1.0f : static_cast<float>(percent) / 100.0f;
}

Engine::Screen::Notches CutOuts()
{
    return Engine::Screen::Instance().CutOuts();
}

void RegisterPerformanceMemory()
{
    // Each object that the constructor makes shares this one table, which lives as long as any of
    // them or the registered lambda.
    const auto methods = std::make_shared<NativeMethods>();
    methods->Add("getUsedMemorySize",
                 [] { return static_cast<double>(Engine::Diagnostics::MeasureMemory().resident); });

    NativeMethods statics;
    statics.Add(NativeBridge::CONSTRUCTOR, [methods] { return Engine::NativeObject(methods); });
    NativeBridge::Register("com.kestro.performancememory.PerformanceMemory", std::move(statics));
}

} // namespace

Phone::Phone(const PhoneOptions& options)
    : interactive(options.interactive), locale(options.locale),
      registry(Engine::Files::DataPath("phone/registry.json")), network(options.online),
      notifications(Engine::Files::DataPath("phone/notifications.json"))
{
    // The notch methods read these values back through CutOuts, not from the settings.
    Engine::Screen::Instance().SetCutOuts(
        {.top = Settings::GetInt("phone.topCutOut"), .bottom = Settings::GetInt("phone.bottomCutOut")});
    RegisterActivity();
    RegisterPlugins();
    RegisterPerformanceMemory();
    NativeBridge::Register("com.kestro.TessarineVales.NetworkMonitorReceiver", network.Methods());
    NativeBridge::Register("com.kestro.TessarineVales.DeepLinkController", links.Methods());
    NativeBridge::Register("com.kestro.TessarineVales.ExpansionDownloader", ExpansionDownloaderMethods());
    NativeBridge::Register("com.wub.local_notification_scheduler.LocalNotificationScheduler", notifications.Methods());
}

Phone::~Phone()
{
    // The bridge is emptied first, while the members its methods point to still exist.
    NativeBridge::Clear();
}

void Phone::RegisterActivity()
{
    NativeMethods activity;
    // The runnable waits in the main thread's queue. The life token is checked when its turn
    // comes, so it is dropped if the phone has been destroyed meanwhile.
    activity.Add("runOnUiThread", [life = Life()](const Engine::NativeRunnable& runnable) {
        Engine::MainThread::Post([life, runnable] {
            if (life.IsAlive()) {
                runnable();
            }
        });
    });
    NativeBridge::SetCurrentActivity(std::move(activity));
}

void Phone::RegisterPlugins()
{
    const auto methods = std::make_shared<NativeMethods>();
    AddLocaleMethods(*methods);
    AddDeviceMethods(*methods);
    AddVersionMethods(*methods);
    AddSystemMethods(*methods);

    NativeMethods statics;
    statics.Add(NativeBridge::CONSTRUCTOR, [methods](Activity) { return Engine::NativeObject(methods); });
    NativeBridge::Register("com.kestro.TessarineVales.Plugins", std::move(statics));
}

void Phone::AddLocaleMethods(NativeMethods& methods)
{
    methods.Add("getCountryCode", [this](Activity) { return locale.Country(); });
    // Without the setting, the carrier is taken to be from the locale's own country.
    methods.Add("getCarrierNetworkCountryCode",
                [this](Activity) { return Settings::Get("phone.carrierCountry", locale.Country()); });
    methods.Add("getOSLang", [this] { return locale.Language(); });
    methods.Add("getLocale", [this](Activity) { return locale.Code(); });
    methods.Add("getCurrencyCode", [this] { return locale.CurrencyCode(); });
    methods.Add("getCurrencySymbol", [this] { return locale.CurrencySymbol(); });
    methods.Add("formatNumberWithLocaleAwarenessInt",
                [this](int number, int grouping) { return locale.FormatNumber(number, grouping); });
    methods.Add("formatNumberWithLocaleAwarenessDouble", [this](double number, int grouping, bool isCurrency,
                                                                bool withSymbol) {
        // withSymbol matters for money alone; a plain number drops it.
        return isCurrency ? locale.FormatMoney(number, grouping, withSymbol) : locale.FormatNumber(number, grouping);
    });
    methods.Add("GetLocalizedStringFromSystem",
                [this](Activity, String id) { return SystemString(id, locale.Language()); });
}

void Phone::AddDeviceMethods(NativeMethods& methods)
{
    methods.Add("getMediaVolume", [](Activity) { return 1.0f; });
    methods.Add("getBatteryLevel", [](Activity) { return BatteryLevel(); });
    methods.Add("GetDeviceName", [] { return Settings::Get("phone.deviceName"); });
    methods.Add("GetAndroidAPILevel", [] { return Settings::GetInt("phone.apiLevel"); });
    methods.Add("GetAndroidDeviceId", [this](Activity) { return LastingId("phone.deviceId"); });
    // Nothing is returned to the caller: the id arrives later as a message to the named object and
    // method.
    methods.Add("GetAndroidAdvertisingId", [this](Activity, String object, String method) {
        Receiver{object, method}.SendLater(LastingId("phone.advertisingId"));
    });
    methods.Add("IsAndroidNotchPresent", [](Activity) { return CutOuts().top > 0 || CutOuts().bottom > 0; });
    methods.Add("GetTopNotchDisplay", [](Activity) { return CutOuts().top; });
    methods.Add("GetBottomNotchDisplay", [](Activity) { return CutOuts().bottom; });
    methods.Add("getUserAgent", [](Activity) {
        return fmt::format("TessarineVales/{} ({})", Settings::Get("phone.version"), Settings::Get("phone.deviceName"));
    });
}

void Phone::AddVersionMethods(NativeMethods& methods)
{
    methods.Add("getBundleId", [] { return Settings::Get("phone.bundleId"); });
    methods.Add("getVersionCode", VersionCode);
    methods.Add("getVersionString", [] { return Settings::Get("phone.version"); });
    methods.Add("getVersionStringPretty", [] {
        return fmt::format("{} ({})", Settings::Get("phone.version"), Settings::Get("phone.buildNumber"));
    });
    methods.Add("GetBuildType", [](Activity) { return Settings::Get("phone.buildType"); });
    methods.Add("GetBuildNumber", [](Activity) { return Settings::Get("phone.buildNumber"); });

    // There is no shop to ask: the settings say which versions it would offer.
    methods.Add("InitializeVersionCheck", [](Activity, int) {});
    methods.Add("IsCurrentVersionSupported", IsVersionSupported);
    methods.Add("IsNewVersionAvailable", [] { return VersionCode() < Settings::GetInt("phone.latestVersionCode"); });
    methods.Add("ShowUpgradeDialog", [this](Activity, bool force) {
        // force shows the alert even for a supported version; otherwise it appears only below the
        // minimum.
        if (force || !IsVersionSupported()) {
            ShowAlert(SystemString("upgrade_required_text", locale.Language()));
        }
    });
}

void Phone::AddSystemMethods(NativeMethods& methods)
{
    // The game shares this registry with LastingId, so a value saved here under an id's key
    // replaces that id.
    methods.Add("getValueFromRegistry",
                [this](Activity, String key, String fallback) { return registry.Get(key, fallback); });
    methods.Add("saveValueToRegistry", [this](Activity, String key, String value) { registry.Set(key, value); });
    methods.Add("canOpenURL",
                [this](Activity, String url, bool usePackageName) { return CanOpen(url, usePackageName); });
    methods.Add("openURL", [this](Activity, String url, bool usePackageName) { return OpenUrl(url, usePackageName); });
    methods.Add("openSettingsApp",
                [this](Activity) { ShowAlert(SystemString("no_settings_app_text", locale.Language())); });
    methods.Add("minimizeActivity", [this](Activity) { OnMinimize(); });
    // OnPause and OnResume do nothing here; the notification scheduler learns of a pause through
    // its own ActivityPaused and ActivityResumed.
    methods.Add("OnPause", [](Activity) {});
    methods.Add("OnResume", [](Activity) {});
    // Without the social network's own app the dialog cannot be shown, which a phone reports like this too.
    methods.Add("SendFacebookReqeustDialog",
                [](Activity, String object, String method, String, String, String, String, String) {
                    Receiver{object, method}.SendLater("error");
                });
}

std::string Phone::LastingId(String key)
{
    // The first request stores a new id and later ones read it back, so it lasts as long as the
    // registry does.
    if (registry.Get(key).empty()) {
        registry.Set(key, Engine::Crypto::NewGuid());
    }
    return registry.Get(key);
}

void Phone::TapNotification(const NotificationScheduler::Notification& notification, bool wasGameRunning)
{
    // Inside lets the link through even if its scheme is closed to the outside. If the game has
    // not named its receiver yet, as when the tap starts it, the link waits. Category 3 with the
    // game closed sends the texts 3 and false.
    links.Open(
        fmt::format("tzvvales://localNotification?category={}&running={}", notification.category, wasGameRunning),
        DeepLinks::Origin::Inside);
}

/// A desktop has no other apps to open.
bool Phone::CanOpen(String url, bool usePackageName) const
{
    // Both tests after the colon belong to the second branch: a package name is looked up in the
    // setting alone, and any other address may belong to the desktop or to the game.
    return usePackageName ? IsForAnInstalledApp(url) : Engine::Device::CanOpenUrl(url) || links.IsForTheGame(url);
}

bool Phone::OpenUrl(String url, bool usePackageName)
{
    if (!CanOpen(url, usePackageName)) {
        return false;
    }
    // A link of the game's own is handed over here and is not added to openedUrls. The result is
    // true even if no handler is registered and the link is dropped.
    if (!usePackageName && links.IsForTheGame(url)) {
        links.Open(url, DeepLinks::Origin::Inside);
        return true;
    }
    openedUrls.push_back(url);
    Engine::Input::Instance().NoteNewMeaning();
    // A package name, or a phone that is not interactive, counts as opened without touching the
    // desktop.
    return usePackageName || !interactive || Engine::Device::OpenUrl(url);
}

void Phone::ShowAlert(String text)
{
    // Recorded and logged before the box, because the box blocks until it is dismissed.
    alerts.push_back(text);
    Engine::Log::Info("Phone alert: {}", text);
    if (interactive) {
        SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_INFORMATION, "Tessarine Vales", text.c_str(), nullptr);
    }
}

} // namespace StandIns
