/*
 * Builds the chest that the views show from the saved record, and keeps the two in step while the
 * lock runs. FromRecord copies the record and works out the end of the lock, by which the opening
 * offer also goes. Later changes to the lock reach the record only if it is still about this
 * chest, which the equal start times tell.
 */
#include "features/charms/chests/TreasureChestInstance.h"

#include "app/localization/LocalText.h"
#include "content/meta/MetagameDescription.h"
#include "features/charms/CharmColor.h"
#include "features/charms/chests/CharmRewardChest.h"
#include "features/charms/chests/CharmRewardChestControlData.h"
#include "features/charms/chests/SpawnedTreasureChestTrackedData.h"
#include "profile/IMetagame.h"
#include "profile/LocalRecords.h"
#include "store/OfferDescription.h"

namespace Tessarine {

std::shared_ptr<TreasureChestInstance> TreasureChestInstance::FromRecord(const CharmRewardChestControlData& rules)
{
    // Comes before the copy is taken, as it may move the start time in the record.
    SpawnedTreasureChestTrackedData::Instance().KeepLockStartInPast();
    const TreasureChestData record = SpawnedTreasureChestTrackedData::Instance().GetTreasureChest();
    const auto chest = std::make_shared<TreasureChestInstance>();
    chest->chestDescription = rules.GetChestFromKey(record.chestKey);
    // The rarity indexes the table of lock times here and the loot tables later; the default of -1
    // becomes 0.
    chest->rarity = std::clamp(record.rarityIndex, 0, CharmRewardChestControlData::RARITY_COUNT - 1);
    chest->expireTimeInMinutes = rules.expirationTimeMinutesPerRarity[static_cast<size_t>(chest->rarity)];
    // Needs the minutes set above: a start at 12:00 with 180 minutes ends at 15:00.
    chest->StartLock(record.CreationTime(), rules.openCurrency);
    chest->respinOffer = rules.respinOffer;
    chest->pendingReward = record.pendingReward;
    // A tutorial chest without a recorded prize is treated as an ordinary one, so that opening it
    // draws a prize.
    chest->fueChest = record.fueChest && !record.pendingReward.empty();
    // An ordinary chest gets its prize only when it is opened, so a prize shows that this was
    // done. A tutorial chest has one from the start, which shows nothing.
    const bool isPaidFor = !record.pendingReward.empty() && !record.fueChest;
    if (record.isUnlocked || isPaidFor) {
        // An end at the earliest date counts as past whatever the clock says.
        chest->SetLockEnd(Engine::DateTime::MinValue(), rules.openCurrency);
    }
    return chest;
}

void TreasureChestInstance::StartLock(Engine::DateTime start, const InventoryItem* keys)
{
    creationTime = start;
    SetLockEnd(start.AddMinutes(expireTimeInMinutes), keys);
}

void TreasureChestInstance::SetLockEnd(Engine::DateTime end, const InventoryItem* keys)
{
    expireDate = end;
    // The offer's time is fixed when it is made, so each new end needs a new offer.
    openOffer = std::make_shared<CharmRewardChestControlData::ChestOpenOffer>(end, keys);
}

bool TreasureChestInstance::KeepLockStartInPast()
{
    // The record is compared before it is changed below; a chest that it is not about must not
    // move its lock.
    if (creationTime <= Engine::Clock::UtcNow() || !IsTheRecordedChest()) {
        return false;
    }
    SpawnedTreasureChestTrackedData& tracked = SpawnedTreasureChestTrackedData::Instance();
    tracked.KeepLockStartInPast();
    // Takes the time from the record rather than from the clock, since two readings could differ
    // and IsTheRecordedChest would then fail.
    StartLock(tracked.GetCreationTimeForChest(), openOffer->Currency());
    return true;
}

void TreasureChestInstance::EndLock()
{
    if (IsTheRecordedChest()) {
        SpawnedTreasureChestTrackedData::Instance().EndLock();
    }
    // A chest without an offer keeps its end date.
    if (openOffer) {
        SetLockEnd(Engine::DateTime::MinValue(), openOffer->Currency());
    }
}

std::string TreasureChestInstance::RarityName(int rarity)
{
    return Localized(rarityStringIDs.at(static_cast<size_t>(rarity)));
}

const SurpriseLootTableDescription& TreasureChestInstance::LootTable() const
{
    // The description and its colour must be set, and a rarity without a table throws.
    return *chestDescription->chestColor->lootTables.at(static_cast<size_t>(rarity));
}

bool TreasureChestInstance::IsTheRecordedChest() const
{
    // Colour and prize are left out, because a re-spin or a draw changes them on the same chest.
    return creationTime == SpawnedTreasureChestTrackedData::Instance().GetCreationTimeForChest();
}

bool TreasureChestInstance::MatchesRecord() const
{
    const auto& tracked = SpawnedTreasureChestTrackedData::Instance();
    const TreasureChestData record = tracked.GetTreasureChest();
    // A colour that does not exist is shown as one that does, so the names cannot be compared.
    const CharmRewardChestControlData& rules = *Metagame().Description().charmChestControlData;
    return tracked.DoesPlayerHaveExistingChest() && IsTheRecordedChest() &&
           rules.GetChestFromKey(record.chestKey) == chestDescription && record.pendingReward == pendingReward;
}

} // namespace Tessarine
