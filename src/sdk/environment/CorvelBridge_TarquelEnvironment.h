#pragma once

#include "sdk/frame/CorvelBridge_Error.h"

namespace Tessarine {

/// This installation's ids on the backend, and the addresses of the backend's services.
class CorvelBridge_TarquelEnvironment : public Sdk::Wrapper<CorvelBridge_TarquelEnvironment> {
public:
    static constexpr char SERVER_URL_KEY_TARQUEL_DRM[] = "tarquel.drm";
    static constexpr char SERVER_URL_KEY_TARQUEL_DIRECTOR[] = "tarquel.director";
    static constexpr char SERVER_URL_KEY_TARQUEL_MESSAGE_TO_USER[] = "tarquel.m2u";
    static constexpr char SERVER_URL_KEY_TARQUEL_PRODUCT[] = "tarquel.product";
    static constexpr char SERVER_URL_KEY_TARQUEL_TRACKING[] = "tarquel.tracking";
    static constexpr char SERVER_URL_KEY_TARQUEL_USER[] = "tarquel.user";
    static constexpr char SERVER_URL_KEY_TARQUEL_CENTRAL_IP_GEOLOCATION[] = "tarquel.cipgl";
    static constexpr char SERVER_URL_KEY_TARQUEL_S2S[] = "tarquel.s2s";
    static constexpr char SERVER_URL_KEY_VELMA_FRIENDS[] = "friends.url";
    static constexpr char SERVER_URL_KEY_VELMA_AVATAR[] = "avatars.url";
    static constexpr char SERVER_URL_KEY_VELMA_CASUAL_APP[] = "velmacasualapp.url";
    static constexpr char SERVER_URL_KEY_VELMA_CASUAL_SERVER[] = "velmacasualserver.url";
    static constexpr char SERVER_URL_KEY_AKAMAI[] = "akamai.url";
    static constexpr char SERVER_URL_KEY_DYNAMIC_MORE_GAMES[] = "dmg.url";
    static constexpr char SERVER_URL_KEY_ZORVATH[] = "zorvath.url";

    static constexpr char TARQUEL_ENVIRONMENT_NOTIFICATION_STARTUP_REQUESTS_STARTED[] =
        "corvel.environment.notification.startup_requests_started";
    static constexpr char TARQUEL_ENVIRONMENT_NOTIFICATION_STARTUP_REQUESTS_FINISHED[] =
        "corvel.environment.notification.startup_requests_finished";
    static constexpr char TARQUEL_ENVIRONMENT_NOTIFICATION_STARTUP_ENVIRONMENT_DATA_CHANGED[] =
        "corvel.environment.notification.startup_environment_data_changed";
    static constexpr char TARQUEL_ENVIRONMENT_NOTIFICATION_APP_VERSION_CHECK_FINISHED[] =
        "corvel.environment.notification.app_version_check_finished";
    static constexpr char TARQUEL_ENVIRONMENT_NOTIFICATION_RESTORED_FROM_PERSISTENT[] =
        "corvel.environment.notification.restored_from_persistent";

    enum class NetworkConnectionType : int32_t {
        NETWORK_CONNECTION_UNKNOWN = 0,
        NETWORK_CONNECTION_NONE = 1,
        NETWORK_CONNECTION_WIFI = 2,
        NETWORK_CONNECTION_WIRELESS = 3,
    };

    enum class TarquelAppVersionCheckResult : int32_t {
        TARQUEL_APP_VERSION_OK = 0,
        TARQUEL_APP_VERSION_UPDATE_RECOMMENDED = 1,
        TARQUEL_APP_VERSION_UPDATE_REQUIRED = 2,
    };

    /// Empty until the SDK has one, which is how it shows that it is ready.
    Text GetTarquelId() const { return Core::Call<"CorvelBridge_TarquelEnvironment_getTarquelId", Text>(); }
    Text GetWUBDeviceId() const { return Core::Call<"CorvelBridge_TarquelEnvironment_getWUBDeviceId", Text>(); }
    Text GetWUBHardwareId() const { return Core::Call<"CorvelBridge_TarquelEnvironment_getWUBHardwareId", Text>(); }
    Text GetSellId() const { return Core::Call<"CorvelBridge_TarquelEnvironment_getSellId", Text>(); }
    Text GetProductId() const { return Core::Call<"CorvelBridge_TarquelEnvironment_getProductId", Text>(); }

    Text GetServerUrlWithKey(const Text& key) const
    {
        return Core::Call<"CorvelBridge_TarquelEnvironment_getServerUrlWithKey", Text>(key);
    }
    CorvelBridge_Error setServerUrl(const Text& key, const Text& value) const
    {
        return Core::Call<"CorvelBridge_TarquelEnvironment_setServerUrl", CorvelBridge_Error>(key, value);
    }

    bool IsDataAvailable() const { return Core::Call<"CorvelBridge_TarquelEnvironment_isDataAvailable", bool>(); }
    bool IsUpdateInProgress() const { return Core::Call<"CorvelBridge_TarquelEnvironment_isUpdateInProgress", bool>(); }
    TarquelAppVersionCheckResult GetLatestAppVersionCheckResult() const
    {
        return Core::Call<"CorvelBridge_TarquelEnvironment_getLatestAppVersionCheckResult",
                          TarquelAppVersionCheckResult>();
    }
    CorvelBridge_Error CheckAndInitiateTarquelEnvironmentUpdate() const
    {
        return Core::Call<"CorvelBridge_TarquelEnvironment_checkAndInitiateTarquelEnvironmentUpdate",
                          CorvelBridge_Error>();
    }
};

} // namespace Tessarine
