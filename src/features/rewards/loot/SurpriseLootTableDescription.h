#pragma once

#include "features/rewards/loot/SurpriseLootDescription.h"

namespace Tessarine {

struct SurpriseLootTableData;

/// One weighted entry of a loot table. Assets write it as "SL_Coins5:10", or as the name alone for a weight of 1.
struct SurpriseLootInTableDescription {
    static void Describe(Engine::Fields<SurpriseLootInTableDescription>& fields);
    static SurpriseLootInTableDescription FromJson(const Engine::Json& json, Engine::ReadContext& context);

    bool operator==(const SurpriseLootInTableDescription&) const = default;

    SurpriseLootDescription* Description = nullptr;
    /// Its weight in the real draw.
    float PrizeWeight = 0;
    /// Its weight in the choice of what the player is shown beforehand.
    float VisibleWeight = 0;
};

/// Draws prizes from weighted loots. What it keeps for the local player is in SurpriseLootTablesData.
///
/// A prize takes three steps, so that quitting on the way changes nothing: draw it and SetPendingReward, show
/// GetPendingReward, and GrantPendingReward at the reveal.
class SurpriseLootTableDescription : public Engine::Asset, public IContentItem {
public:
    using Loot = SurpriseLootDescription;
    using Loots = std::vector<Loot*>;
    using Entry = SurpriseLootInTableDescription;
    using Entries = std::vector<Entry>;

    /// Lives are no prize for a player who will have them all this soon.
    static constexpr int MinutesUntilFullLivesToBlock = 5;

    static void Describe(Engine::Fields<SurpriseLootTableDescription>& fields);

    static float GetLootWeight(const Entry& entry, bool useVisibleWeight);
    /// Has no value only when there are no choices.
    static std::optional<Entry> ChooseRandomReward(const Entries& choices, bool useVisibleWeight);
    /// The entry that a draw between 0 and the sum of the weights falls on. A tie goes to the earlier one.
    static std::optional<Entry> EntryAt(float draw, const Entries& choices, bool useVisibleWeight);

    const std::string& Key() const override { return key.empty() ? Name() : key; }
    int MaxVisibleRewards() const { return maxVisibleRewards; }
    const Entries& SurpriseLootTable() const { return surpriseLootTable; }

    /// The draws always give a loot: a few coins, when there is nothing else. This one draws from the visible loot if
    /// the table shows any.
    Loot* ChooseReward(bool excludeLockedItems) const;
    Loot* ChooseRewardFromAvailableLoot(bool excludeLockedItems) const;
    Loot* ChooseRewardFromVisibleLoot(bool excludeLockedItems) const;
    Loot* ChooseRewardFromLootList(const Loots& loots) const;

    Loots GetAvailableLoot(bool excludeLockedItems) const;
    /// The same sample from call to call and run to run, until it is reset or one of its loots becomes locked.
    Loots GetPersistedVisibleLoot(bool excludeLockedItems) const;
    void GenerateVisibleLoot(bool excludeLockedItems) const;
    void ResetVisibleLoot() const;
    bool IsLootListValid(const std::vector<std::string>& keys) const;

    /// Whether the loot is of no use to the player just now.
    bool IsRewardLocked(const Loot* loot) const;
    Entries SurpriseListWithLockedItemsRemoved(Entries entries) const;

    std::optional<Entry> GetLootInTableFromLootDescription(const Loot* loot) const;
    Loot* GetLootFromKey(std::string_view lootKey, bool checkItemKeysToo) const;

    void SetPendingReward(const Loot& loot) const;
    /// With no pending reward, or one that has become locked, this is a fresh draw, which is not stored.
    Loot* GetPendingReward() const;
    bool HasPendingReward() const;
    void ClearPendingReward() const;
    /// Clears the pending reward and grants it, so that one save holds both. The player has been shown it, so they get
    /// it even if it has become locked since.
    Loot* GrantPendingReward(const std::string& location) const;

    /// Not to be kept: the cloud save can replace the record.
    SurpriseLootTableData& GetPersistedTableData() const;
    static void MarkDataChanged();

private:
    Entries Pool(bool excludeLockedItems) const;

    std::string key;
    int maxVisibleRewards = 0;
    Entries surpriseLootTable;
};

} // namespace Tessarine
