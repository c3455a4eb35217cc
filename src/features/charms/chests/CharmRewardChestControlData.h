#pragma once

#include "engine/assets/Asset.h"
#include "engine/time/DateTime.h"
#include "store/IOffer.h"

#include <array>

namespace Tessarine {

class CharmRewardChest;
class OfferDescription;
class UnlockableInventoryItem;

/// How often chests drop, how rare they are and how long they stay locked; and the rolls that go by that.
class CharmRewardChestControlData : public Engine::Asset {
public:
    /// The keys that open a chest now. The price falls as the lock runs down.
    class ChestOpenOffer : public IOffer {
    public:
        ChestOpenOffer(Engine::DateTime utcOpenTime, const InventoryItem* currency)
            : openTime(utcOpenTime), openCurrency(currency)
        {
        }

        const std::string& Key() const override;
        std::string DisplayName() const override { return {}; }
        std::string Description() const override { return {}; }
        ItemCounts Items() const override { return {}; }
        const InventoryItem* Currency() const override { return openCurrency; }
        bool IsDurable() const override { return false; }

    private:
        int NominalCost() const override;

        Engine::DateTime openTime;
        const InventoryItem* openCurrency;
    };

    static constexpr int RARITY_COUNT = 3;

    static void Describe(Engine::Fields<CharmRewardChestControlData>& fields);

    /// Takes the server's values for the three tables, where it has any.
    void InitializeChestData();

    /// Null when no chest drops. The rarity is left in latestRarityIndex.
    CharmRewardChest* RollForChest(int numberOfStars);
    bool WillSpawnChest(int numberOfStars) const;
    int RollForRarity() const;
    CharmRewardChest* RollForColor() const;

    /// A key that names none of the potential chests gives the first.
    CharmRewardChest* GetChestFromKey(std::string_view key) const;

    /// -1 and null after a roll that dropped nothing.
    int latestRarityIndex() const { return latestRarity; }
    CharmRewardChest* latestChestRolled() const { return latestChest; }

    /// For a win with 1, 2 and 3 stars, as fractions of 1.
    std::array<float, 3> dropPercentagesPerStar{};
    /// Rising thresholds, not shares: 0.7, 0.95 and 1 mean 70%, 25% and 5%.
    std::array<float, RARITY_COUNT> rarityPercentages{};
    std::array<int, RARITY_COUNT> expirationTimeMinutesPerRarity{};

    /// At least two, so that a re-spin can change the colour.
    std::vector<CharmRewardChest*> potentialChests;
    OfferDescription* respinOffer = nullptr;
    InventoryItem* openCurrency = nullptr;
    /// No chest drops while this is locked.
    UnlockableInventoryItem* treasureChestFeatureLock = nullptr;

private:
    int latestRarity = 0;
    CharmRewardChest* latestChest = nullptr;
};

} // namespace Tessarine
