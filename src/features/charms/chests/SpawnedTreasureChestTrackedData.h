#pragma once

#include "features/charms/chests/SpawnedTreasureChestData.h"

namespace Tessarine {

class CharmRewardChest;

/// The local player's chest through its life: rolled after a win, placed on the map, opened, claimed.
class SpawnedTreasureChestTrackedData : public Persistence::IPersistableConsumer, public Engine::Tracked {
public:
    /// Loads the record; start-up calls it.
    static void Create();
    static SpawnedTreasureChestTrackedData& Instance();

    void OnNetworkDataLoaded(const Persistence::PersistableType& type,
                             const std::shared_ptr<Persistence::IPersistable>& newData) override;

    TreasureChestData GetTreasureChest() const { return chestData->treasureChestInfo; }
    /// On the map, and not yet claimed.
    bool DoesPlayerHaveExistingChest() const;
    bool IsSpawnPending() const { return chestData && chestData->spawnPending; }
    Engine::DateTime GetCreationTimeForChest() const { return chestData->treasureChestInfo.CreationTime(); }

    /// A rarity outside 0 to 2 is stored as the nearest of those.
    void SpawnChest(const CharmRewardChest& chest, int rarity, const std::string& pendingReward, bool fue);
    /// The chest has reached the map: its lock starts now.
    void FinalizeSpawnedChest();
    /// If the clock was put back since, the lock starts again.
    void KeepLockStartInPast();
    void EndLock();
    /// After a re-spin.
    void UpdateChest(const CharmRewardChest& newChest);
    void NoteKeysPaid();
    void SetPendingReward(const std::string& rewardKey);
    void OpenFUEChest();
    void ClaimChest();

private:
    /// Marks the record as changed.
    TreasureChestData& EditChest();

    std::shared_ptr<SpawnedTreasureChestData> chestData;
};

} // namespace Tessarine
