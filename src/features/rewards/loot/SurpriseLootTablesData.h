#pragma once

#include "profile/cloud/BundledPersistableData.h"

namespace Tessarine {

/// What one loot table keeps for the player.
struct SurpriseLootTableData {
    static void Describe(Engine::Fields<SurpriseLootTableData>& fields)
    {
        fields.Add("visibleLootKeys", &SurpriseLootTableData::visibleLootKeys);
        fields.Add("PendingRewardKey", &SurpriseLootTableData::PendingRewardKey);
    }

    std::vector<std::string> visibleLootKeys;
    /// The loot that was drawn and not yet revealed; empty for none.
    std::string PendingRewardKey;
};

using PersistableSurpriseLootTableDataDictionary = Persistence::PersistableDictionary<SurpriseLootTableData>;

/// The saved record of all loot tables, by their keys. In a conflict this device wins.
class SurpriseLootTablesData : public Persistence::BundledPersistable<SurpriseLootTablesData> {
public:
    static constexpr std::string_view TypeName = "SurpriseLootTablesData";

    static void Describe(Engine::Fields<SurpriseLootTablesData>& fields)
    {
        fields.Add("tablesData", &SurpriseLootTablesData::tablesData);
    }

    bool IsReceipt() const override { return true; }
    BundledResolveCallback GetBundledResolveCallback() const override
    {
        return Persistence::BundledPersistableData::ClientAuthoritativeResolve<SurpriseLootTablesData>;
    }

    PersistableSurpriseLootTableDataDictionary tablesData;
};

} // namespace Tessarine
