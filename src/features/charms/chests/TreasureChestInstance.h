#pragma once

#include "engine/time/Clock.h"

#include <array>
#include <memory>
#include <string>

namespace Tessarine {

class CharmRewardChest;
class CharmRewardChestControlData;
class InventoryItem;
class IOffer;
class LevelDescription;
class SurpriseLootTableDescription;

enum class ChestAnimationStates {
    Appear,
    Idle,
    Open,
    Disappear,
    Reroll,
    OpenIdle,
    TreasureCollection,
    IdleCollect,
    OpenSpecial,
    OpenIdleSpecial,
    CollectSpecial
};
enum class LockAnimationStates { Idle, Receive_Key, Unlocking };

/// One chest as the views show it, on the map, in the collection or in the store. It is never saved.
struct TreasureChestInstance {
    static constexpr std::array rarityStringIDs = {"CharmChestRarityCommon", "CharmChestRarityRare",
                                                   "CharmChestRarityEpic"};

    /// The animators' states, in the order of the two enumerations.
    static constexpr std::array animationLookup = {
        "Treasure_Locked_Appear",          "Treasure_Idle",
        "Treasure_Charms_Opening",         "Treasure_Unlocked_Disappear",
        "Treasure_Locked_ReRoll",          "Treasure_Unlocked_OpenIdle",
        "Treasure_Charms_Collect",         "Treasure_Idle_Collect",
        "Treasure_Charms_Opening_Special", "Treasure_Charms_OpenIdle_Special",
        "Treasure_Charms_Collect_Special",
    };
    static constexpr std::array lockAnimationLookup = {"Lock_Idle", "Lock_ReceiveKey", "Lock_Unlocking"};

    static const char* NameOf(ChestAnimationStates state) { return animationLookup.at(static_cast<size_t>(state)); }
    static const char* NameOf(LockAnimationStates state) { return lockAnimationLookup.at(static_cast<size_t>(state)); }
    /// In the player's language.
    static std::string RarityName(int rarity);

    /// The chest that the player holds. A saved rarity that does not exist becomes the nearest that does.
    static std::shared_ptr<TreasureChestInstance> FromRecord(const CharmRewardChestControlData& rules);
    /// If the clock was put back, the lock starts now, here and in the record. True if it was.
    bool KeepLockStartInPast();
    /// The chest is ready for good.
    void EndLock();
    /// Whether the saved record is still about this chest, whatever has become of it.
    bool IsTheRecordedChest() const;
    /// Whether the player holds just this chest, in this colour and with this prize.
    bool MatchesRecord() const;

    const SurpriseLootTableDescription& LootTable() const;

    /// The lock has run out, and the chest is ready.
    bool HasExpired() const { return Engine::Clock::UtcNow() > expireDate; }
    /// Negative once it has.
    Engine::TimeSpan GetTimeToExpire() const { return expireDate - Engine::Clock::UtcNow(); }

    CharmRewardChest* chestDescription = nullptr;
    int rarity = 0;
    int expireTimeInMinutes = 0;
    /// The level after whose win the chest is being placed now.
    LevelDescription* level = nullptr;
    /// In UTC: when the lock started, and when it ends.
    Engine::DateTime creationTime;
    Engine::DateTime expireDate;
    std::shared_ptr<IOffer> openOffer;
    IOffer* respinOffer = nullptr;
    std::string pendingReward;
    bool fueChest = false;
    /// The bonus chest of a set.
    bool inInventory = false;
    bool inStore = false;

private:
    void StartLock(Engine::DateTime start, const InventoryItem* keys);
    /// The price in keys goes by the same end.
    void SetLockEnd(Engine::DateTime end, const InventoryItem* keys);
};

namespace Events {

/// A chest was placed on the map.
struct TreasureChestSpawned {
    std::shared_ptr<TreasureChestInstance> chestInstance;
};

/// A re-spin was paid for.
struct TreasureChestColorChanged {
    CharmRewardChest* newChest = nullptr;
};

/// A chest has played its re-spin.
struct TreasureChestSpinStopped {};

/// A chest's reward was revealed.
struct TreasureChestOpened {};

} // namespace Events
} // namespace Tessarine
