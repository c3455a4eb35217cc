/*
 * Declares the phone side of IPlugIns as one shared object, reached through Instance(). Calls fall
 * into two groups: those declared without a body are implemented outside the class, while those
 * with a body right here do nothing or return a constant. The object keeps handles to native
 * objects and a reference to the platform object for its whole life. The advertising id reaches it
 * from outside, through SetAndroidAdvertisingId, and is stored as an optional.
 */
#pragma once

#include "app/platform/IPlugIns.h"
#include "engine/native/NativeBridge.h"

namespace OrreryPlatform {
// A forward declaration is enough here, as the class below only holds a reference; code that calls
// the platform object needs the full header.
class TessarineLumensOrreryPlatform;
} // namespace OrreryPlatform

namespace Tessarine {

/// The calls into the game's Android plug-in. What Android has no counterpart for gets a fixed answer.
class PlugIns : public IPlugIns {
public:
    // The constructor is protected, so outside code gets its object here and can't make a second
    // one.
    static PlugIns& Instance();

    // This method and the two below it are not marked as overrides, so callers should hold a
    // PlugIns, not just an IPlugIns, to reach them.
    int GetAndroidAPILevel();
    /// A text of the phone's own table, for screens that show before the localiser exists.
    std::string GetLocalizedStringFromSystem(const std::string& stringId);
    /// Takes the phone's answer to GetAdvertiserID.
    void SetAndroidAdvertisingId(std::string id) { AndroidAdvertisingId = std::move(id); }

    std::string GetCurrCountryCode() override;
    std::string GetCarrierCountryCode() override;
    std::string GetCurrLanguageCode() override;
    std::string GetCurrLocaleCode(bool useAppDefined) override;
    std::string GetCurrencyCode() override;
    std::string GetCurrencySymbol() override;
    // Called on this type with two arguments, a double such as 2.75 picks this overload and
    // arrives as 2; the overload below needs all four arguments.
    std::string FormatNumberWithLocaleAwareness(int input, int groupingSize) override;
    std::string FormatNumberWithLocaleAwareness(double input, int groupingSize, bool inputIsCurrency,
                                                bool withCurrencySymbol) override;

    float GetSystemVolume() override;
    float GetBatteryLevel() override;
    void OpenSettingsApp() override;

    std::string GetVersionString() override;
    std::string GetVersionStringPretty() override;
    std::string GetInternalVersionString() override;
    std::string GetBundleId() override;
    std::string GetUserAgentString() override;

    // Values travel as text, numbers included. The help link, for example, reads "LastPlayedLevel"
    // with the default "0" and parses the answer itself.
    std::string GetValueFromRegistry(const std::string& key, const std::string& defaultValue, bool obfuscated) override;
    void SaveValueToRegistry(const std::string& key, const std::string& value, bool obfuscated) override;

    void ShowFacebookMFS(const std::string& objectName, const std::string& function, const std::string& title,
                         const std::string& message, const std::vector<std::string>& suggestions,
                         const std::string& objectId, const std::string& data) override;

    void MinimizeApp() override;

    std::string GetVendorID() override;
    // The optional lets a caller tell "no id" from an id that is an empty text.
    std::optional<std::string> GetAdvertiserID() override;
    std::string GetDeviceName() override;
    std::string GetBuildType() override;
    std::string GetBuildNumber() override;
    AppEnvironment::EnvironmentType GetEnvironmentType() override;
    std::string GetFacebookAppId() override;

    void RegisterDeepLinkCommand(const std::string& command, const std::vector<std::string>& schemes,
                                 const std::string& func) override;
    void RegisterDeepLinkScheme(const std::string& scheme, bool allowExternal) override;
    void RegisterDeepLinkObject(const std::string& name) override;

    void InitializeVersionCheck() override;
    bool IsCurrentVersionSupported() override;
    bool IsNewVersionAvailable() override;
    void ShowUpgradeDialog(bool forceUpgrade) override;

    void RegisterNetworkMonitor(const std::string& objName, const std::string& funcName) override;
    NetworkMonitorStatus GetNetworkStatus(bool forceRefresh) override;
    bool IsNetworkReachable() override;

    void OnApplicationPause() override;
    void OnApplicationResume() override;

    bool IsAndroidNotchPresent() override;
    int GetTopNotchDisplayHeight() override;
    int GetBottomNotchDisplayHeight() override;

    // Android has no counterpart for these.
    void PassCheckpoint(const std::string&) override {}
    // Both texts are dropped, and the caller gets no sign of it.
    void SubmitUserFeedback(const std::string&, const std::string&) override {}
    // The same answer as for an empty clipboard, so a caller can't tell the two apart.
    std::string GetTextFromClipboard() override { return ""; }
    // Answers yes without asking the phone, unlike its neighbours, because OpenSettingsApp has an
    // implementation of its own.
    bool CanOpenSettingsApp() override { return true; }
    void SaveValueToArrayInRegistry(const std::string&, const std::string&) override {}
    // Matches the empty method above: nothing is stored, so no value is ever found.
    int GetValueIndexFromArrayInRegistry(const std::string&, const std::string&) override { return -1; }
    void SetApplicationBadgeNumber(int) override {}
    // Stays 0 whatever number was set, since the setter keeps nothing.
    int GetApplicationBadgeNumber() override { return 0; }
    // Returns normally, so the code after a call goes on running.
    void ForceAppCrash() override {}
    void DisableMultiTouch() override {}
    void WriteItemToKeyChain(const std::string&, const std::string&, const std::string&) override {}
    // Gives an empty text even right after WriteItemToKeyChain, which stores nothing.
    std::string ReadItemFromKeyChain(const std::string&, const std::string&) override { return ""; }
    void ResetKeychainItem(const std::string&, const std::string&) override {}
    // Callers that ask this first skip the iCloud calls below, which would read an empty text and
    // write nothing.
    bool IsICloudContainerAvailable() override { return false; }
    std::string ReadItemFromICloud(const std::string&, bool, bool) override { return ""; }
    void WriteItemToICloud(const std::string&, const std::string&, bool) override {}
    void ResetICloudItem(const std::string&, bool) override {}
    void SyncFS() override {}
    std::optional<std::string> GetPlatformPartnerAffiliations() override { return std::nullopt; }
    bool IsDeviceiPhoneX() override { return false; }

protected:
    PlugIns();

private:
    // Bound in the constructor and never rebound, so the platform object must outlive this one.
    OrreryPlatform::TessarineLumensOrreryPlatform& platform;
    Engine::NativeObject pluginInterface;
    Engine::NativeObject deepLinkControllerClass;
    Engine::NativeObject networkMonitorClass;
    // Has no value until SetAndroidAdvertisingId is called; a later call replaces the id. An empty
    // text passed in still counts as a value.
    std::optional<std::string> AndroidAdvertisingId;
    // An id without a value can't tell a request not yet made from one still unanswered; a
    // separate flag can.
    bool GetAdvertisingIdTaskStarted = false;
};

} // namespace Tessarine
