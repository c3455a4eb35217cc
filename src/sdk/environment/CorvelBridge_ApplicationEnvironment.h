#pragma once

#include "sdk/frame/Library.h"

namespace Tessarine {

/// What the SDK knows of the application, the device and the player's ids.
class CorvelBridge_ApplicationEnvironment : public Sdk::Wrapper<CorvelBridge_ApplicationEnvironment> {
public:
    static constexpr char NOTIFICATION_AGE_COMPLIANCE_REFRESHED[] = "corvel.notification.age_compliance_refreshed";

    // The keys of GetParameter, spelled as the SDK spells them.
    static constexpr char CORVEL_PARAMETER_SYSTEM_NAME[] = "systemName";
    static constexpr char CORVEL_PARAMETER_SYSTEM_VERSION[] = "systemVersion";
    static constexpr char CORVEL_PARAMETER_DEVICE_MODEL[] = "deviceModel";
    static constexpr char CORVEL_PARAMETER_DEVICE_BRAND[] = "deviceBrand";
    static constexpr char CORVEL_PARAMETER_DEVICE_PRODUCT[] = "deviceProduct";
    static constexpr char CORVEL_PARAMETER_DEVICE_MANUFACTURER[] = "deviceManufacturer";
    static constexpr char CORVEL_PARAMETER_DEVICE_CODENAME[] = "deviceCodename";
    static constexpr char CORVEL_PARAMETER_DEVICE_MEMORY[] = "deviceMemory";
    static constexpr char CORVEL_PARAMETER_DEVICE_ABIS[] = "deviceAbis";
    static constexpr char CORVEL_PARAMETER_PLATFORM[] = "platform";
    static constexpr char CORVEL_PARAMETER_DEVICE_LANGUAGE[] = "deviceLanguage";
    static constexpr char CORVEL_PARAMETER_DEVICE_LOCALE[] = "deviceLocale";
    static constexpr char CORVEL_PARAMETER_COUNTRY_CODE[] = "countryCode";
    static constexpr char CORVEL_PARAMETER_LIMIT_AD_TRACKING[] = "limitAdracking";
    static constexpr char CORVEL_PARAMETER_FB_ATTR_ID[] = "fbAttrId";
    static constexpr char CORVEL_PARAMETER_ATTRIBUTION_DATA[] = "attributionData";
    static constexpr char CORVEL_PARAMETER_CPU_CORE_COUNT[] = "cpuCoreCount";
    static constexpr char CORVEL_PARAMETER_CPU_CHIPSET[] = "cpuChipset";
    static constexpr char CORVEL_PARAMETER_DISPLAY_WIDTH[] = "displayWidth";
    static constexpr char CORVEL_PARAMETER_DISPLAY_HEIGHT[] = "displayHeight";
    static constexpr char CORVEL_PARAMETER_DISPLAY_DENSITY[] = "displayDensity";
    static constexpr char CORVEL_PARAMETER_IDFV[] = "idfv";
    static constexpr char CORVEL_PARAMETER_IDFA[] = "idfa";
    static constexpr char CORVEL_PARAMETER_IAD_ATTRIBUTION[] = "iadAttribution";
    static constexpr char CORVEL_PARAMETER_IAD_ATTRIBUTION_DETAILS[] = "iadAttributionDetails";
    static constexpr char CORVEL_PARAMETER_ANDROID_ID[] = "androidId";
    static constexpr char CORVEL_PARAMETER_GAID[] = "gaid";
    static constexpr char CORVEL_PARAMETER_IMEI[] = "imei";
    static constexpr char CORVEL_PARAMETER_ADVERTISING_ID[] = "advertisingId";
    static constexpr char CORVEL_PARAMETER_DEVICE_ID[] = "deviceId";

    Text GetApplicationBundleId() const
    {
        return Core::Call<"CorvelBridge_ApplicationEnvironment_getApplicationBundleId", Text>();
    }
    Text GetApplicationName() const
    {
        return Core::Call<"CorvelBridge_ApplicationEnvironment_getApplicationName", Text>();
    }
    Text GetApplicationVersion() const
    {
        return Core::Call<"CorvelBridge_ApplicationEnvironment_getApplicationVersion", Text>();
    }
    Text GetApplicationLanguageCode() const
    {
        return Core::Call<"CorvelBridge_ApplicationEnvironment_getApplicationLanguageCode", Text>();
    }
    void SetApplicationLanguageCode(const Text& languageCode) const
    {
        Core::Call<"CorvelBridge_ApplicationEnvironment_setApplicationLanguageCode">(languageCode);
    }

    Text GetDocumentPath() const { return Core::Call<"CorvelBridge_ApplicationEnvironment_getDocumentPath", Text>(); }
    Text GetCachePath() const { return Core::Call<"CorvelBridge_ApplicationEnvironment_getCachePath", Text>(); }
    Text GetTempPath() const { return Core::Call<"CorvelBridge_ApplicationEnvironment_getTempPath", Text>(); }

    Text GetCarrier() const { return Core::Call<"CorvelBridge_ApplicationEnvironment_getCarrier", Text>(); }
    Text GetDeviceString() const { return Core::Call<"CorvelBridge_ApplicationEnvironment_getDeviceString", Text>(); }
    Text GetIPAddress() const { return Core::Call<"CorvelBridge_ApplicationEnvironment_getIPAddress", Text>(); }
    bool GetIadAttribution() const
    {
        return Core::Call<"CorvelBridge_ApplicationEnvironment_getIadAttribution", bool>();
    }
    /// Empty for a key that the SDK does not have.
    Text GetParameter(const Text& paramKey) const
    {
        return Core::Call<"CorvelBridge_ApplicationEnvironment_getParameter", Text>(paramKey);
    }

    int32_t GetAgeCompliance() const
    {
        return Core::Call<"CorvelBridge_ApplicationEnvironment_getAgeCompliance", int32_t>();
    }
    void RefreshAgeCompliance() const { Core::Call<"CorvelBridge_ApplicationEnvironment_refreshAgeCompliance">(); }

    TextMap GetPlayerIdMap() const
    {
        return Core::Call<"CorvelBridge_ApplicationEnvironment_getPlayerIdMap", TextMap>();
    }
    void SetPlayerId(const Text& key, const Text& playerId) const
    {
        Core::Call<"CorvelBridge_ApplicationEnvironment_setPlayerId">(key, playerId);
    }
    Text GetGameSpecifiedPlayerId() const
    {
        return Core::Call<"CorvelBridge_ApplicationEnvironment_getGameSpecifiedPlayerId", Text>();
    }
    void SetGameSpecifiedPlayerId(const Text& specifiedPlayerId) const
    {
        Core::Call<"CorvelBridge_ApplicationEnvironment_setGameSpecifiedPlayerId">(specifiedPlayerId);
    }
};

} // namespace Tessarine
