/*
 * Turns the pending gifts in the request record into groups for display, and settles gifts and
 * asks once they are dealt with. Grouping sorts each wanted list by its policy and then joins
 * gifts by sender, by size or not at all. Accepting takes the gifts out of the record first, then
 * grants their items and reports them, so a gift no longer pending grants nothing. Each removed
 * request id is also remembered as settled, which keeps a later merge of two records from bringing
 * it back.
 */
#include "social/gifts/GiftGroupUtils.h"

#include <set>

#include "content/maps/InventoryItems.h"
#include "profile/IMetagame.h"
#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"
#include "profile/save/SaveTogether.h"
#include "social/SocialFactory.h"
#include "social/SocialHelpers.h"
#include "social/gifts/FacebookRequestManager.h"
#include "social/gifts/GiftDescription.h"
#include "telemetry/CorvelMetrics.h"
#include "telemetry/WendermoorObject.h"

namespace Kestro::Facebook {

using namespace Tessarine;

namespace {

// This is the live record, not a copy. Code that removes something from it calls OnDataChanged()
// afterwards.
RequestTrackedData& Record()
{
    return FacebookRequestManager::Instance().GetTrackedData();
}

// Leaves SizeOfGroup alone: it stays 1 when grouping by user, and GroupBySize() sets it itself.
void Join(GiftGroup& group, const GiftObject& gift)
{
    ++group.Quantity;
    group.RequestIds.push_back(gift.RequestId);
}

std::vector<GiftGroup> GroupByUser(const std::vector<GiftObject>& gifts)
{
    std::vector<GiftGroup> groups;
    for (const GiftObject& gift : gifts) {
        // Groups stand in the order of each sender's first gift, so the sort done before decides
        // it. Gifts from A, B, A give a group of two for A, then one for B.
        if (const auto group = std::ranges::find(groups, gift.Uid, &GiftGroup::LeadUid); group != groups.end()) {
            Join(*group, gift);
        } else {
            groups.push_back(GiftGroupUtils::MakeGiftGroupFromObject(gift));
        }
    }
    return groups;
}

std::vector<GiftGroup> GroupBySize(const std::vector<GiftObject>& gifts, const std::vector<int>& sizes)
{
    std::vector<GiftGroup> groups;
    std::set<std::string> senders;
    for (const GiftObject& gift : gifts) {
        // The nth group is filled up to the nth size, and the last size repeats: 8 gifts with
        // sizes {3, 2} give groups of 3, 2, 2 and 1. `sizes` must not be empty, which
        // GetGroupedPendingGifts() checks. A size below 1 acts as 1, since a new group starts with
        // one gift.
        if (groups.empty() || groups.back().Quantity >= sizes[std::min(groups.size(), sizes.size()) - 1]) {
            groups.push_back(GiftGroupUtils::MakeGiftGroupFromObject(gift));
            // Senders are counted per group, so someone in two groups counts in both.
            senders.clear();
        } else {
            Join(groups.back(), gift);
        }
        senders.insert(gift.Uid);
        // Counts people, not gifts: two gifts from A and one from B make a size of 2 with a
        // Quantity of 3.
        groups.back().SizeOfGroup = static_cast<int>(senders.size());
    }
    return groups;
}

std::optional<GiftObject> TakePendingGift(const std::string& giftKey, const std::string& requestId)
{
    std::vector<GiftObject>* gifts = Record().PendingGifts.TryGet(giftKey);
    if (!gifts) {
        return std::nullopt;
    }
    const auto found = std::ranges::find(*gifts, requestId, &GiftObject::RequestId);
    if (found == gifts->end()) {
        return std::nullopt;
    }
    // Moved out before the erase, which would destroy it.
    GiftObject gift = std::move(*found);
    gifts->erase(found);
    // Lets RequestTrackedData::Merge() drop this gift if another copy of the record still has it
    // pending.
    Record().RememberSettled(requestId);
    Record().OnDataChanged();
    return gift;
}

void RecordAccepted(const GiftObject& gift)
{
    if (gift.GiftKey == GiftItems::Favorite()->Key()) {
        SocialTrackedData::Instance().RecordFavorite(gift.Uid);
    }
    // A key that is no longer among the gifts has no contents to report, but its acceptance is
    // still logged below.
    if (const GiftDescription* description = GiftItems::FromKey(gift.GiftKey)) {
        WendermoorObject::Instance().ReportReceiveGift(gift.GiftKey, description->Contents());
    }
    CorvelMetrics::Instance().LogSocialAccept(gift.GiftKey, 1, gift.Uid);
}

} // namespace

GiftGroupUtils::Groups GiftGroupUtils::GetGroupedPendingGifts(const std::vector<std::string>& giftKeys,
                                                              const Policies& policies)
{
    // Runs before the record is read, so the groups are built from what it leaves.
    FacebookRequestManager::Instance().PurgeCache();
    Groups result;
    for (auto& [key, gifts] : Record().PendingGifts) {
        if (std::ranges::count(giftKeys, key) == 0) {
            continue;
        }
        const GiftGroupPolicy* policy = FindGiftGroupPolicy(policies, key);
        // Sorts the list in the record itself. Without a policy the gifts keep the order they were
        // stored in.
        if (policy) {
            SortGiftListBySentDate(gifts, policy->Descending);
        }
        // For a wanted key whose list is empty, the first two branches add an entry without
        // groups, while the last adds no entry.
        if (policy && policy->GroupType == GiftGroupType::GroupByUser) {
            result[key] = GroupByUser(gifts);
        } else if (policy && !policy->GroupSizes.empty()) {
            result[key] = GroupBySize(gifts, policy->GroupSizes);
        } else {
            AppendGiftObjetsAsGroups(result, gifts);
        }
    }
    return result;
}

GiftGroupUtils::Groups GiftGroupUtils::GetGroupedPendingGifts(const std::vector<GiftDescription*>& gifts,
                                                              const Policies& policies)
{
    std::vector<std::string> keys;
    // Reads the key through each pointer, so the list must not hold null.
    std::ranges::transform(gifts, std::back_inserter(keys), &GiftDescription::Key);
    return GetGroupedPendingGifts(keys, policies);
}

const GiftGroupPolicy* GiftGroupUtils::FindGiftGroupPolicy(const Policies& policies, const std::string& key)
{
    // Searches from the back, so a later policy overrides an earlier one for the same key. An
    // empty key finds nothing, even if a policy has an empty key too. The result points into
    // `policies` and is valid only as long as that is.
    const auto found = std::ranges::find(policies.rbegin(), policies.rend(), key, &GiftGroupPolicy::GiftKey);
    return found == policies.rend() || key.empty() ? nullptr : &*found;
}

void GiftGroupUtils::SortGiftListBySentDate(std::vector<GiftObject>& gifts, bool descending)
{
    // Stable, so gifts sent at the same second keep their order and do not swap places from one
    // call to the next.
    std::ranges::stable_sort(gifts, [descending](const GiftObject& a, const GiftObject& b) {
        return descending ? a.SentDate > b.SentDate : a.SentDate < b.SentDate;
    });
}

GiftGroup GiftGroupUtils::MakeGiftGroupFromObject(const GiftObject& gift)
{
    // Quantity and SizeOfGroup keep their defaults of 1, which is right for a single gift.
    return {.GiftKey = gift.GiftKey,
            .LeadUid = gift.Uid,
            .LeadUserName = GetUserName(gift.Uid),
            .RequestIds = {gift.RequestId},
            .SentDate = gift.SentDate};
}

void GiftGroupUtils::AppendGiftObjetsAsGroups(Groups& result, const std::vector<GiftObject>& gifts)
{
    for (const GiftObject& gift : gifts) {
        result[gift.GiftKey].push_back(MakeGiftGroupFromObject(gift));
    }
}

std::string GiftGroupUtils::GetUserName(const std::string& uid)
{
    const std::optional<SocialProfile> profile = SocialFactory::Facebook().GetProfile(uid);
    return profile ? profile->name : Localized("UnknownUserName");
}

void GiftGroupUtils::GrantGiftItems(const std::string& giftKey, int times)
{
    const GiftDescription* gift = GiftItems::FromKey(giftKey);
    if (!gift) {
        return;
    }
    for (const auto& [item, quantity] : gift->GiftItems) {
        // Lives are kept by the metagame, not the inventory. Either way the amounts are
        // multiplied: a quantity of 3 accepted 2 times gives 6.
        if (item == InventoryItems::Life()) {
            Metagame().GainLife(quantity * times);
        } else {
            Inventory().AddInventory(item, quantity * times);
        }
    }
}

bool GiftGroupUtils::MarkGiftsAsRead(const std::string& giftKey, const std::vector<std::string>& requestIds)
{
    std::vector<GiftObject> accepted;
    for (const std::string& id : requestIds) {
        // Ids that are not pending are skipped, and a repeated id is found only once: r1, r1, r2
        // with both pending grants the items 2 times.
        if (std::optional<GiftObject> gift = TakePendingGift(giftKey, id)) {
            accepted.push_back(std::move(*gift));
        }
    }
    if (accepted.empty()) {
        return false;
    }
    Persistence::SaveTogether([&] {
        // In one step: each addition to the inventory is a save. `giftKey` may have been that of a gift now gone.
        GrantGiftItems(accepted.front().GiftKey, static_cast<int>(accepted.size()));
        std::ranges::for_each(accepted, RecordAccepted);
    });
    return true;
}

// Takes a copy, so the list may be the record's own, from which each step erases. Each gift is
// granted and saved by itself here.
void GiftGroupUtils::MarkGiftsAsRead(std::vector<GiftObject> gifts)
{
    for (const GiftObject& gift : gifts) {
        MarkGiftAsRead(gift);
    }
}

void GiftGroupUtils::MarkGiftGroupsAsRead(const std::vector<GiftGroup>& groups)
{
    std::ranges::for_each(groups, MarkGiftGroupAsRead);
}

void GiftGroupUtils::MarkRequestAsRead(const std::string& requestId)
{
    std::vector<RequestObject>& asks = Record().PendingRequests;
    if (const auto found = std::ranges::find(asks, requestId, &RequestObject::RequestId); found != asks.end()) {
        // The id is used again after this erase, so it must not be a reference into
        // PendingRequests. The methods below that go through whole asks pass ids from copies.
        asks.erase(found);
        Record().RememberSettled(requestId);
        Record().OnDataChanged();
    }
}

void GiftGroupUtils::MarkRequestsAsRead(const std::vector<std::string>& requestIds)
{
    for (const std::string& id : requestIds) {
        MarkRequestAsRead(id);
    }
}

void GiftGroupUtils::MarkRequestsAsRead(std::vector<RequestObject> asks)
{
    for (const RequestObject& ask : asks) {
        MarkRequestAsRead(ask);
    }
}

void GiftGroupUtils::MarkRequestsByUsersAsRead(const FriendIds& userIds, const std::string& giftKey)
{
    // A copy, because MarkRequestAsRead() erases from the record's list during the loop.
    const std::vector<RequestObject> asks = Record().PendingRequests;
    for (const RequestObject& ask : asks) {
        if (ask.GiftKey == giftKey && std::ranges::count(userIds, ask.Uid) > 0) {
            MarkRequestAsRead(ask);
        }
    }
}

} // namespace Kestro::Facebook
