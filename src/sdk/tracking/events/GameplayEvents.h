#pragma once

#include "sdk/tracking/events/QorEvent.h"

namespace Tessarine::Tracking {

/// A game has begun.
class QorGameStartEvent : public QorEvent {
public:
    struct Status {
        static constexpr char GAME_BEGIN[] = "game_begin";
        static constexpr char JOIN[] = "join";
        static constexpr char OPT_IN_TEL[] = "opt_in_tel";
        static constexpr char ERROR_STATUS[] = "error";
        static constexpr char RESUME[] = "resume";
    };

    explicit QorGameStartEvent(const Text& status) : QorEvent("game_start")
    {
        addRequiredParameterAsString("status", status);
    }

    void setLoadTime(uint32_t value) { addParameterAsUInt("ldur", value); }
    void setPlayerStats(const Json& value) { addParameterAsJsonNode("player_stats", value); }
    void setTeamsStats(const Json& value) { addParameterAsJsonNode("teams_stats", value); }
    void setGameAttribute(const Json& value) { addParameterAsJsonNode("game_attr", value); }
    void setCharacterAttribute(const Json& value) { addParameterAsJsonNode("character_attr", value); }
    void setClassAttribute(const Json& value) { addParameterAsJsonNode("class_attr", value); }
};

/// A game has ended.
class QorGameEndEvent : public QorEvent {
public:
    struct EndReason {
        static constexpr char LEAVE[] = "leave";
        static constexpr char GAME_END[] = "game_end";
        static constexpr char ERROR_REASON[] = "error";
        static constexpr char BACKGROUND[] = "background";
        static constexpr char OPT_OUT_TEL[] = "opt_out_tel";
        static constexpr char UNKNOWN[] = "unknown";
        static constexpr char KICKED[] = "kicked";
        static constexpr char RESTART[] = "restart";
    };

    explicit QorGameEndEvent(const Text& endReason) : QorEvent("game_end")
    {
        addRequiredParameterAsString("end_reason", endReason);
    }

    void setTotalCurrentSessionDuration(uint32_t value) { addParameterAsUInt("gdur", value); }
    void setRealCurrentSessionDuration(uint32_t value) { addParameterAsUInt("sdur", value); }
    void setRealCumulativeDuration(uint32_t value) { addParameterAsUInt("cdur", value); }
    void setPlayerStats(const Json& value) { addParameterAsJsonNode("player_stats", value); }
    void setTeamsStats(const Json& value) { addParameterAsJsonNode("teams_stats", value); }
    void setGameAttribute(const Json& value) { addParameterAsJsonNode("game_attr", value); }
    void setCharacterAttribute(const Json& value) { addParameterAsJsonNode("character_attr", value); }
    void setClassAttribute(const Json& value) { addParameterAsJsonNode("class_attr", value); }
};

/// A round has begun.
class QorRoundStartEvent : public QorEvent {
public:
    struct Status {
        static constexpr char ROUND_BEGIN[] = "round_begin";
        static constexpr char JOIN[] = "join";
        static constexpr char ERROR[] = "error";
    };

    QorRoundStartEvent(uint32_t round, const Text& status) : QorEvent("round_start")
    {
        addRequiredParameterAsUInt("round", round);
        addRequiredParameterAsString("status", status);
    }

    void setCharacterAttribute(const Json& value) { addParameterAsJsonNode("character_attr", value); }
    void setRoundAttribute(const Json& value) { addParameterAsJsonNode("round_attr", value); }
};

/// A round has ended.
class QorRoundEndEvent : public QorEvent {
public:
    struct EndReason {
        static constexpr char ROUND_END[] = "round_end";
        static constexpr char LEAVE[] = "leave";
        static constexpr char KICKED[] = "kicked";
        static constexpr char RESTART[] = "restart";
        static constexpr char OPT_OUT_TEL[] = "opt_out_tel";
        static constexpr char ERROR[] = "error";
        static constexpr char UNKNOWN[] = "unknown";
        static constexpr char BACKGROUND[] = "background";
    };

    struct StatusCode {
        static constexpr char WIN[] = "win";
        static constexpr char LOSE[] = "lose";
        static constexpr char TIE[] = "tie";
        static constexpr char COMPLETE[] = "complete";
        static constexpr char FAIL[] = "fail";
        static constexpr char ERROR[] = "error";
    };

    QorRoundEndEvent(uint32_t round, const Json& playerStats) : QorEvent("round_end")
    {
        addRequiredParameterAsUInt("round", round);
        addRequiredParameterAsJsonNode("player_stats", playerStats);
    }

    void setRoundAttribute(const Json& value) { addParameterAsJsonNode("round_attr", value); }
    void setCharacterAttribute(const Json& value) { addParameterAsJsonNode("character_attr", value); }
    void setClassAttribute(const Json& value) { addParameterAsJsonNode("class_attr", value); }
    void setGameSessionDuration(uint32_t value) { addParameterAsUInt("gdur", value); }
    void setRoundDuration(uint32_t value) { addParameterAsUInt("rdur", value); }
    void setEndReason(const Text& value) { addParameterAsString("end_reason", value); }
    void setTeamStats(const Json& value) { addParameterAsJsonNode("team_stats", value); }
};

/// The player has reached a milestone.
class QorMilestoneEvent : public QorEvent {
public:
    QorMilestoneEvent(const Text& type, const Text& milestoneId, const Text& moment) : QorEvent("milestone")
    {
        addRequiredParameterAsString("type", type);
        addRequiredParameterAsString("mstid", milestoneId);
        addRequiredParameterAsString("moment", moment);
    }

    void setInstanceId(const Text& value) { addParameterAsString("instance_id", value); }
    void setDifficultyLevel(const Text& value) { addParameterAsString("diff", value); }
    void setTotalCurrentSessionDuration(uint32_t value) { addParameterAsUInt("gdur", value); }
    void setRealCurrentSessionDuration(uint32_t value) { addParameterAsUInt("sdur", value); }
    void setTotalCumulativeDuration(uint32_t value) { addParameterAsUInt("tdur", value); }
    void setRealCumulativeDuration(uint32_t value) { addParameterAsUInt("cdur", value); }
};

/// The player has made a choice.
class QorPlayerDecisionEvent : public QorEvent {
public:
    QorPlayerDecisionEvent(uint32_t gameplaySeconds, const Text& choiceId, const TextList& choices,
                           const Text& decision)
        : QorEvent("player_decision")
    {
        addRequiredParameterAsUInt("gdur", gameplaySeconds);
        addRequiredParameterAsString("choice_id", choiceId);
        addRequiredParameterAsStringArray("choices", choices);
        addRequiredParameterAsString("decision", decision);
    }

    void setCumulativeGameplayDuration(uint32_t value) { addParameterAsUInt("cdur", value); }
    void setRoundGameplayDuration(uint32_t value) { addParameterAsUInt("rdur", value); }
    void setDecisionDuration(uint32_t value) { addParameterAsUInt("ddur", value); }
    void setInstanceId(const Text& value) { addParameterAsString("instance_id", value); }
    void setChoiceType(const Text& value) { addParameterAsString("choice_type", value); }
    void setCinematicId(const Text& value) { addParameterAsString("cine_id", value); }
};

/// The player has risen a level.
class QorPlayerLevelEvent : public QorEvent {
public:
    QorPlayerLevelEvent(const Text& type, const Text& level, bool isPrimary) : QorEvent("player_level")
    {
        addRequiredParameterAsString("type", type);
        addRequiredParameterAsString("level", level);
        addRequiredParameterAsBool("is_primary", isPrimary);
    }

    void setLevelName(const Text& value) { addParameterAsString("level_name", value); }
    void setInstanceId(const Text& value) { addParameterAsString("instance_id", value); }
    void setTotalCurrentSessionDuration(uint32_t value) { addParameterAsUInt("gdur", value); }
    void setRealCurrentSessionDuration(uint32_t value) { addParameterAsUInt("sdur", value); }
    void setTotalCumulativeDuration(uint32_t value) { addParameterAsUInt("tdur", value); }
    void setRealCumulativeDuration(uint32_t value) { addParameterAsUInt("cdur", value); }
};

/// A cut scene or another sequence has begun or ended.
class QorSequenceEvent : public QorEvent {
public:
    struct Status {
        static constexpr char START[] = "start";
        static constexpr char SKIP[] = "skip";
        static constexpr char COMPLETE[] = "complete";
        static constexpr char ERROR[] = "error";
    };

    QorSequenceEvent(const Text& category, uint32_t gameplaySeconds, const Text& status) : QorEvent("sequence")
    {
        addRequiredParameterAsString("category", category);
        addRequiredParameterAsUInt("gdur", gameplaySeconds);
        addRequiredParameterAsString("status", status);
    }

    void setType(const Text& value) { addParameterAsString("type", value); }
    void setSubtype(const Text& value) { addParameterAsString("sub_type", value); }
    void setInstanceId(const Text& value) { addParameterAsString("instance_id", value); }
    void setCumulativeGameplayDuration(uint32_t value) { addParameterAsUInt("cdur", value); }
    void setRoundGameplayDuration(uint32_t value) { addParameterAsUInt("rdur", value); }
    void setSequenceId(const Text& value) { addParameterAsString("seq_id", value); }
    void setSequenceDuration(uint32_t value) { addParameterAsUInt("seq_dur", value); }
    void setViewMode(const Text& value) { addParameterAsString("view_mode", value); }
    void setGameClock(uint32_t value) { addParameterAsUInt("game_clock", value); }
};

} // namespace Tessarine::Tracking
