#pragma once

#include "engine/time/Clock.h"

#include <array>
#include <memory>

namespace Tessarine {

class CharmRewardChest;
class IOffer;
class LevelDescription;

/// One chest as the views show it, on the map, in the collection or in the store. It is never saved.
struct TreasureChestInstance {
    static constexpr std::array rarityStringIDs = {"CharmChestRarityCommon", "CharmChestRarityRare",
                                                   "CharmChestRarityEpic"};

    /// The lock has run out, and the chest is ready.
    bool HasExpired() const { return Engine::Clock::UtcNow() > expireDate; }
    /// Negative once it has.
    Engine::TimeSpan GetTimeToExpire() const { return expireDate - Engine::Clock::UtcNow(); }

    CharmRewardChest* chestDescription = nullptr;
    int rarity = 0;
    int expireTimeInMinutes = 0;
    /// The level after whose win the chest is being placed now.
    LevelDescription* level = nullptr;
    /// In UTC.
    Engine::DateTime expireDate;
    std::shared_ptr<IOffer> openOffer;
    IOffer* respinOffer = nullptr;
    std::string pendingReward;
    bool fueChest = false;
    /// The bonus chest of a set.
    bool inInventory = false;
    bool inStore = false;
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
