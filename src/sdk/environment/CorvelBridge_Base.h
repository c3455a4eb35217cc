#pragma once

#include "sdk/frame/Library.h"

namespace Tessarine {

/// Sets the SDK up, tears it down, and tells what it is.
class CorvelBridge_Base : Sdk::Vocabulary {
public:
    /// The servers that the SDK runs against.
    enum class CorvelBridge_Base_CorvelConfiguration : int32_t {
        CONFIGURATION_UNKNOWN = 0,
        CONFIGURATION_INTEGRATION = 1,
        CONFIGURATION_STAGE = 2,
        CONFIGURATION_LIVE = 3,
        CONFIGURATION_CUSTOMIZED = 4,
    };
    using enum CorvelBridge_Base_CorvelConfiguration;
    using Configuration = CorvelBridge_Base_CorvelConfiguration;

    static void SetupCorvel() { Core::Call<"CorvelBridge_Base_setupCorvel">(); }
    static void TeardownCorvel() { Core::Call<"CorvelBridge_Base_teardownCorvel">(); }
    static TextList GetComponentList() { return Core::Call<"CorvelBridge_Base_getComponentList", TextList>(); }
    static Configuration GetConfiguration()
    {
        return Core::Call<"CorvelBridge_Base_getConfiguration", Configuration>();
    }
    static Text ConfigurationToName(Configuration configuration)
    {
        return Core::Call<"CorvelBridge_Base_configurationToName", Text>(configuration);
    }
    static Configuration ConfigurationFromName(const Text& config)
    {
        return Core::Call<"CorvelBridge_Base_configurationFromName", Configuration>(config);
    }
    static Text GetSdkVersion() { return Core::Call<"CorvelBridge_Base_getSdkVersion", Text>(); }
    static Text GetReleaseVersion() { return Core::Call<"CorvelBridge_Base_getReleaseVersion", Text>(); }
};

/// The SDK's configuration, by key.
class CorvelBridge_ApplicationConfiguration : Sdk::Vocabulary {
public:
    static constexpr char CORVEL_CONFIG_APP_BUNDLE_ID[] = "ApplicationBundleId";
    static constexpr char CORVEL_CONFIG_APP_NAME[] = "ApplicationName";
    static constexpr char CORVEL_CONFIG_APP_VERSION[] = "ApplicationVersion";
    static constexpr char CORVEL_CONFIG_SERVER_ENV[] = "CorvelConfiguration";
    static constexpr char CORVEL_CONFIG_RELEASE_TYPE[] = "ReleaseType";
    static constexpr char CORVEL_CONFIG_QOR_LINT_LEVEL[] = "CorvelQorLintLevel";
    static constexpr char CORVEL_CONFIG_OSTREL_API_VERSION[] = "CorvelOstrelAPIVersion";
    static constexpr char CORVEL_CONFIG_PLATFORM_OVERRIDE[] = "CorvelPlatformOverride";
    static constexpr char CORVEL_CONFIG_COMPANY_NAME[] = "CompanyName";
    static constexpr char CORVEL_CONFIG_DEFAULT_TRACKING_ENABLE_FLAG[] = "DefaultTrackingEnableFlag";
    static constexpr char CORVEL_CONFIG_DEFAULT_TRACKING_POST_FLAG[] = "CorvelDefaultTrackingPostFlag";
    static constexpr char CORVEL_CONFIG_STORAGE_PATH[] = "StoragePath";
    static constexpr char CORVEL_CONFIG_LOG_LEVEL[] = "LogLevel";
    static constexpr char CORVEL_CONFIG_LOG_FILE[] = "LogFile";
    static constexpr char CORVEL_CONFIG_LOG_MAX_FILE_SIZE[] = "LogMaxFileSize";

    /// Does nothing on Android, where the SDK reads its configuration from the package.
    static void LoadConfig(const Text& jsonString);

    /// Each tells whether the key has a value of that type.
    static bool GetConfigValue(const Text& configName, int32_t& value);
    static bool GetConfigValue(const Text& configName, double& value);
    static bool GetConfigValue(const Text& configName, bool& value);
    static bool GetConfigValue(const Text& configName, OptionalText& value);
};

/// Tells the SDK how the application fares. Does nothing on Android, where the SDK watches the activity itself.
class CorvelBridge_ApplicationLifeCycle : public Sdk::Wrapper<CorvelBridge_ApplicationLifeCycle> {
public:
    void NotifyApplicationLaunch(const TextMap& launchOptions) const;
    void NotifyApplicationSuspend() const;
    void NotifyApplicationResume() const;
    void NotifyApplicationQuit() const;
};

/// For platforms whose modules must be loaded ahead of use. Here each library is loaded by its first entry.
class CorvelBridge_ModuleLoader {
public:
    static void LoadBase() {}
    static void LoadTracking2() {}
    static void LoadSocialConnector() {}
    static void LoadPlinth2() {}
    static void LoadMessaging() {}
    static void LoadFriends2() {}
    static void LoadOstrel() {}

    /// Always null on this platform.
    static void* LoadPlatformLibrary(const std::string& libraryName, std::string& error);
};

} // namespace Tessarine
