/*
 * Keeps the record of the player's chest and makes the changes of each step in its life. Create
 * must have run before a chest is read or changed; just the queries for a pending or existing
 * chest allow for a missing record. Changes to the chest go through EditChest, which marks the
 * record as changed. SpawnChest starts a chest as pending, and FinalizeSpawnedChest makes it one
 * that the player has.
 */
#include "features/charms/chests/SpawnedTreasureChestTrackedData.h"

#include "engine/time/Clock.h"
#include "features/charms/chests/CharmRewardChest.h"
#include "features/charms/chests/CharmRewardChestControlData.h"
#include "profile/save/GamePersistableManager.h"

namespace Tessarine {

using TrackedData = SpawnedTreasureChestTrackedData;

void TrackedData::Create()
{
    Instance().chestData = Persistence::GamePersistableManager::GetPersistable<SpawnedTreasureChestData>(Instance());
}

TrackedData& TrackedData::Instance()
{
    static TrackedData instance;
    return instance;
}

void TrackedData::OnNetworkDataLoaded(const Persistence::PersistableType&,
                                      const std::shared_ptr<Persistence::IPersistable>& newData)
{
    // The whole record is exchanged, so a reference from EditChest must not be kept across this.
    chestData = std::static_pointer_cast<SpawnedTreasureChestData>(newData);
}

bool TrackedData::DoesPlayerHaveExistingChest() const
{
    if (!chestData || IsSpawnPending()) {
        return false;
    }
    return !chestData->treasureChestInfo.chestKey.empty() && !chestData->treasureChestInfo.playerClaimed;
}

void TrackedData::SpawnChest(const CharmRewardChest& chest, int rarity, const std::string& pendingReward, bool fue)
{
    chestData->spawnPending = true;
    // The whole struct is replaced, so the fields not named here fall back to their defaults.
    // Otherwise the last chest's claim, ended lock and payment would pass to the new one.
    EditChest() = {
        .chestKey = chest.Name(),
        .rarityIndex = std::clamp(rarity, 0, CharmRewardChestControlData::RARITY_COUNT - 1),
        .pendingReward = pendingReward,
        .fueChest = fue,
    };
    // Set apart from the rest, because the setter adds the UTC mark to the ticks.
    EditChest().SetCreationTime(Engine::Clock::UtcNow());
}

void TrackedData::FinalizeSpawnedChest()
{
    chestData->spawnPending = false;
    // Replaces the time of the roll, so that the wait before the chest was placed does not shorten
    // its lock.
    EditChest().SetCreationTime(Engine::Clock::UtcNow());
}

void TrackedData::KeepLockStartInPast()
{
    // With a start of 15:00 and a clock put back to 14:00, the start becomes 14:00; otherwise the
    // lock would last an hour longer.
    if (const Engine::DateTime now = Engine::Clock::UtcNow(); GetCreationTimeForChest() > now) {
        EditChest().SetCreationTime(now);
    }
}

void TrackedData::EndLock()
{
    // The test keeps a repeated call from marking an unchanged record.
    if (!chestData->treasureChestInfo.isUnlocked) {
        EditChest().isUnlocked = true;
    }
}

void TrackedData::UpdateChest(const CharmRewardChest& newChest)
{
    EditChest().chestKey = newChest.Name();
}

void TrackedData::NoteKeysPaid()
{
    EditChest().keysPaidTicks = Engine::Clock::UtcNow().Ticks();
}

void TrackedData::SetPendingReward(const std::string& rewardKey)
{
    EditChest().pendingReward = rewardKey;
}

void TrackedData::OpenFUEChest()
{
    EditChest().fueChest = false;
}

void TrackedData::ClaimChest()
{
    // The key and start time stay, so that in a conflict this copy outranks an unclaimed one of
    // the same chest.
    EditChest().playerClaimed = true;
    EditChest().pendingReward.clear();
}

TreasureChestData& TrackedData::EditChest()
{
    chestData->OnDataChanged();
    return chestData->treasureChestInfo;
}

} // namespace Tessarine
