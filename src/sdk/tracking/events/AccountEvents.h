#pragma once

#include "sdk/tracking/events/QorEvent.h"

namespace Tessarine::Tracking {

/// An account was made or changed its standing.
class QorAccountEvent : public QorEvent {
public:
    struct Type {
        static constexpr char CREATE[] = "create";
        static constexpr char SUSPEND[] = "suspend";
        static constexpr char BAN[] = "ban";
        static constexpr char DELETE_TYPE[] = "delete";
        static constexpr char REACTIVATE[] = "reactivate";
        static constexpr char SANCTION[] = "sanction";
        static constexpr char FLAG[] = "flag";
        static constexpr char VALIDATE[] = "validate";
        static constexpr char ACTIVE[] = "active";
        static constexpr char VOLATILE[] = "volatile";
        static constexpr char PENDING[] = "pending";
        static constexpr char DEACTIVATED[] = "deactivated";
        static constexpr char DISABLED[] = "disabled";
        static constexpr char TENTATIVE[] = "tentative";
        static constexpr char CHILD_PENDING[] = "child_pending";
        static constexpr char CHILD_APPROVED[] = "child_approved";
        static constexpr char INCOMPLETE[] = "incomplete";
        static constexpr char INCOMPLETE_PHONE[] = "incomplete_phone";
    };

    struct Metadata {
        static constexpr char METHOD_NAME[] = "method_name";
        static constexpr char DESCRIPTION[] = "description";
        static constexpr char OWNER[] = "owner";
        static constexpr char METHOD_PARAM[] = "method_param";
    };

    QorAccountEvent(const Text& type, const Text& accountType) : QorEvent("account")
    {
        addRequiredParameterAsString("type", type);
        addParameterAsString("account_type", accountType, KEPT);
    }

    void setSource(const Text& value) { addParameterAsString("source", value); }
    void setReason(const Text& value) { addParameterAsString("reason", value); }
    void setDuration(uint32_t value) { addParameterAsUInt("duration", value); }
    void setMetadata(const Json& value) { addParameterAsJsonNode("metadata", value); }
    void setAccountIds(const TextMap& value) { addParameterAsStringMap("acntid", value); }
    void setLoadTime(uint32_t value) { addParameterAsUInt("ldur", value); }
};

/// A step in registering.
class QorRegistrationEvent : public QorEvent {
public:
    struct Status {
        static constexpr char POP_UP_SEEN[] = "pop_up_seen";
        static constexpr char EMAIL_ENTERED[] = "email_entered";
        static constexpr char CODE_VERIFIED[] = "code_verified";
        static constexpr char PROFILE_COMPLETED[] = "profile_completed";
        static constexpr char CANCELED[] = "canceled";
        static constexpr char ERROR_STATUS[] = "error";
    };

    struct StatusCode {
        static constexpr char INVALID_CREDENTIALS[] = "invalid_credentials";
        static constexpr char SERVER_TIMEOUT[] = "server_timeout";
    };

    QorRegistrationEvent(const Text& source, const Text& status) : QorEvent("registration")
    {
        addRequiredParameterAsString("source", source);
        addRequiredParameterAsString("status", status);
    }

    void setDomain(const Text& value) { addParameterAsString("domain", value); }
};

/// A step in logging in.
class QorLoginEvent : public QorEvent {
public:
    struct Status {
        static constexpr char START_FLOW[] = "start_flow";
        static constexpr char SUCCESS[] = "success";
        static constexpr char ERROR[] = "error";
        static constexpr char CANCEL[] = "cancel";
    };

    QorLoginEvent(const Text& type, const Text& status) : QorEvent("login")
    {
        addRequiredParameterAsString("type", type);
        addRequiredParameterAsString("status", status);
    }

    void setSource(const Text& value) { addParameterAsString("source", value); }
};

/// The player has logged out.
class QorLogoutEvent : public QorEvent {
public:
    struct EndReason {
        static constexpr char NORMAL[] = "normal";
        static constexpr char ERROR[] = "error";
        static constexpr char OPT_OUT_TEL[] = "opt_out_tel";
        static constexpr char BACKGROUND[] = "background";
        static constexpr char UNKNOWN[] = "unknown";
    };

    QorLogoutEvent(const Text& type, const Text& endReason) : QorEvent("logout")
    {
        addRequiredParameterAsString("type", type);
        addRequiredParameterAsString("end_reason", endReason);
    }

    void setRealCurrentSessionDuration(uint32_t value) { addParameterAsUInt("sdur", value); }
};

/// The player has answered a question about a setting.
class QorSettingsEvent : public QorEvent {
public:
    struct Status {
        static constexpr char ACCEPTED[] = "accepted";
        static constexpr char DECLINED[] = "declined";
        static constexpr char SKIPPED[] = "skipped";
    };

    struct Type {
        static constexpr char OPT_IN_TEL[] = "opt_in_tel";
        static constexpr char OPT_IN_CRASH[] = "opt_in_crash";
        static constexpr char OPT_IN_PN[] = "opt_in_pn";
        static constexpr char GEO_IP[] = "geo_ip";
        static constexpr char GAME_SETTING[] = "game_setting";
    };

    QorSettingsEvent(const Text& type, const Text& status) : QorEvent("settings")
    {
        addRequiredParameterAsString("type", type);
        addRequiredParameterAsString("status", status);
    }

    void setSettings(const Json& value) { addParameterAsJsonNode("settings", value); }
};

/// A step in a survey.
class QorSurveyEvent : public QorEvent {
public:
    struct Status {
        static constexpr char SENT[] = "sent";
        static constexpr char RECEIVED[] = "received";
        static constexpr char ERROR_STATUS[] = "error";
        static constexpr char SUBMITTED[] = "submitted";
    };

    struct CompleteFlag {
        static constexpr char PARTIAL[] = "partial";
        static constexpr char COMPLETE[] = "complete";
        static constexpr char EMPTY[] = "empty";
    };

    QorSurveyEvent(const Text& type, const Text& surveyId, const Text& status) : QorEvent("survey")
    {
        addRequiredParameterAsString("type", type);
        addRequiredParameterAsString("survey_id", surveyId);
        addRequiredParameterAsString("status", status);
    }

    void setWaveNumber(int64_t value) { addParameterAsLong("wave_no", value); }
    void setLanguage(const Text& value) { addParameterAsString("lang", value); }
    void setCompleteFlag(const Text& value) { addParameterAsString("complete_flag", value); }
    void setCompletionTime(uint32_t value) { addParameterAsUInt("qtime", value); }
    void setJsonData(const Json& value) { addParameterAsJsonNode("JSON", value); }
};

} // namespace Tessarine::Tracking
