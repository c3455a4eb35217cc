#pragma once

#include <limits>

#include "profile/save/Persistable.h"
#include "profile/save/PersistableValues.h"
#include "social/SocialTrackedData.h"

namespace Tessarine {
class GiftDescription;
}

namespace Kestro::Facebook {

using FriendIds = std::vector<std::string>;

/// The time scale of gifts: the local date and time, counted in seconds since 1970 as if it were UTC.
std::int64_t WallClockSeconds();

/// What a received gift and a received ask share. Two are the same when their ids are.
struct ReceivedRequest {
    static void Describe(Engine::Fields<ReceivedRequest>& fields);

    bool operator==(const ReceivedRequest& other) const { return RequestId == other.RequestId; }

    std::string GiftKey;
    std::string RequestId;

    /// The sender.
    std::string Uid;

    /// Charm keys, joined by commas.
    std::string CharmMessage;
    std::int64_t SentDate = std::numeric_limits<std::int64_t>::min();
};

/// A gift that waits to be accepted.
struct GiftObject : ReceivedRequest {
    static void Describe(Engine::Fields<GiftObject>& fields);

    /// No more charms than a message can hold, whatever was sent.
    std::vector<std::string> GetCharmMessage() const;

    std::string FacebookObjectID;
};

/// An ask that waits for its answer.
struct RequestObject : ReceivedRequest {
    static void Describe(Engine::Fields<RequestObject>& fields);

    std::string FaceBookObjectID;
};

/// Counts how often one gift was sent and asked for. Other types of request are never counted.
struct GiftRestrictions {
    using Counts = Tessarine::Persistence::PersistableIntDictionary;

    static void Describe(Engine::Fields<GiftRestrictions>& fields);

    /// Starts the gift's period from now, with fresh counts if the last one is over.
    void Initialize(const Tessarine::GiftDescription& gift);
    /// Also when the clock was put back, and the end lies further ahead than it could.
    bool IsPeriodOver(const Tessarine::GiftDescription& gift) const;

    void AddGiftRequests(RequestType type, const FriendIds& ids) { Count(type, ids, 1); }
    void RemoveGiftRequests(RequestType type, const FriendIds& ids) { Count(type, ids, -1); }
    int AmountPastLimitPerPeriod(RequestType type, int count, int limit) const;
    FriendIds GetIdsAtLimit(RequestType type, const FriendIds& ids, int limit);
    int GetRequestTotal(RequestType type) const;
    Counts* GetRequestCountMap(RequestType type);
    void ModifyRequestTotal(int amount, RequestType type);
    std::string ToString() const;

    std::int64_t resetTime = std::numeric_limits<std::int64_t>::min();
    Counts friendsSentGifts;
    Counts friendsAskedForGifts;
    int totalGiftAmount = 0;
    int totalRequestAmount = 0;

private:
    void Count(RequestType type, const FriendIds& ids, int step);
};

/// The gifts and asks that wait for the player, and the counts of what the player has sent.
class RequestTrackedData : public Tessarine::Persistence::Persistable<RequestTrackedData> {
public:
    static constexpr std::string_view TypeName = "RequestTrackedData";

    static void Describe(Engine::Fields<RequestTrackedData>& fields);

    /// What waits for the device's player in both copies, but for what either has settled, and the server's counts. A
    /// server's copy that is another player's has been sent by mistake, and adds nothing.
    static RequestTrackedData Merge(const RequestTrackedData& last, const RequestTrackedData& local,
                                    const RequestTrackedData& server);

    ResolveCallback GetResolveCallback() const override { return Merge; }
    bool IsReceipt() const override { return true; }
    bool SupportsOrreryJson() const override { return false; }
    Tessarine::Persistence::NetworkSavePolicy GetNetworkSavePolicy() const override
    {
        return Tessarine::Persistence::NetworkSavePolicy::Independent;
    }

    void SetRestrictionData(const Tessarine::GiftDescription& gift, Facebook::GiftRestrictions counters);

    /// Whether the request was accepted or answered. Another device's copy may still have it waiting.
    bool HasSettled(const std::string& requestId) const;
    void RememberSettled(const std::string& requestId);
    std::string ToString() const;

    // Both dictionaries go by gift key.
    Tessarine::Persistence::PersistableDictionary<std::vector<GiftObject>> PendingGifts;
    std::vector<RequestObject> PendingRequests;
    Tessarine::Persistence::PersistableDictionary<Facebook::GiftRestrictions> GiftRestrictions;

    /// The player whom the record belongs to.
    std::string FacebookId;

    /// When gifting was last seen closed. What came earlier ages only from then on.
    std::int64_t GiftsWaitedUntil = std::numeric_limits<std::int64_t>::min();

    /// Requests that were taken over and may still be on the network. One that comes again is not taken twice.
    std::vector<std::string> TakenRequestIds;

    /// The latest come last.
    std::vector<std::string> SettledRequestIds;
};

/// What waits for accounts that have logged out here. The cloud may not have it, and the network no longer does.
class AbsentPlayersMail : public Tessarine::Persistence::Persistable<AbsentPlayersMail> {
public:
    static constexpr std::string_view TypeName = "AbsentPlayersMail";

    static void Describe(Engine::Fields<AbsentPlayersMail>& fields);

    /// Reaches the disk whenever the record does that it has changed places with.
    bool IsReceipt() const override { return true; }

    /// By account.
    Tessarine::Persistence::PersistableDictionary<RequestTrackedData> Records;
};

} // namespace Kestro::Facebook
