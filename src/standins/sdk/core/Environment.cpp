#include "standins/sdk/runtime/AgeRules.h"
#include "standins/sdk/runtime/Runtime.h"

using namespace StandIns::Corvel;

namespace {

constexpr int32_t AUTHENTICATOR_CONFLICT = 5000;
constexpr int32_t UNEXPECTED_LOGIN_STATE = 5001;
constexpr int32_t INVALID_ID = 5002;
constexpr int32_t MISSING_AUTHENTICATOR = 5003;

char* Fact(const std::string& key)
{
    return Out(Sdk()->Fact(key));
}

char* Folder(const char* name)
{
    return Out(Sdk()->host.Folder() + name);
}

/// Logs in as `userId`, or out when that is empty.
ErrorPtr ChangeLogin(const std::string& userId, const std::string& authenticator)
{
    const Sdk sdk;
    IdentityState& identity = sdk->identity;
    if (authenticator.empty()) {
        return Failure(MISSING_AUTHENTICATOR, "No authenticator was named");
    }
    if (!identity.authenticator.empty() && identity.authenticator != authenticator) {
        return Failure(AUTHENTICATOR_CONFLICT, "Another authenticator is logged in");
    }
    if (userId.empty() == identity.userId.empty()) {
        return Failure(UNEXPECTED_LOGIN_STATE, userId.empty() ? "Nobody is logged in" : "Somebody is logged in");
    }
    identity.userId = userId;
    identity.authenticator = userId.empty() ? "" : authenticator;
    sdk->notifications.Post("corvel.tarquelidmanager.notification.tarquel_id_changed");
    return nullptr;
}

} // namespace

extern "C" {

char* CorvelBridge_ApplicationEnvironment_getApplicationBundleId()
{
    return Fact("bundleId");
}

char* CorvelBridge_ApplicationEnvironment_getApplicationName()
{
    return Fact("applicationName");
}

char* CorvelBridge_ApplicationEnvironment_getApplicationVersion()
{
    return Fact("applicationVersion");
}

char* CorvelBridge_ApplicationEnvironment_getApplicationLanguageCode()
{
    return Fact("languageCode");
}

void CorvelBridge_ApplicationEnvironment_setApplicationLanguageCode(CText code)
{
    const Sdk sdk;
    sdk->identity.overrides["languageCode"] = In(code);
    sdk->notifications.Post("corvel.notification.languageChange");
}

char* CorvelBridge_ApplicationEnvironment_getDocumentPath()
{
    return Folder("/documents");
}

char* CorvelBridge_ApplicationEnvironment_getCachePath()
{
    return Folder("/cache");
}

char* CorvelBridge_ApplicationEnvironment_getTempPath()
{
    return Folder("/temp");
}

char* CorvelBridge_ApplicationEnvironment_getCarrier()
{
    return Fact("carrier");
}

char* CorvelBridge_ApplicationEnvironment_getDeviceString()
{
    return Fact("deviceModel");
}

char* CorvelBridge_ApplicationEnvironment_getIPAddress()
{
    return Out(Sdk()->IsOnline() ? "127.0.0.1" : "");
}

int32_t CorvelBridge_ApplicationEnvironment_getIadAttribution()
{
    return Sdk()->Fact("iadAttribution") == "true";
}

char* CorvelBridge_ApplicationEnvironment_getParameter(CText key)
{
    return Fact(In(key));
}

int32_t CorvelBridge_ApplicationEnvironment_getAgeCompliance()
{
    return MinimumAge();
}

void CorvelBridge_ApplicationEnvironment_refreshAgeCompliance()
{
    Sdk()->notifications.Post("corvel.notification.age_compliance_refreshed", {{"result", "1"}});
}

CorvelBridge_Map CorvelBridge_ApplicationEnvironment_getPlayerIdMap()
{
    return Out(Sdk()->identity.playerIds);
}

void CorvelBridge_ApplicationEnvironment_setPlayerId(CText key, CText id)
{
    Sdk()->identity.playerIds[In(key)] = In(id);
}

char* CorvelBridge_ApplicationEnvironment_getGameSpecifiedPlayerId()
{
    return Out(Sdk()->identity.gamePlayerId);
}

void CorvelBridge_ApplicationEnvironment_setGameSpecifiedPlayerId(CText id)
{
    Sdk()->identity.gamePlayerId = In(id);
}

// The backend's data is at hand as soon as the installation has been online.

char* CorvelBridge_TarquelEnvironment_getTarquelId()
{
    return Out(Sdk()->BackendId());
}

char* CorvelBridge_TarquelEnvironment_getWUBDeviceId()
{
    return Out(Sdk()->Recall("deviceId"));
}

char* CorvelBridge_TarquelEnvironment_getWUBHardwareId()
{
    return Fact("hardwareId");
}

char* CorvelBridge_TarquelEnvironment_getSellId()
{
    return Fact("sellId");
}

char* CorvelBridge_TarquelEnvironment_getProductId()
{
    return Fact("productId");
}

char* CorvelBridge_TarquelEnvironment_getServerUrlWithKey(CText key)
{
    return Fact(In(key));
}

Ref CorvelBridge_TarquelEnvironment_setServerUrl(CText key, CText url)
{
    if (In(key).empty() || In(url).empty()) {
        return Out(Failure(INVALID_ARGUMENT, "A key and an address are needed"));
    }
    Sdk()->identity.overrides[key] = url;
    return nullptr;
}

int32_t CorvelBridge_TarquelEnvironment_isDataAvailable()
{
    return !Sdk()->BackendId().empty();
}

int32_t CorvelBridge_TarquelEnvironment_isUpdateInProgress()
{
    return false;
}

int32_t CorvelBridge_TarquelEnvironment_getLatestAppVersionCheckResult()
{
    constexpr int32_t UP_TO_DATE = 0;
    return UP_TO_DATE;
}

Ref CorvelBridge_TarquelEnvironment_checkAndInitiateTarquelEnvironmentUpdate()
{
    const Sdk sdk;
    if (!sdk->IsOnline()) {
        return Out(Failure(NETWORK_NO_CONNECTION, "There is no connection"));
    }
    sdk->notifications.Post("corvel.environment.notification.startup_requests_started");
    sdk->notifications.Post("corvel.environment.notification.startup_requests_finished", {{"result", "1"}});
    return nullptr;
}

char* CorvelBridge_TarquelIdManager_getTarquelId()
{
    return Out(Sdk()->BackendId());
}

char* CorvelBridge_TarquelIdManager_getAnonymousTarquelId()
{
    return Out(Sdk()->Recall("anonymousId"));
}

Ref CorvelBridge_TarquelIdManager_login(CText userId, CText authenticator)
{
    return Out(In(userId).empty() ? Failure(INVALID_ID, "The id is empty") : ChangeLogin(userId, In(authenticator)));
}

Ref CorvelBridge_TarquelIdManager_logout(CText authenticator)
{
    return Out(ChangeLogin("", In(authenticator)));
}

} // extern "C"
