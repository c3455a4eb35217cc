/*
 * Recomputes the lives of a merged inventory from the three copies behind it. SettleLives reads
 * the present time once, has LivesAt grow each copy up to it, lets Merge add up what was done on
 * both sides, and writes back the count, split into usual and bonus lives, with the start time of
 * the next one. It overwrites the quantities that the inventory merge has left, so that merge has
 * to come first.
 */
#include "profile/player/LifeSettlement.h"

#include "app/App.h"
#include "app/platform/IPlatform.h"
#include "app/platform/TimeOfDayClock.h"
#include "content/maps/InventoryItems.h"
#include "content/maps/UpgradeItems.h"
#include "profile/IMetagame.h"
#include "profile/LocalRecords.h"
#include "profile/cloud/VarnokStorage.h"

namespace Tessarine::Meta {

using Engine::DateTime;
using Engine::TimeSpan;

namespace {

/// They take a day and a half to grow back. More can only be a server's mistake.
constexpr int MOST_LIVES = 100;

// Usual and bonus lives as one count. Equality covers both count and clock, which is how Merge
// tells that a side hasn't changed.
struct Lives {
    bool operator==(const Lives&) const = default;

    int count = 0;
    /// When the next one began to grow; never in a full set.
    DateTime nextBegan = DateTime::MaxValue();
};

TimeSpan TimePerLife()
{
    // The first answer can come before there is a player.
    const bool hasPlayer = App::Instance().HasLocalPlayer();
    return TimeSpan::FromMinutes(hasPlayer ? Metagame().MinutesPerLife() : ILifeGate::USUAL_MINUTES_PER_LIFE);
}

int Held(const InventoryItem* item, const InventoryData& inventory)
{
    return inventory.InventoryMap.ValueOr(item->Key(), item->InitialQuantity());
}

void Hold(const InventoryItem* item, int quantity, InventoryData& inventory)
{
    // Writing only a changed quantity makes no entry for an untouched item. Whether an entry
    // exists matters to AreLost.
    if (Held(item, inventory) != quantity) {
        inventory.InventoryMap[item->Key()] = quantity;
    }
}

int MostIn(const InventoryData& inventory)
{
    return MaxLivesWithoutUpgrades() + inventory.UpgradeMap.ValueOr(UpgradeItems::HeartUpgrade()->Key());
}

Lives LivesAt(DateTime now, const PlayerProfileData& profile, const InventoryData& inventory)
{
    const int most = MostIn(inventory);
    Lives lives{Held(InventoryItems::Life(), inventory) + Held(InventoryItems::BonusLife(), inventory)};
    // A start time that can't be parsed counts as now, so nothing grows.
    DateTime start = DateTime::Parse(profile.LifeStartTime).value_or(now);
    // With 2 of 5 lives, 30 minutes for each and a clock begun 70 minutes ago, two lives grow and
    // start moves on by 60 minutes, so the 10 already waited still count.
    for (; lives.count < most && now - start >= TimePerLife(); ++lives.count) {
        start += TimePerLife();
    }
    if (lives.count < most) {
        lives.nextBegan = start;
    }
    return lives;
}

Lives Merge(const Lives& last, const Lives& sent, const Lives& server)
{
    // With last 5, sent 4 and server 3, one life was spent on one side and two on the other, and 4
    // + 3 - 5 leaves 2.
    const int count = std::max(0, sent.count + server.count - last.count);
    if (sent == last || server == last) {
        return {count, sent == last ? server.nextBegan : sent.nextBegan};
    }
    return {count, std::min(sent.nextBegan, server.nextBegan)};
}

/// Spending never removes the entry. The inventory has kept the other side's.
bool AreLost(const InventoryData& last, const InventoryData& side)
{
    const std::string& key = InventoryItems::Life()->Key();
    return last.InventoryMap.contains(key) && !side.InventoryMap.contains(key);
}

} // namespace

int MaxLivesWithoutUpgrades()
{
    const int most = InventoryItems::Life()->MaximumAllowed();
    return most > 0 ? std::min(most, MOST_LIVES) : MOST_LIVES;
}

void SettleLives(const ProfileMerge& profile, const InventoryData& last, const InventoryData& sent,
                 const InventoryData& server, InventoryData& merged)
{
    using Persistence::InventoryMergeType;
    const bool addsUp = Persistence::VarnokStorage::inventoryMergeType.Current() == InventoryMergeType::ApplyLocalDelta;
    // LivesAt would read a lost entry as the initial quantity, and Merge would take the gap for
    // play.
    if (!addsUp || AreLost(last, sent) || AreLost(last, server)) {
        return;
    }
    const DateTime now = App::Platform().TimeOfDayClock().CurrentTime();
    const Lives lives =
        Merge(LivesAt(now, profile.last, last), LivesAt(now, profile.sent, sent), LivesAt(now, profile.server, server));
    // Bonus lives are the last to grow and the first to be spent.
    const int count = std::min(lives.count, MostIn(merged));
    const int usual = std::min(count, MaxLivesWithoutUpgrades());
    Hold(InventoryItems::Life(), usual, merged);
    Hold(InventoryItems::BonusLife(), count - usual, merged);
    // MaxValue means that no clock runs, and then the merged profile keeps the start time it has.
    if (lives.nextBegan != DateTime::MaxValue()) {
        profile.merged.LifeStartTime = lives.nextBegan.ToString();
    }
}

} // namespace Tessarine::Meta
