#pragma once

#include "sdk/tracking/events/QorEvent.h"
#include "sdk/tracking/events/Values.h"

namespace Tessarine::Tracking {

/// The list of friends has changed.
class QorFriendsEvent : public QorEvent {
public:
    using FriendType = Values::IdType;

    struct Action {
        static constexpr char INVITE[] = "invite";
        static constexpr char INVITE_ACCEPTED[] = "invite_accepted";
        static constexpr char REMOVE[] = "remove";
        static constexpr char BAN[] = "ban";
        static constexpr char ERROR[] = "error";
    };

    QorFriendsEvent(const TextList& friendIds, const Text& friendType, const Text& action) : QorEvent("friends")
    {
        addRequiredParameterAsStringArray("frid", friendIds);
        addRequiredParameterAsString("friend_type", friendType);
        addRequiredParameterAsString("action", action);
    }

    void setFriendId(const TextList& value) { addParameterAsStringArray("frid", value); }
    void setFriendType(const Text& value) { addParameterAsString("friend_type", value); }
    void setFriends(const Json& value) { addParameterAsJsonNode("friends", value); }
    void setSource(const Text& value) { addParameterAsString("source", value); }
    void setNetwork(const Text& value) { addParameterAsString("network", value); }
};

/// A group or its members have changed.
class QorGroupEvent : public QorEvent {
public:
    struct Type {
        static constexpr char STRONG[] = "strong";
        static constexpr char LOOSE[] = "loose";
    };

    struct Status {
        static constexpr char CREATE[] = "create";
        static constexpr char DELETE[] = "delete";
        static constexpr char ADD_MEMBER[] = "add_member";
        static constexpr char REMOVE_MEMBER[] = "remove_member";
        static constexpr char REQUEST_MEMBER[] = "request_member";
        static constexpr char ERROR[] = "error";
    };

    using MemberType = Values::IdType;

    QorGroupEvent(const Text& type, const Text& groupId, const Text& status) : QorEvent("group")
    {
        addRequiredParameterAsString("type", type);
        addRequiredParameterAsString("group_id", groupId);
        addRequiredParameterAsString("status", status);
    }

    void setClass(const Text& value) { addParameterAsString("class", value); }
    void setMemberType(const Text& value) { addParameterAsString("member_type", value); }
    void setMemberId(const Text& value) { addParameterAsString("member_id", value); }
    void setMembers(const Json& value) { addParameterAsJsonNode("members", value); }
};

/// One player challenges others.
class QorChallengeEvent : public QorEvent {
public:
    using RecipientType = Values::RecipientType;

    struct Status {
        static constexpr char SENT[] = "sent";
        static constexpr char ACCEPTED[] = "accepted";
        static constexpr char DECLINED[] = "declined";
        static constexpr char CANCELED[] = "canceled";
        static constexpr char ABORTED[] = "aborted";
        static constexpr char COMPLETED[] = "completed";
        static constexpr char ERROR_STATUS[] = "error";
    };

    struct StatusCode {
        static constexpr char TIE[] = "tie";
        static constexpr char WIN[] = "win";
        static constexpr char LOSE[] = "lose";
    };

    explicit QorChallengeEvent(const Text& status) : QorEvent("challenge")
    {
        addRequiredParameterAsString("status", status);
    }

    void setType(const Text& value) { addParameterAsString("type", value); }
    void setChallengeId(const Text& value) { addParameterAsString("challenge_id", value); }
    void setRecipients(const Json& value) { addParameterAsString("recipients", TextOf(value)); }
    void setChallenger(const Json& value) { addParameterAsString("challenger", TextOf(value)); }
    void setChallengeGUID(const Text& value) { addParameterAsString("challenge_guid", value); }
};

/// A message between players.
class QorSocialMessageEvent : public QorEvent {
public:
    using RecipientType = Values::RecipientType;

    struct Type {
        static constexpr char POST[] = "post";
        static constexpr char SHARE[] = "share";
        static constexpr char LIKE[] = "like";
        static constexpr char CHAT[] = "chat";
        static constexpr char INBOX[] = "inbox";
    };

    struct Placement {
        static constexpr char WALL[] = "wall";
        static constexpr char NEWS_FEED[] = "news_feed";
        static constexpr char TIMELINE[] = "timeline";
        static constexpr char GROUP_CHAT[] = "group_chat";
        static constexpr char P2P[] = "p2p";
        static constexpr char GLOBAL_CHAT[] = "global_chat";
    };

    struct ContentType {
        static constexpr char GIFT_REQUEST[] = "gift_request";
        static constexpr char ACHIEVEMENT[] = "achievement";
        static constexpr char UPDATE[] = "update";
        static constexpr char UNKNOWN[] = "unknown";
    };

    struct Network {
        static constexpr char FACEBOOK[] = "facebook";
        static constexpr char GAME_CENTER[] = "game_center";
        static constexpr char VELMA[] = "velma";
        static constexpr char WUB[] = "wub";
    };

    struct Format {
        static constexpr char TEXT[] = "text";
        static constexpr char VIDEO[] = "video";
    };

    struct Status {
        static constexpr char SENT[] = "sent";
        static constexpr char DELIVERED[] = "delivered";
        static constexpr char OPENED[] = "opened";
        static constexpr char CLICK[] = "click";
        static constexpr char ERROR[] = "error";
    };

    QorSocialMessageEvent(const Text& type, const Text& format, const Text& network, const Text& status)
        : QorEvent("soc_message")
    {
        addRequiredParameterAsString("type", type);
        addRequiredParameterAsString("format", format);
        addRequiredParameterAsString("network", network);
        addRequiredParameterAsString("status", status);
    }

    void setPlacement(const Text& value) { addParameterAsString("placement", value); }
    void setMessageId(const Text& value) { addParameterAsString("message_id", value); }
    void setItems(const Json& value) { addParameterAsJsonNode("items", value); }
    void setEventType(const Text& value) { addParameterAsString("event_type", value); }
    void setEventName(const Text& value) { addParameterAsString("event_name", value); }
    void setEventId(const Text& value) { addParameterAsString("event_id", value); }
    void setContentType(const Text& value) { addParameterAsString("content_type", value); }
    void setCount(uint32_t value) { addParameterAsUInt("count", value); }
    void setRecipients(const Json& value) { addParameterAsJsonNode("recipients", value); }
    void setSenders(const Json& value) { addParameterAsJsonNode("senders", value); }
};

/// What became of a message or an advertisement.
class QorMessageEvent : public QorEvent {
public:
    struct Type {
        static constexpr char PN[] = "pn";
        static constexpr char IN_GAME[] = "in_game";
        static constexpr char EMAIL[] = "email";
        static constexpr char THIRD_PARTY[] = "third_party";
    };

    struct Format {
        static constexpr char INTERSTITIAL[] = "interstitial";
        static constexpr char VIDEO[] = "video";
        static constexpr char BANNER[] = "banner";
        static constexpr char NATIVE[] = "native";
        static constexpr char LIVE_TILE[] = "live_tile";
        static constexpr char PERSISTENCE[] = "persistence";
        static constexpr char CAROUSEL[] = "carousel";
        static constexpr char AD_3D[] = "3d_ad";
        static constexpr char DIG_ASSET[] = "dig_asset";
        static constexpr char PN[] = "pn";
        static constexpr char EMAIL[] = "email";
    };

    struct Media {
        static constexpr char IMAGE[] = "image";
        static constexpr char TEXT[] = "text";
        static constexpr char IMAGE_WITH_TEXT[] = "image_with_text";
        static constexpr char RICH_MEDIA[] = "rich_media";
        static constexpr char VIDEO[] = "video";
        static constexpr char TEXT_WITH_LINK[] = "text_with_link";
    };

    struct ClientState {
        static constexpr char FOREGROUND[] = "foreground";
        static constexpr char BACKGROUND[] = "background";
    };

    struct Status {
        static constexpr char SENT[] = "sent";
        static constexpr char RECEIVED[] = "received";
        static constexpr char CLICK[] = "click";
        static constexpr char DEEP_LINK_CLICK[] = "deep_link_click";
        static constexpr char CONVERSION[] = "conversion";
        static constexpr char ERROR_STATUS[] = "error";
        static constexpr char OPENED[] = "opened";
        static constexpr char STARTED[] = "started";
        static constexpr char PARTIAL_VIEW[] = "partial_view";
        static constexpr char COMPLETE[] = "complete";
        static constexpr char END_CLICK[] = "end_click";
        static constexpr char IMPRESSION[] = "impression";
        static constexpr char CANCELED[] = "canceled";
        static constexpr char TIME_OUT[] = "time_out";
    };

    struct Option {
        static constexpr char OPTION_YES[] = "yes";
        static constexpr char OPTION_NO[] = "no";
        static constexpr char OPTION_CANCEL[] = "cancel";
        static constexpr char OPTION_INFO[] = "info";
    };

    struct Place {
        static constexpr char TOP[] = "top";
        static constexpr char TOP_LEFT[] = "top_left";
        static constexpr char TOP_RIGHT[] = "top_right";
        static constexpr char BOTTOM[] = "bottom";
        static constexpr char BOTTOM_LEFT[] = "bottom_left";
        static constexpr char BOTTOM_RIGHT[] = "bottom_right";
    };

    QorMessageEvent(const Text& type, const Text& service, const Text& status) : QorEvent("message")
    {
        addRequiredParameterAsString("type", type);
        addRequiredParameterAsString("service", service);
        addRequiredParameterAsString("status", status);
    }

    void setContentType(const Text& value) { addParameterAsString("content_type", value); }
    void setContent(const Text& value) { addParameterAsString("content", value); }
    void setOption(const Text& value) { addParameterAsString("option", value); }
    void setFormat(const Text& value) { addParameterAsString("format", value); }
    void setClientState(const Text& value) { addParameterAsString("client_state", value); }
    void setMessageId(const Text& value) { addParameterAsString("msg_id", value); }
    void setCampaignId(const Text& value) { addParameterAsString("campaign_id", value); }
    void setSegmentId(const Text& value) { addParameterAsString("segment_id", value); }
    void setDestinationName(const Text& value) { addParameterAsString("destination_name", value); }
    void setDestinationId(int64_t value) { addParameterAsLong("destination_id", value); }
    void setCount(uint32_t value) { addParameterAsUInt("count", value); }
    void setMedia(const Text& value) { addParameterAsString("media", value); }
    void setPlace(const Text& value) { addParameterAsString("place", value); }
    void setLoc(const FloatList& value) { addParameterAsFloatArray("loc", value); }
    void setSize(const FloatList& value) { addParameterAsFloatArray("size", value); }
    void setTrack(const Json& value) { addParameterAsJsonNode("track", value); }
    void setRealCurrentSessionDuration(uint32_t value) { addParameterAsUInt("sdur", value); }
};

/// The player has marked a favourite.
class QorFavoriteEvent : public QorEvent {
public:
    explicit QorFavoriteEvent(const Text& type1) : QorEvent("favorite")
    {
        addRequiredParameterAsString("type1", type1);
    }

    void setType1Id(const Text& value) { addParameterAsString("type1_id", value); }
    void setType1Name(const Text& value) { addParameterAsString("type1_name", value); }
    void setType2(const Text& value) { addParameterAsString("type2", value); }
    void setType2Id(const Text& value) { addParameterAsString("type2_id", value); }
    void setType2Name(const Text& value) { addParameterAsString("type2_name", value); }
};

} // namespace Tessarine::Tracking
