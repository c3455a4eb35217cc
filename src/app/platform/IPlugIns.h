#pragma once

#include "app/AppEnvironment.h"
#include "app/platform/NetworkMonitorStatus.h"

#include <optional>
#include <string>
#include <vector>

namespace Tessarine {

/// The game's one door to the native side of the phone. Answers that take time come back on a later frame, as
/// messages to the scene object that the caller named.
class IPlugIns {
public:
    virtual ~IPlugIns() = default;

    // Checkpoints and feedback
    virtual void PassCheckpoint(const std::string& checkpoint) = 0;
    virtual void SubmitUserFeedback(const std::string& levelKey, const std::string& feedback) = 0;

    // Locale, country, currency and numbers
    virtual std::string GetCurrCountryCode() = 0;
    /// Empty without a SIM card.
    virtual std::string GetCarrierCountryCode() = 0;
    virtual std::string GetCurrLanguageCode() = 0;
    virtual std::string GetCurrLocaleCode(bool useAppDefined) = 0;
    virtual std::string GetCurrencyCode() = 0;
    virtual std::string GetCurrencySymbol() = 0;
    virtual std::string FormatNumberWithLocaleAwareness(int input, int groupingSize) = 0;
    virtual std::string FormatNumberWithLocaleAwareness(double input, int groupingSize, bool inputIsCurrency,
                                                        bool withCurrencySymbol) = 0;

    // Device state
    virtual float GetSystemVolume() = 0;
    virtual std::string GetTextFromClipboard() = 0;
    virtual float GetBatteryLevel() = 0;
    virtual bool CanOpenSettingsApp() = 0;
    virtual void OpenSettingsApp() = 0;

    // Versions and identity of the build
    virtual std::string GetVersionString() = 0;
    virtual std::string GetVersionStringPretty() = 0;
    virtual std::string GetInternalVersionString() = 0;
    virtual std::string GetBundleId() = 0;
    virtual std::string GetUserAgentString() = 0;

    // The key-value store, which survives restarts
    virtual std::string GetValueFromRegistry(const std::string& key, const std::string& defaultValue,
                                             bool obfuscated) = 0;
    virtual void SaveValueToRegistry(const std::string& key, const std::string& value, bool obfuscated) = 0;
    virtual void SaveValueToArrayInRegistry(const std::string& arrayName, const std::string& value) = 0;
    /// -1 when the value is not in the array.
    virtual int GetValueIndexFromArrayInRegistry(const std::string& arrayName, const std::string& value) = 0;

    // The badge on the game's icon
    virtual void SetApplicationBadgeNumber(int number) = 0;
    virtual int GetApplicationBadgeNumber() = 0;

    /// Opens the friend-request dialog; its result goes to `function` of the scene object `objectName`.
    virtual void ShowFacebookMFS(const std::string& objectName, const std::string& function, const std::string& title,
                                 const std::string& message, const std::vector<std::string>& suggestions,
                                 const std::string& objectId, const std::string& data) = 0;

    // Application control
    virtual void MinimizeApp() = 0;
    virtual void ForceAppCrash() = 0;
    virtual void DisableMultiTouch() = 0;

    // Device ids and build facts
    virtual std::string GetVendorID() = 0;
    /// The first call asks the phone; there is no id until it has answered.
    virtual std::optional<std::string> GetAdvertiserID() = 0;
    virtual std::string GetDeviceName() = 0;
    virtual std::string GetBuildType() = 0;
    virtual std::string GetBuildNumber() = 0;
    virtual AppEnvironment::EnvironmentType GetEnvironmentType() = 0;
    virtual std::string GetFacebookAppId() = 0;

    // Deep links
    virtual void RegisterDeepLinkCommand(const std::string& command, const std::vector<std::string>& schemes,
                                         const std::string& func) = 0;
    virtual void RegisterDeepLinkObject(const std::string& name) = 0;
    virtual void RegisterDeepLinkScheme(const std::string& scheme, bool allowExternal) = 0;

    // Version check
    virtual void InitializeVersionCheck() = 0;
    virtual bool IsCurrentVersionSupported() = 0;
    virtual bool IsNewVersionAvailable() = 0;
    /// The phone decides whether there is anything to show.
    virtual void ShowUpgradeDialog(bool forceUpgrade) = 0;

    // Network monitor
    virtual void RegisterNetworkMonitor(const std::string& objName, const std::string& funcName) = 0;
    virtual NetworkMonitorStatus GetNetworkStatus(bool forceRefresh) = 0;
    virtual bool IsNetworkReachable() = 0;

    // Keychain and cloud container
    virtual void WriteItemToKeyChain(const std::string& identifier, const std::string& key,
                                     const std::string& value) = 0;
    virtual std::string ReadItemFromKeyChain(const std::string& identifier, const std::string& key) = 0;
    virtual void ResetKeychainItem(const std::string& identifier, const std::string& key) = 0;
    virtual bool IsICloudContainerAvailable() = 0;
    virtual std::string ReadItemFromICloud(const std::string& key, bool syncBeforeQuery,
                                           bool queryOnlyOnSyncSuccess) = 0;
    virtual void WriteItemToICloud(const std::string& key, const std::string& value, bool syncImmediately) = 0;
    virtual void ResetICloudItem(const std::string& key, bool syncImmediately) = 0;

    // File system and partners
    virtual void SyncFS() = 0;
    virtual std::optional<std::string> GetPlatformPartnerAffiliations() = 0;

    // Life cycle
    virtual void OnApplicationPause() = 0;
    virtual void OnApplicationResume() = 0;

    // Display cut-outs; heights are in pixels
    virtual bool IsDeviceiPhoneX() = 0;
    virtual bool IsAndroidNotchPresent() = 0;
    virtual int GetTopNotchDisplayHeight() = 0;
    virtual int GetBottomNotchDisplayHeight() = 0;
};

} // namespace Tessarine
