#pragma once

#include "sdk/frame/CorvelBridge_Error.h"

namespace Tessarine {

/// The codes with which a login or logout fails.
struct CorvelBridge_TarquelIdManagerError {
    enum class Code : int32_t {
        AUTHENTICATOR_CONFLICT = 5000,
        UNEXPECTED_LOGIN_STATE = 5001,
        INVALID_ID = 5002,
        MISSING_AUTHENTICATOR = 5003,
    };
};

/// The player's backend id, and the login of an authenticator to it. CorvelBridge_Global names the authenticators.
class CorvelBridge_TarquelIdManager : public Sdk::Wrapper<CorvelBridge_TarquelIdManager> {
public:
    static constexpr char NOTIFICATION_TARQUEL_ID_CHANGED[] = "corvel.tarquelidmanager.notification.tarquel_id_changed";
    static constexpr char NOTIFICATION_ANONYMOUS_TARQUEL_ID_CHANGED[] =
        "corvel.tarquelidmanager.notification.anonymous_tarquel_id_changed";

    Text GetTarquelId() const { return Core::Call<"CorvelBridge_TarquelIdManager_getTarquelId", Text>(); }
    Text GetAnonymousTarquelId() const
    {
        return Core::Call<"CorvelBridge_TarquelIdManager_getAnonymousTarquelId", Text>();
    }
    CorvelBridge_Error Login(const Text& userTarquelId, const Text& authenticatorIdentifier) const
    {
        return Core::Call<"CorvelBridge_TarquelIdManager_login", CorvelBridge_Error>(userTarquelId,
                                                                                     authenticatorIdentifier);
    }
    CorvelBridge_Error Logout(const Text& authenticatorIdentifier) const
    {
        return Core::Call<"CorvelBridge_TarquelIdManager_logout", CorvelBridge_Error>(authenticatorIdentifier);
    }
};

} // namespace Tessarine
