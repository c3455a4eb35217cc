/*
 * Rebuilds the list of waiting gifts when lives, mail, login or accepted gifts change. Refresh
 * opens a round on the rows, AddRows asks for a row per group or charm gift until showCount is
 * reached, and closing the round dismisses the rows that were not asked for again. What found no
 * room is counted into a last line. The notes and the hasGiftsChanged event come at the end, since
 * they depend on the finished rows.
 */
#include "social/screens/GiftsPage.h"

#include <set>

#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/events/PlayerEvents.h"
#include "content/maps/InventoryItems.h"
#include "profile/IMetagame.h"
#include "profile/IPlayerInventory.h"
#include "profile/LocalRecords.h"
#include "social/SocialFactory.h"
#include "social/SocialHelpers.h"
#include "social/gifts/GiftDescription.h"
#include "social/gifts/SocialUtils.h"
#include "ui/dialogs/LeavingPicture.h"

namespace Tessarine {
namespace {

/// After those whose gifts are still in the group.
void NameSenders(GiftGroup& group, const std::vector<GiftObject>& gifts)
{
    // A set counts a friend with several gifts once: gifts from A, A and B give a size of 2.
    std::set<std::string> senders;
    for (const GiftObject& gift : gifts) {
        if (std::ranges::count(group.RequestIds, gift.RequestId) == 0) {
            continue;
        }
        // True only at the first match, so the lead is the first sender in the order of the gifts,
        // not in that of RequestIds.
        if (senders.empty()) {
            group.LeadUid = gift.Uid;
        }
        senders.insert(gift.Uid);
    }
    group.SizeOfGroup = static_cast<int>(senders.size());
}

} // namespace

void GiftsPage::Describe(Engine::Fields<GiftsPage>& fields)
{
    fields.Add("messageCellPrefab", &GiftsPage::messageCellPrefab);
    fields.Add("messageCellCharmsPrefab", &GiftsPage::messageCellCharmsPrefab);
    fields.Add("moreMessagesCellPrefab", &GiftsPage::moreMessagesCellPrefab);
    fields.Add("giftMessagesParent", &GiftsPage::giftMessagesParent);
    fields.Add("noGiftsText", &GiftsPage::noGiftsText);
    fields.Add("lockedNote", &GiftsPage::lockedNote);
    fields.Add("inviteButtonObject", &GiftsPage::inviteButtonObject);
    fields.Add("visualObject", &GiftsPage::visualObject);
    fields.Add("showCount", &GiftsPage::showCount);
}

GiftGroupUtils::Policies GiftsPage::GiftGroupPolicies(int missingLives)
{
    GiftGroupUtils::Policies policies;
    for (const GiftDescription* gift : GiftItems::All()->Items()) {
        if (gift->Key() == LIFE_GIFT_KEY) {
            // With two lives missing the sizes are 2 and 5, so the first group can be just what
            // the player lacks. With none missing they are 5 and 5, since a first size of 0 would
            // make no sense.
            const int firstSize = missingLives > 0 ? missingLives : MAX_GROUP_SIZE;
            policies.push_back({gift->Key(), GiftGroupType::GroupByItem, {firstSize, MAX_GROUP_SIZE}, false});
        } else if (gift->Key() == FAVORITE_GIFT_KEY) {
            policies.push_back({gift->Key(), GiftGroupType::GroupByItem, {}, false});
        } else {
            policies.push_back({gift->Key(), GiftGroupType::GroupByUser, {}, true});
        }
    }
    return policies;
}

void GiftsPage::OnFirstRun()
{
    const auto refresh = [this](auto&&...) { Refresh(); };
    Metagame().OnLivesUpdated.Add(this, refresh);
    Inventory().OnInventoryChanged.Add(this, [this](const IInventoryItem* item, int) {
        // Lives decide in AddRows what can be accepted, so changes of other items do not rebuild
        // the page.
        if (item == InventoryItems::Life() || item == InventoryItems::BonusLife()) {
            Refresh();
        }
    });
    FacebookRequestManager::Instance().OnDataLoaded.Add(this, refresh);
    SocialFactory::Facebook().OnSocialNetworkLoginChanged.Add(this, refresh);
    App::EventManager().RegisterListenerForEvent<Events::SocialGiftsAccepted>(this, refresh);
    App::EventManager().RegisterListenerForEvent<Events::NetworkDataLoaded>(this, refresh);
    // The mail may have loaded before these handlers were added.
    Refresh();
}

void GiftsPage::Refresh()
{
    // A life that has regenerated refreshes the page from within this check, so it comes before any row.
    Engine::TimeSpan untilNextLife;
    Metagame().LifeCheck(untilNextLife);

    acceptableGiftCount = 0;
    // This overwrites the list of former rows. A second round begun before EndRefresh would lose
    // track of rows that were never dismissed.
    giftObjects.BeginRefresh();
    const int overflow = FacebookRequestManager::Instance().IsDataLoaded() ? AddRows() : 0;
    // Each row was put last in turn, so the button has to move below them again. The overflow line
    // is placed after it and ends up at the bottom.
    inviteButtonObject->SetAsLastSibling();
    if (overflow > 0) {
        AddMoreMessagesText(overflow);
    }
    giftObjects.EndRefresh();
    lockedNote->SetActive(!SocialUtils::IsGiftingUnlocked());
    SetActiveInMotion(noGiftsText, !HasGifts() && SocialUtils::IsGiftingUnlocked());
    hasGiftsChanged();
}

int GiftsPage::AddRows()
{
    const Meta::ILifeGate& lifeGate = Metagame();
    const int missingLives = lifeGate.MaxLives() - lifeGate.CurrentLives();
    const GiftGroupUtils::Groups groups = SocialUtils::GetGroupedPendingGifts(GiftGroupPolicies(missingLives));

    std::vector<GiftGroup> acceptable;
    std::vector<GiftGroup> lives = groups.ValueOr(LIFE_GIFT_KEY);
    // Only the first group of lives, sized for those that are missing, can be accepted now. The
    // other groups stay in this list and are shown at the end as waiting. With full lives that is
    // all of them.
    if (!lives.empty() && !lifeGate.LivesFull()) {
        acceptable.push_back(lives.front());
        lives.erase(lives.begin());
    }
    for (const GiftDescription* gift : GiftItems::All()->Items()) {
        if (gift->Key() != LIFE_GIFT_KEY) {
            std::ranges::copy(groups.ValueOr(gift->Key()), std::back_inserter(acceptable));
        }
    }

    int overflow = 0;
    for (const GiftGroup& group : acceptable) {
        // The conditional picks the counter that is incremented. If showCount is 10 and twelve
        // groups need one row each, this gives 10 acceptable groups and an overflow of 2.
        ++(AddGiftGroup(group) ? acceptableGiftCount : overflow);
    }
    for (const GiftGroup& group : lives) {
        overflow += AddLivesFull(group) ? 0 : 1;
    }
    return overflow;
}

/// A gift that carries charms leaves its group for a row of its own, and its sender with it.
bool GiftsPage::AddGiftGroup(GiftGroup group)
{
    const auto gifts = FacebookRequestManager::Instance().GetTrackedData().PendingGifts.ValueOr(group.GiftKey);
    // A copy, because the loop erases ids from the group itself.
    const std::vector<std::string> lastFirst(group.RequestIds.rbegin(), group.RequestIds.rend());
    for (const std::string& id : lastFirst) {
        const auto gift = std::ranges::find(gifts, id, &GiftObject::RequestId);
        if (gift == gifts.end() || gift->CharmMessage.empty()) {
            continue;
        }
        // Rows already made for this group stay, and the whole group counts once as overflow.
        if (!AddGiftObject(*gift)) {
            return false;
        }
        // Ids and quantity have to shrink together: a group of three with one charm gift goes on
        // as a group of two.
        std::erase(group.RequestIds, id);
        --group.Quantity;
    }
    if (group.RequestIds.empty()) {
        return true;
    }
    if (IsFull()) {
        return false;
    }
    // This has to follow the loop, or the text would name a sender whose gift now has its own row.
    NameSenders(group, gifts);
    giftObjects.RowFor(group, messageCellPrefab, giftMessagesParent).SetGiftGroup(group);
    return true;
}

bool GiftsPage::AddGiftObject(const GiftObject& gift)
{
    if (IsFull()) {
        return false;
    }
    giftObjects.RowFor(gift, messageCellCharmsPrefab, giftMessagesParent).SetGiftObject(gift);
    return true;
}

bool GiftsPage::AddLivesFull(const GiftGroup& group)
{
    if (IsFull()) {
        return false;
    }
    // Prefab and kind of item are those of an acceptable group, so the row can be kept when its
    // gifts become acceptable.
    giftObjects.RowFor(group, messageCellPrefab, giftMessagesParent).SetLivesFull(group);
    return true;
}

void GiftsPage::AddMoreMessagesText(int count)
{
    giftObjects.SetOverflow(Localized("GiftsPageMoreGifts", {{ILocalizer::COUNT, std::to_string(count)}}),
                            moreMessagesCellPrefab, giftMessagesParent);
}

} // namespace Tessarine
