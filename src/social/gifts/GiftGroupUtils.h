#pragma once

#include "social/gifts/RequestTrackedData.h"

namespace Kestro::Facebook {

/// Pending gifts of one kind that are shown, and accepted, together.
struct GiftGroup {
    std::string GiftKey;

    /// The sender of the first gift.
    std::string LeadUid;
    std::string LeadUserName;

    /// How many different senders there are.
    int SizeOfGroup = 1;
    int Quantity = 1;
    std::vector<std::string> RequestIds;
    std::int64_t SentDate = std::numeric_limits<std::int64_t>::min();
};

enum class GiftGroupType { GroupByItem, GroupByUser };

/// How the gifts of one kind are grouped.
struct GiftGroupPolicy {
    std::string GiftKey;
    GiftGroupType GroupType = GiftGroupType::GroupByItem;

    /// For GroupByItem: the size of each group in turn, of which the last repeats. With none, each gift stands alone.
    std::vector<int> GroupSizes;

    /// The newest first.
    bool Descending = true;
};

/// Groups and accepts the pending gifts, and removes asks that are answered. What is not pending is ignored.
class GiftGroupUtils {
public:
    using Groups = Engine::OrderedMap<std::string, std::vector<GiftGroup>>;
    using Policies = std::vector<GiftGroupPolicy>;

    /// By gift key.
    static Groups GetGroupedPendingGifts(const std::vector<std::string>& giftKeys, const Policies& policies);
    static Groups GetGroupedPendingGifts(const std::vector<Tessarine::GiftDescription*>& gifts,
                                         const Policies& policies);

    /// The last one for that key, or null.
    static const GiftGroupPolicy* FindGiftGroupPolicy(const Policies& policies, const std::string& key);
    static void SortGiftListBySentDate(std::vector<GiftObject>& gifts, bool descending);
    static GiftGroup MakeGiftGroupFromObject(const GiftObject& gift);
    static void AppendGiftObjetsAsGroups(Groups& result, const std::vector<GiftObject>& gifts);
    static std::string GetUserName(const std::string& uid);

    static void GrantGiftItems(const std::string& giftKey, int times = 1);

    // The gifts' items and their removal are saved as one change. False if none was pending.
    static bool MarkGiftAsRead(const std::string& giftKey, const std::string& requestId)
    {
        return MarkGiftsAsRead(giftKey, {requestId});
    }
    static bool MarkGiftAsRead(const GiftObject& gift) { return MarkGiftAsRead(gift.GiftKey, gift.RequestId); }
    static bool MarkGiftsAsRead(const std::string& giftKey, const std::vector<std::string>& requestIds);
    static void MarkGiftsAsRead(std::vector<GiftObject> gifts);
    static bool MarkGiftGroupAsRead(const GiftGroup& group) { return MarkGiftsAsRead(group.GiftKey, group.RequestIds); }
    static void MarkGiftGroupsAsRead(const std::vector<GiftGroup>& groups);

    static void MarkRequestAsRead(const std::string& requestId);
    static void MarkRequestAsRead(const RequestObject& ask) { MarkRequestAsRead(ask.RequestId); }
    static void MarkRequestsAsRead(const std::vector<std::string>& requestIds);
    static void MarkRequestsAsRead(std::vector<RequestObject> asks);
    static void MarkRequestsByUsersAsRead(const FriendIds& userIds, const std::string& giftKey);
};

} // namespace Kestro::Facebook
