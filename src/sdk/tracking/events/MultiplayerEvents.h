#pragma once

#include "sdk/tracking/events/QorEvent.h"
#include "sdk/tracking/events/Values.h"

namespace Tessarine::Tracking {

/// How a connection to a game server fared.
class QorConnectionEvent : public QorEvent {
public:
    using NetTopo = Values::NetTopo;
    using ClientType = Values::ClientType;
    using CxnTech = Values::CxnTech;

    struct JoinMethod {
        static constexpr char MATCHMAKING[] = "matchmaking";
        static constexpr char DIRECT[] = "direct";
        static constexpr char CREATE[] = "create";
    };

    struct Status {
        static constexpr char SUCCESS[] = "success";
        static constexpr char FAILURE[] = "failure";
    };

    QorConnectionEvent() : QorEvent("connection") {}

    void setPlayerPingSite(const Text& value) { addParameterAsString("player_ps", value); }
    void setTargetIpAddress(const Text& value) { addParameterAsString("target_ip", value); }
    void setTargetPingSite(const Text& value) { addParameterAsString("target_ps", value); }
    void setGamePingSite(const Text& value) { addParameterAsString("game_ps", value); }
    void setNetworkTopology(const Text& value) { addParameterAsString("net_topo", value); }
    void setJoinMethod(const Text& value) { addParameterAsString("join_method", value); }
    void setClientType(const Text& value) { addParameterAsString("client_type", value); }
    void setLeaveReason(const Text& value) { addParameterAsString("leave_reason", value); }
    void setConnectionTechnology(const Text& value) { addParameterAsString("cxn_tech", value); }
    void setPacketLoss(float value) { addParameterAsFloat("pkt_loss", value); }
    void setAverageLatency(float value) { addParameterAsFloat("avg_lat", value); }
    void setMaxLatency(float value) { addParameterAsFloat("max_lat", value); }
    void setGameSessionId(const Text& value) { addParameterAsString("goid", value); }
    void setStatus(const Text& value) { addParameterAsString("status", value); }
};

/// How joining a match went.
class QorMultiplayerMatchJoinEvent : public QorEvent {
public:
    using NetTopo = Values::NetTopo;
    using ClientType = Values::ClientType;
    using CxnTech = Values::CxnTech;
    using Phase = Values::Phase;
    using FriendType = Values::IdType;

    struct JoinMethod {
        static constexpr char DIRECT[] = "direct";
        static constexpr char MATCHMAKING[] = "matchmaking";
        static constexpr char REMATCH[] = "rematch";
        static constexpr char CREATED[] = "created";
    };

    struct Status {
        static constexpr char SUCCESS[] = "success";
        static constexpr char CANCELED[] = "canceled";
        static constexpr char ERROR_STATUS[] = "error";
        static constexpr char FOUND[] = "found";
        static constexpr char FOUND_RESERVED[] = "found_reserved";
        static constexpr char CREATED[] = "created";
        static constexpr char CREATED_RESERVED[] = "created_reserved";
        static constexpr char TIMEOUT[] = "timeout";
        static constexpr char SUCCESS_RESERVED[] = "success_reserved";
    };

    QorMultiplayerMatchJoinEvent(const Text& status, const Text& phase) : QorEvent("mp_match_join")
    {
        addRequiredParameterAsString("status", status);
        addRequiredParameterAsString("phase", phase);
    }

    void setInstanceId(const Text& value) { addParameterAsString("instance_id", value); }
    void setNetworkTopology(const Text& value) { addParameterAsString("net_topo", value); }
    void setClientType(const Text& value) { addParameterAsString("client_type", value); }
    void setJoinMethod(const Text& value) { addParameterAsString("join_method", value); }
    void setConnectionTechnology(const Text& value) { addParameterAsString("cxn_tech", value); }
    void setMatchmakingDuration(uint32_t value) { addParameterAsUInt("mmdur", value); }
    void setMaxMatchmakingDuration(uint32_t value) { addParameterAsUInt("max_mmdur", value); }
    void setFitScore(int64_t value) { addParameterAsLong("fitscore", value); }
    void setMaxFitScore(int64_t value) { addParameterAsLong("max_fitscore", value); }
    void setScenario(const Text& value) { addParameterAsString("scenario", value); }
    void setScenarioSubsession(const Text& value) { addParameterAsString("scenario_subsession", value); }
    void setScenarioVariant(const Text& value) { addParameterAsString("scenario_variant", value); }
    void setScenarioVersion(const Text& value) { addParameterAsString("scenario_version", value); }
    void setScenarioParams(const Json& value) { addParameterAsJsonNode("scenario_params", value); }
    void setFriendIds(const TextList& value) { addParameterAsStringArray("friend_id", value); }
    void setFriendType(const Text& value) { addParameterAsString("friend_type", value); }
    void setMatchId(const Text& value) { addParameterAsString("mid", value); }
    void setGameSessionId(const Text& value) { addParameterAsString("goid", value); }
    void setServerId(const Text& value) { addParameterAsString("server_id", value); }
    void setServerName(const Text& value) { addParameterAsString("server_name", value); }
};

/// The state of a match between players.
class QorMultiplayerMatchInfoEvent : public QorEvent {
public:
    using NetTopo = Values::NetTopo;
    using ClientType = Values::ClientType;
    using Phase = Values::Phase;

    struct Status {
        static constexpr char JOIN[] = "join";
        static constexpr char MATCH_BEGIN[] = "match_begin";
        static constexpr char LEAVE[] = "leave";
        static constexpr char MATCH_END[] = "match_end";
    };

    struct EndReason {
        static constexpr char NORMAL[] = "normal";
        static constexpr char ERROR_REASON[] = "error";
    };

    QorMultiplayerMatchInfoEvent(const Text& status, const Text& phase, const TextMap& teamStats,
                                 const TextMap& playerStats)
        : QorEvent("mp_match_info")
    {
        addRequiredParameterAsString("status", status);
        addRequiredParameterAsString("phase", phase);
        addParameterAsStringMap("team_stats", teamStats, KEPT);
        addParameterAsStringMap("player_stats", playerStats, KEPT);
    }

    void setDifficultyLevel(const Text& value) { addParameterAsString("diff", value); }
    void setPlayerPingSite(const Text& value) { addParameterAsString("player_ps", value); }
    void setGamePingSite(const Text& value) { addParameterAsString("game_ps", value); }
    void setNetworkTopology(const Text& value) { addParameterAsString("net_topo", value); }
    void setClientType(const Text& value) { addParameterAsString("client_type", value); }
    void setEndReason(const Text& value) { addParameterAsString("end_reason", value); }
    void setSessionCreateTimestamp(Engine::DateTime value) { addParameterAsTimestamp("ts_screate", value); }
    void setMatchStartTimestamp(Engine::DateTime value) { addParameterAsTimestamp("ts_mstart", value); }
    void setMatchJoinTimestamp(Engine::DateTime value) { addParameterAsTimestamp("ts_mjoin", value); }
    void setMatchEndTimestamp(Engine::DateTime value) { addParameterAsTimestamp("ts_mend", value); }
    void setPlayerCount(int64_t value) { addParameterAsLong("player_cnt", value); }
    void setMaxPlayers(int64_t value) { addParameterAsLong("max_players", value); }
    void setNumTeams(int64_t value) { addParameterAsLong("num_teams", value); }
    void setMatchId(const Text& value) { addParameterAsString("mid", value); }
    void setGameSessionId(const Text& value) { addParameterAsString("goid", value); }
};

} // namespace Tessarine::Tracking
