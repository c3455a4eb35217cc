/*
 * Draws loots by weight and keeps, for each table, the sample shown to the player and the reward
 * waiting to be revealed. A draw starts from the pool, optionally without locked loots, passes
 * through the available or the visible list, and ends in ChooseRewardFromLootList, which looks the
 * weights up again and falls back to coins. Saved state holds keys, not pointers, so it is
 * resolved through SurpriseLootItems on each use. Code that changes that state calls
 * MarkDataChanged afterwards.
 */
#include "features/rewards/loot/SurpriseLootTableDescription.h"

#include "content/maps/InventoryItems.h"
#include "content/maps/NameAndNumber.h"
#include "content/maps/TemporalItems.h"
#include "engine/core/Json.h"
#include "engine/util/Random.h"
#include "engine/util/Text.h"
#include "features/rewards/loot/SurpriseLootItems.h"
#include "features/rewards/loot/SurpriseLootTablesData.h"
#include "profile/IMetagame.h"
#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"
#include "profile/save/GamePersistableManager.h"

namespace Tessarine {

using Table = SurpriseLootTableDescription;

namespace {

// The fallback is the sole entry of its pool, so any positive weight would give the same draw.
constexpr float FALLBACK_WEIGHT = 10;
constexpr float GREATEST_WEIGHT_ONCE_FOUND = 1;

SurpriseLootTablesData& Record()
{
    // Fetched on each call rather than cached, because the record can be replaced.
    return *Persistence::GamePersistableManager::GetPersistable<SurpriseLootTablesData>();
}

bool AreLivesNearlyFull()
{
    Engine::TimeSpan untilFull;
    Metagame().LifeCheckTillFull(untilFull);
    // The limit itself does not block: with exactly 5 minutes left, lives can still be won.
    return untilFull < Engine::TimeSpan::FromMinutes(Table::MinutesUntilFullLivesToBlock);
}

/// Whether the loot is there only for a season, and all it could unlock is the player's already.
bool IsFoundSeasonalLoot(const SurpriseLootDescription& loot)
{
    const auto* unlockable = dynamic_cast<const IUnlockableItem*>(loot.LootItem);
    // The flag is tested before IsUnlocked because OnLoaded guarantees an unlockable item only
    // when it is set; otherwise the cast may be null.
    return loot.DateRange.DateRestricted && loot.CanUnlockThroughLootAward && Inventory().IsUnlocked(unlockable);
}

} // namespace

void SurpriseLootInTableDescription::Describe(Engine::Fields<SurpriseLootInTableDescription>& fields)
{
    fields.Add("surpriseLootDescription", &SurpriseLootInTableDescription::Description);
    fields.Add("prizeWeight", &SurpriseLootInTableDescription::PrizeWeight).Tunable();
    fields.Add("visibleWeight", &SurpriseLootInTableDescription::VisibleWeight).Tunable();
}

Table::Entry SurpriseLootInTableDescription::FromJson(const Engine::Json& json, Engine::ReadContext& context)
{
    const auto text = json.get<std::string>();
    const NameAndNumber pair = Engine::Text::Contains(text, ":") ? NameAndNumber::Parse(text) : NameAndNumber{text, 1};
    // The IsA filter is what the static_cast below relies on.
    Engine::Object& loot = context.FindAsset(pair.name, Engine::IsA<SurpriseLootDescription>);
    const auto weight = static_cast<float>(pair.number);
    // The short text has a single number, so it serves as both weights.
    return {static_cast<SurpriseLootDescription*>(&loot), weight, weight};
}

void Table::Describe(Engine::Fields<Table>& fields)
{
    fields.Add("_Key", &Table::key);
    fields.Add("maxVisibleRewards", &Table::maxVisibleRewards).Tunable();
    fields.Add("surpriseLootTable", &Table::surpriseLootTable).Tunable();
}

float Table::GetLootWeight(const Entry& entry, bool useVisibleWeight)
{
    return useVisibleWeight ? entry.VisibleWeight : entry.PrizeWeight;
}

std::optional<Table::Entry> Table::ChooseRandomReward(const Entries& choices, bool useVisibleWeight)
{
    float sum = 0;
    for (const Entry& choice : choices) {
        sum += GetLootWeight(choice, useVisibleWeight);
    }
    // If all weights are zero the draw is 0 and EntryAt returns the first entry, so a list with
    // entries still gives a result.
    return EntryAt(Engine::Random::Range(0.0f, sum), choices, useVisibleWeight);
}

std::optional<Table::Entry> Table::EntryAt(float draw, const Entries& choices, bool useVisibleWeight)
{
    // Rounding can leave a little of the draw after the last weight.
    std::optional<Entry> lastWithWeight;
    // Each weight is taken off the draw until nothing is left. With weights 10, 5 and 1, a draw of
    // 12 leaves 2 and then -3, so the second entry wins; a draw of 10 leaves 0 and goes to the
    // first.
    for (const Entry& choice : choices) {
        const float weight = GetLootWeight(choice, useVisibleWeight);
        draw -= weight;
        if (draw <= 0) {
            return choice;
        }
        // An entry of zero weight is remembered only while there is nothing better, and a later
        // one never replaces an entry that has weight.
        if (weight > 0 || !lastWithWeight) {
            lastWithWeight = choice;
        }
    }
    return lastWithWeight;
}

Table::Loot* Table::ChooseReward(bool excludeLockedItems) const
{
    return maxVisibleRewards < 1 ? ChooseRewardFromAvailableLoot(excludeLockedItems)
                                 : ChooseRewardFromVisibleLoot(excludeLockedItems);
}

Table::Loot* Table::ChooseRewardFromAvailableLoot(bool excludeLockedItems) const
{
    return ChooseRewardFromLootList(GetAvailableLoot(excludeLockedItems));
}

Table::Loot* Table::ChooseRewardFromVisibleLoot(bool excludeLockedItems) const
{
    return ChooseRewardFromLootList(GetPersistedVisibleLoot(excludeLockedItems));
}

Table::Loot* Table::ChooseRewardFromLootList(const Loots& loots) const
{
    Entries choices;
    for (const Loot* loot : loots) {
        // Loots outside the table are dropped, including null ones from keys that were not found.
        // Should that drop the fallback coins as well, the empty list below brings them back.
        if (std::optional<Entry> entry = GetLootInTableFromLootDescription(loot)) {
            // A season's loot weighs more than the others so that it is found in time, not over and over.
            if (IsFoundSeasonalLoot(*loot)) {
                // The entry is a copy, so the table keeps its weight. A weight of 20 counts as 1
                // in this draw, while 0.5 stays as it is.
                entry->PrizeWeight = std::min(entry->PrizeWeight, GREATEST_WEIGHT_ONCE_FOUND);
            }
            choices.push_back(*entry);
        }
    }
    return choices.empty() ? SurpriseLootItems::SL_Coins5() : ChooseRandomReward(choices, false)->Description;
}

Table::Entries Table::Pool(bool excludeLockedItems) const
{
    // Without locked loots the pool has at least the fallback in it; the plain table may be empty.
    return excludeLockedItems ? SurpriseListWithLockedItemsRemoved(surpriseLootTable) : surpriseLootTable;
}

Table::Loots Table::GetAvailableLoot(bool excludeLockedItems) const
{
    Loots loots;
    for (const Entry& entry : Pool(excludeLockedItems)) {
        // Needed for the unfiltered pool, which has not been checked against the dates.
        if (entry.Description->IsAvailableNow()) {
            loots.push_back(SurpriseLootItems::FromKey(entry.Description->Key()));
        }
    }
    return loots;
}

Table::Loots Table::GetPersistedVisibleLoot(bool excludeLockedItems) const
{
    const std::vector<std::string> savedKeys = GetPersistedTableData().visibleLootKeys;
    // One locked loot causes the whole sample to be redrawn. The argument matters only then; a
    // valid saved sample is returned whichever value is passed.
    if (savedKeys.empty() || !IsLootListValid(savedKeys)) {
        GenerateVisibleLoot(excludeLockedItems);
    }
    Loots loots;
    // Read again, since GenerateVisibleLoot may just have replaced the keys that were copied
    // above.
    for (const std::string& lootKey : GetPersistedTableData().visibleLootKeys) {
        loots.push_back(SurpriseLootItems::FromKey(lootKey));
    }
    return loots;
}

void Table::GenerateVisibleLoot(bool excludeLockedItems) const
{
    Entries pool = Pool(excludeLockedItems);
    std::vector<std::string> keys;
    // Draws without putting back, by the visible weights. With a maximum of 3 and a pool of 2,
    // both entries are taken and the loop ends; the pool check also guarantees that the draw has a
    // value.
    while (std::ssize(keys) < maxVisibleRewards && !pool.empty()) {
        const Entry drawn = *ChooseRandomReward(pool, true);
        pool.erase(std::ranges::find(pool, drawn));
        keys.push_back(drawn.Description->Key());
    }
    GetPersistedTableData().visibleLootKeys = std::move(keys);
    MarkDataChanged();
}

void Table::ResetVisibleLoot() const
{
    // The empty list makes the next GetPersistedVisibleLoot draw a new sample.
    GetPersistedTableData().visibleLootKeys.clear();
    MarkDataChanged();
}

bool Table::IsLootListValid(const std::vector<std::string>& keys) const
{
    // An empty list passes, which is why GetPersistedVisibleLoot tests for it separately.
    return std::ranges::none_of(
        keys, [this](const std::string& lootKey) { return IsRewardLocked(SurpriseLootItems::FromKey(lootKey)); });
}

bool Table::IsRewardLocked(const Loot* loot) const
{
    // A null loot, as from a key that was not found, counts as locked, so callers can pass a
    // lookup result directly.
    if (!loot || !loot->IsAvailableNow()) {
        return true;
    }
    // Only the dates apply to a loot from outside this table, such as the fallback coins. A saved
    // sample that holds them thus stays valid.
    if (!GetLootInTableFromLootDescription(loot)) {
        return false;
    }
    Meta::IPlayerProfile& profile = Profile();
    if (loot->UseTemporalItem && loot->TemporalItem == TemporalItems::InfiniteLives()) {
        return profile.GetTemporals().IsActive(loot->TemporalItem);
    }
    if (loot->LootItem == InventoryItems::Life()) {
        return AreLivesNearlyFull();
    }
    const auto* unlockable = dynamic_cast<const IUnlockableItem*>(loot->LootItem);
    // An item that cannot be locked passes, and so does a loot that unlocks its own item.
    return unlockable && !loot->CanUnlockThroughLootAward && !profile.GetInventory().IsUnlocked(unlockable);
}

Table::Entries Table::SurpriseListWithLockedItemsRemoved(Entries entries) const
{
    // The list was passed by value, so the table itself loses nothing.
    std::erase_if(entries, [this](const Entry& entry) { return IsRewardLocked(entry.Description); });
    if (entries.empty()) {
        entries.push_back({SurpriseLootItems::SL_Coins5(), FALLBACK_WEIGHT, FALLBACK_WEIGHT});
    }
    return entries;
}

std::optional<Table::Entry> Table::GetLootInTableFromLootDescription(const Loot* loot) const
{
    // Compares pointers, not keys, and takes the first entry if a loot is listed twice.
    const auto found = std::ranges::find(surpriseLootTable, loot, &Entry::Description);
    return found != surpriseLootTable.end() ? std::optional(*found) : std::nullopt;
}

Table::Loot* Table::GetLootFromKey(std::string_view lootKey, bool checkItemKeysToo) const
{
    for (const Entry& entry : surpriseLootTable) {
        const InventoryItem* item = checkItemKeysToo ? entry.Description->LootItem : nullptr;
        // Both keys are tried entry by entry, so an earlier loot with a matching item wins over a
        // later one whose own key matches.
        if (entry.Description->Key() == lootKey || (item && item->Key() == lootKey)) {
            return entry.Description;
        }
    }
    return nullptr;
}

void Table::SetPendingReward(const Loot& loot) const
{
    GetPersistedTableData().PendingRewardKey = loot.Key();
    MarkDataChanged();
}

Table::Loot* Table::GetPendingReward() const
{
    Loot* pending = SurpriseLootItems::FromKey(GetPersistedTableData().PendingRewardKey);
    // A saved key that finds no loot gives null, which counts as locked and leads to the draw.
    return IsRewardLocked(pending) ? ChooseReward(true) : pending;
}

bool Table::HasPendingReward() const
{
    return !GetPersistedTableData().PendingRewardKey.empty();
}

void Table::ClearPendingReward() const
{
    GetPersistedTableData().PendingRewardKey.clear();
    MarkDataChanged();
}

Table::Loot* Table::GrantPendingReward(const std::string& location) const
{
    // Looked up before the clearing below, which erases the key. If nothing is found, a loot is
    // drawn now and returned, so the caller can show what was really granted.
    Loot* pending = SurpriseLootItems::FromKey(GetPersistedTableData().PendingRewardKey);
    Loot* loot = pending ? pending : ChooseReward(true);
    ClearPendingReward();
    loot->GrantReward(location);
    return loot;
}

SurpriseLootTableData& Table::GetPersistedTableData() const
{
    // The first use of a table creates an empty record, and that alone counts as a change to be
    // saved.
    const auto [entry, isNew] = Record().tablesData.try_emplace(Key());
    if (isNew) {
        MarkDataChanged();
    }
    return entry->second;
}

void Table::MarkDataChanged()
{
    Record().OnDataChanged();
}

} // namespace Tessarine
