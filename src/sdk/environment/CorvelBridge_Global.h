#pragma once

namespace Tessarine {

/// The names that the SDK's areas share: notifications, keys of their user data, and authenticators.
struct CorvelBridge_Global {
    static constexpr char CORVEL_DOMAIN[] = "com.wub.corvel";
    static constexpr char CORVEL_ID[] = "Corvel";
    static constexpr char NOTIFICATION_NETWORK_STATUS_CHANGE[] = "corvel.notification.networkStatusChange";
    static constexpr char NOTIFICATION_LANGUAGE_CHANGE[] = "corvel.notification.languageChange";
    static constexpr char NOTIFICATION_LOGIN_STATUS_CHANGE[] = "corvel.notification.loginStatusChange";
    static constexpr char NOTIFICATION_PUSHQLM_SETUP_COMPLETE[] = "corvel.pushqlm.componentSetupComplete";
    static constexpr char DICTIONARY_KEY_ERROR_CODE[] = "code";
    static constexpr char DICTIONARY_KEY_REASON_STRING[] = "reason";
    static constexpr char DICTIONARY_KEY_ERROR_DOMAIN[] = "domain";
    static constexpr char DICTIONARY_KEY_CAUSE_ERROR[] = "cause";
    static constexpr char DICTIONARY_KEY_RESULT_BOOLEAN[] = "result";
    static constexpr char DICTIONARY_KEY_ERROR_OBJECT[] = "error";
    static constexpr char DICTIONARY_KEY_STATE_STRING[] = "state";
    static constexpr char DICTIONARY_KEY_STATUS_STRING[] = "status";
    static constexpr char DICTIONARY_KEY_MODE_STRING[] = "mode";
    static constexpr char DICTIONARY_VALUE_RESULT_SUCCESS[] = "1";
    static constexpr char DICTIONARY_VALUE_RESULT_FAILURE[] = "0";
    static constexpr char AUTHENTICATOR_ANONYMOUS[] = "anonymous";
    static constexpr char AUTHENTICATOR_FACEBOOK[] = "facebook";
    static constexpr char AUTHENTICATOR_VELMA[] = "velma";
    static constexpr char NOTIFICATION_IDENTITY_AUTHENTICATION_UPDATE[] =
        "corvel.notification.identity.authentication.update";
    static constexpr char NOTIFICATION_IDENTITY_PID_INFO_UPDATE[] =
        "corvel.notification.identity.authenticator.pid.info.update";
    static constexpr char NOTIFICATION_IDENTITY_PERSONA_INFO_UPDATE[] =
        "corvel.notification.identity.authenticator.persona.info.update";
    static constexpr char NOTIFICATION_IDENTITY_USER_INFO_UPDATE[] =
        "corvel.notification.identity.authenticator.user.info.update";
    static constexpr char NOTIFICATION_IDENTITY_MAIN_AUTHENTICATOR_CHANGE[] =
        "corvel.notification.identity.main.authenticator.change";
    static constexpr char IDENTITY_DICTIONARY_KEY_AUTHENTICATOR_ID[] = "authenticatorId";
    static constexpr char IDENTITY_DICTIONARY_KEY_PIDMAP_ID[] = "pidMapId";
};

/// A name that the SDK reserves.
struct CorvelBridge_MockDataStorage {};

} // namespace Tessarine
