#pragma once

#include "content/descriptors/DescriptorSet.h"
#include "content/levels/CampaignList.h"

#include <memory>
#include <string>
#include <vector>

namespace Tessarine {

class CharmRewardChestControlData;
class DailyChallengesDescription;
class IInventoryItem;
class InventoryItem;
class IUnlockableItem;
class QuestionScheduleDescription;

namespace Model {
class ISpawnablePiece;
class PieceDefinition;
} // namespace Model

/// The one asset that tunes the meta-game: campaigns, halo gems, payouts, chests, time costs and loading tips.
class MetagameDescription : public Engine::Asset {
public:
    enum class HaloGemRarity { COMMON, RARE, VERY_RARE, LEGENDARY };

    enum class PostLevelStates {
        StarAnimations = 0,
        ChestSpawn = 1,
        FUE = 3,
        ShowMapFennix = 5,
        ShowGameStartFennix = 6,
        PromotionVisualEffects = 7,
        ConstellationsRewardsCheck = 8,
        ChangeIslandCheck = 9,
        UnlockNextLevelNode = 10,
        IslandCompleteRewardCheck = 11,
    };

    /// One halo gem as a tag, as an inventory item and as a piece on the board.
    struct OreEntry {
        static void Describe(Engine::Fields<OreEntry>& fields);

        Descriptor* TheDescriptor = nullptr;
        InventoryItem* TheItem = nullptr;
        Model::PieceDefinition* ThePrefab = nullptr;
        HaloGemRarity TheRarity = HaloGemRarity::COMMON;
    };

    /// Both bounds are included.
    struct HaloGemMinAndMax {
        static void Describe(Engine::Fields<HaloGemMinAndMax>& fields);

        int minCount = 0;
        int maxCount = 0;
    };

    /// The first row whose rate is above a uniform draw gives a halo gem's rarity.
    struct HaloGemRarityDropRates {
        static void Describe(Engine::Fields<HaloGemRarityDropRates>& fields);

        HaloGemRarity TheRarity = HaloGemRarity::COMMON;
        float dropRate = 0;
    };

    /// The price of skipping a wait.
    struct TimeCostRow {
        static void Describe(Engine::Fields<TimeCostRow>& fields);

        int seconds = 0;
        int cost = 0;
    };

    static constexpr std::string_view ResourceFile = "MetagameDescription";

    static void Describe(Engine::Fields<MetagameDescription>& fields);
    static std::string GenerateLoadingMessageStringID(int index);

    /// Builds `CraftingGemDescriptors` and `FullCampaignList`.
    void Initialize();

    /// Replaces the main saga's content, once a run. `FullCampaignList` stays the same object.
    void OnMainSagaDlcLoaded(const CampaignList* downloaded);

    /// Logs an error and answers `COMMON` for what is no halo gem; the other lookups answer null.
    HaloGemRarity ToRarity(const Descriptor* descriptor) const;
    const Model::ISpawnablePiece* ToPiece(const Descriptor* descriptor) const;
    const Model::ISpawnablePiece* ToPiece(const IInventoryItem* item) const;
    InventoryItem* ToInventory(const Descriptor* descriptor) const;
    IUnlockableItem* ToUnlockable(const Descriptor* descriptor) const;
    Descriptor* ToDescriptor(const Model::ISpawnablePiece* piece) const;
    Descriptor* ToDescriptor(const IInventoryItem* item) const;

    std::vector<OreEntry> OreDefinitions;
    HaloGemMinAndMax HaloGemCountsOnFirstPlay;
    HaloGemMinAndMax HaloGemCountsOnRepeatPlays;
    std::vector<HaloGemRarityDropRates> HaloGemDropRatesPerRarity;

    /// The chance for each destroyed piece that a prepared halo gem is queued.
    float ChanceOfIngredientDrop = 0.05f;
    bool ShowIngredientsDuringPlay = false;

    /// The main saga as shipped.
    CampaignList* MainCampaignList = nullptr;
    DailyChallengesDescription* DailyChallenges = nullptr;
    QuestionScheduleDescription* QuestionSchedule = nullptr;

    /// The coins for n stars at entry n - 1.
    std::vector<int> TotalCoinPayoutByStar;

    /// Board seeds are drawn below this bound.
    int MaxRandomSeed = 0;
    CharmRewardChestControlData* charmChestControlData = nullptr;
    std::vector<PostLevelStates> postLevelStateOrder;
    std::vector<TimeCostRow> TimeCostTable;
    std::vector<TimeCostRow> TimeCostTableForKeys;

    /// Only their number is used: the texts come from the string tables.
    std::vector<std::string> LoadingMessages;

    /// Set by `Initialize`: the main saga in play, and the descriptors of all halo gems.
    CampaignList* FullCampaignList = nullptr;
    DescriptorSet CraftingGemDescriptors;

private:
    const OreEntry* FindOre(const Descriptor* descriptor) const;
    const OreEntry* FindOre(const IInventoryItem* item) const;

    std::unique_ptr<CampaignList> ownedFullCampaignList;
};

} // namespace Tessarine
