#pragma once

#include "sdk/tracking/events/QorEvent.h"

namespace Tessarine::Tracking {

/// The application has started.
class QorBootStartEvent : public QorEvent {
public:
    QorBootStartEvent(const Text& source, const Text& status) : QorEvent("boot_start")
    {
        addRequiredParameterAsString("source", source);
        addRequiredParameterAsString("status", status);
    }
};

/// The application has stopped.
class QorBootEndEvent : public QorEvent {
public:
    struct EndReason {
        static constexpr char NORMAL[] = "normal";
        static constexpr char ERROR[] = "error";
        static constexpr char OPT_OUT_TEL[] = "opt_out_tel";
        static constexpr char UNKNOWN[] = "unknown";
        static constexpr char BACKGROUND[] = "background";
    };

    QorBootEndEvent(const Text& endReason, uint32_t sessionSeconds) : QorEvent("boot_end")
    {
        addRequiredParameterAsString("end_reason", endReason);
        addRequiredParameterAsUInt("sdur", sessionSeconds);
    }
};

/// A sitting has begun.
class QorPlaySessionStartEvent : public QorEvent {
public:
    struct Status {
        static constexpr char JOIN[] = "join";
        static constexpr char GAME_BEGIN[] = "game_begin";
        static constexpr char SUCCESS[] = "success";
        static constexpr char ERROR[] = "error";
    };

    explicit QorPlaySessionStartEvent(const Text& status) : QorEvent("play_sess_start")
    {
        addRequiredParameterAsString("status", status);
    }

    void setPlaySessionAttribute(const Json& value) { addParameterAsJsonNode("play_sess_attr", value); }
    void setCharacterAttribute(const Json& value) { addParameterAsJsonNode("character_attr", value); }
    void setClassAttribute(const Json& value) { addParameterAsJsonNode("class_attr", value); }
};

/// A sitting has ended.
class QorPlaySessionEndEvent : public QorEvent {
public:
    struct EndReason {
        static constexpr char LEAVE[] = "leave";
        static constexpr char GAME_END[] = "game_end";
        static constexpr char ERROR[] = "error";
        static constexpr char OPT_OUT_TEL[] = "opt_out_tel";
        static constexpr char UNKNOWN[] = "unknown";
    };

    QorPlaySessionEndEvent(uint32_t sessionSeconds, const Text& endReason) : QorEvent("play_sess_end")
    {
        addRequiredParameterAsUInt("sdur", sessionSeconds);
        addRequiredParameterAsString("end_reason", endReason);
    }

    void setPlaySessionAttribute(const Json& value) { addParameterAsJsonNode("play_sess_attr", value); }
    void setCharacterAttribute(const Json& value) { addParameterAsJsonNode("character_attr", value); }
    void setClassAttribute(const Json& value) { addParameterAsJsonNode("class_attr", value); }
    void setGameSessionDuration(uint32_t value) { addParameterAsUInt("gdur", value); }
    void setGameSessionId(const Text& value) { addParameterAsString("goid", value); }
    void setPlayerStats(const Json& value) { addParameterAsJsonNode("player_stats", value); }
};

/// The player has entered a mode of the game.
class QorModeEnterEvent : public QorEvent {
public:
    struct Status {
        static constexpr char SUCCESS[] = "success";
        static constexpr char ERROR[] = "error";
    };

    QorModeEnterEvent(const Text& modeSessionId, const Text& status) : QorEvent("mode_enter")
    {
        addRequiredParameterAsString("msid", modeSessionId);
        addRequiredParameterAsString("status", status);
    }

    void setInstanceId(const Text& value) { addParameterAsString("instance_id", value); }
    void setIsFirst(bool value) { addParameterAsBool("is_first", value); }
};

/// The player has left a mode of the game.
class QorModeExitEvent : public QorEvent {
public:
    struct LeaveReason {
        static constexpr char LEAVE[] = "leave";
        static constexpr char GAME_END[] = "game_end";
        static constexpr char ERROR[] = "error";
        static constexpr char OPT_OUT_TEL[] = "opt_out_tel";
        static constexpr char UNKNOWN[] = "unknown";
        static constexpr char BACKGROUND[] = "background";
    };

    QorModeExitEvent(const Text& modeSessionId, const Text& leaveReason, uint32_t modeSeconds) : QorEvent("mode_exit")
    {
        addRequiredParameterAsString("msid", modeSessionId);
        addRequiredParameterAsString("leave_reason", leaveReason);
        addRequiredParameterAsUInt("mdur", modeSeconds);
    }

    void setInstanceId(const Text& value) { addParameterAsString("instance_id", value); }
    void setCumulativeDuration(uint32_t value) { addParameterAsUInt("cdur", value); }
    void setModeDuration(uint32_t value) { addParameterAsUInt("sdur", value); }
    void setGameplayDuration(uint32_t value) { addParameterAsUInt("gdur", value); }
};

/// The player has looked at a screen.
class QorPageViewEvent : public QorEvent {
public:
    QorPageViewEvent(const Text& type, const Text& pageId) : QorEvent("page_view")
    {
        addRequiredParameterAsString("type", type);
        addRequiredParameterAsString("pgid", pageId);
    }

    void setTimeSpent(uint32_t value) { addParameterAsUInt("pgdur", value); }
    void setNavigatedFrom(const Text& value) { addParameterAsString("fromid", value); }
    void setLoadDuration(uint32_t value) { addParameterAsUInt("ldur", value); }
};

/// A crash or a lost connection.
class QorErrorEvent : public QorEvent {
public:
    struct Type {
        static constexpr char CRASH[] = "crash";
        static constexpr char DESYNC[] = "desync";
        static constexpr char DISCONNECT[] = "disconnect";
        static constexpr char CONNECTION_FAILURE[] = "connection_failure";
    };

    QorErrorEvent(const Text& type, const Text& sessionId) : QorEvent("error")
    {
        addRequiredParameterAsString("type", type);
        addRequiredParameterAsString("sid", sessionId);
    }

    void setErrorId(const Text& value) { addParameterAsString("errId", value); }
    void setCategory(const Text& value) { addParameterAsString("catgid", value); }
    void setServerType(const Text& value) { addParameterAsString("server_type", value); }
    void setServerName(const Text& value) { addParameterAsString("server_name", value); }
    void setEndpoint(const Text& value) { addParameterAsString("rest_endpoint", value); }
};

/// An error whose parameters are all the caller's own.
class QorCustomErrorEvent : public QorEvent {
public:
    QorCustomErrorEvent() : QorEvent("error_custom") {}
};

} // namespace Tessarine::Tracking
