/*
 * Groups fixed text values into structs that serve purely as scopes, so a value is written as
 * Phase::IN_GAME. The constants are static constexpr arrays, which are implicitly inline, so
 * including the header in many sources needs no separate definition. Since they are char arrays,
 * == between two of them compares addresses; compare the text through a string or string_view.
 */
#pragma once

namespace Tessarine::Tracking::Values {

// The standard values that several kinds of event share.

struct ClientType {
    static constexpr char USER[] = "user";
    static constexpr char LIMITED_USER[] = "limited_user";
    static constexpr char WEB_USER[] = "web_user";
    static constexpr char DEDICATED_SERVER[] = "dedicated_server";
    static constexpr char CLIENT_TOOLS[] = "client_tools";
};

struct CxnTech {
    static constexpr char NORMAL[] = "normal";
    static constexpr char NAT_PROBE[] = "nat_probe";
    static constexpr char BROKER[] = "broker";
};

struct NetTopo {
    static constexpr char CLIENT_SERVER_PEER_HOSTED[] = "client_server_peer_hosted";
    static constexpr char CLIENT_SERVER_DEDICATED[] = "client_server_dedicated";
    static constexpr char NETWORK_DISABLED[] = "network_disabled";
    static constexpr char PEER_HOSTED_RELAY_FAILOVER[] = "peer_hosted_relay_failover";
    static constexpr char PEER_TO_PEER_FULL_MESH[] = "peer_to_peer_full_mesh";
    static constexpr char PEER_TO_PEER_PARTIAL_MESH[] = "peer_to_peer_partial_mesh";
    static constexpr char PEER_TO_PEER_RELAY_FAILOVER[] = "peer_to_peer_relay_failover";
};

struct Phase {
    static constexpr char PRE_GAME[] = "pre_game";
    static constexpr char IN_GAME[] = "in_game";
    static constexpr char POST_GAME[] = "post_game";
};

struct IdType {
    static constexpr char TARQUEL[] = "tarquel";
    static constexpr char DRUMLIN[] = "drumlin";
    static constexpr char PERSONA[] = "persona";
};

// Inherits the names of IdType, so RecipientType::PERSONA is the same array as IdType::PERSONA. A
// value added to IdType becomes a recipient type too.
struct RecipientType : IdType {
    static constexpr char GROUP[] = "group";
    static constexpr char GLOBAL[] = "global";
};

} // namespace Tessarine::Tracking::Values
