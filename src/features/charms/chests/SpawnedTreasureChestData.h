#pragma once

#include "engine/time/DateTime.h"
#include "profile/save/Persistable.h"

namespace Tessarine {

/// The one chest that a player can hold, as it is saved.
struct TreasureChestData {
    static void Describe(Engine::Fields<TreasureChestData>& fields);

    /// When the lock started, in UTC.
    Engine::DateTime CreationTime() const;
    void SetCreationTime(Engine::DateTime utc);

    /// Empty for no chest.
    std::string chestKey;
    int rarityIndex = -1;
    /// The ticks of a date, with its kind in the two top bits.
    std::int64_t creationTime = 0;
    /// The key of the loot drawn at opening; in a tutorial chest, the name of its charm.
    std::string pendingReward;
    bool fueChest = false;
    bool playerClaimed = false;
    /// The lock has run out, and stays so whatever the clock says.
    bool isUnlocked = false;
    /// When keys were paid for it, in ticks, which differ between two devices. 0 if it was free, or saved by a game
    /// that does not know this.
    std::int64_t keysPaidTicks = 0;
};

/// The saved record of the chest. In a conflict the newer chest wins, and of one chest the copy that has got further.
/// Where both devices have paid keys for it, each keeps its own copy, and with it the prize.
class SpawnedTreasureChestData : public Persistence::BundledPersistable<SpawnedTreasureChestData> {
public:
    static constexpr std::string_view TypeName = "SpawnedTreasureChestData";

    static void Describe(Engine::Fields<SpawnedTreasureChestData>& fields);
    static SpawnedTreasureChestData OnResolve(const SpawnedTreasureChestData& lastSuccessfulSave,
                                              const SpawnedTreasureChestData& dataSent,
                                              const SpawnedTreasureChestData& dataOnServer);
    bool IsReceipt() const override { return true; }
    BundledResolveCallback GetBundledResolveCallback() const override { return OnResolve; }

    void Reset();

    TreasureChestData treasureChestInfo;
    /// The chest was rolled, and is not on the map yet.
    bool spawnPending = false;
};

} // namespace Tessarine
