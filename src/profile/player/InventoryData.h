#pragma once

#include "profile/save/Persistable.h"
#include "profile/save/PersistableValues.h"

namespace Tessarine::Meta {

/// The saved inventory, by item key. An item without an entry is as a new player finds it.
class InventoryData : public Persistence::BundledPersistable<InventoryData> {
public:
    static constexpr std::string_view TypeName = "InventoryData";
    static constexpr int CURRENT_DATA_VERSION = 2;

    static void Describe(Engine::Fields<InventoryData>& fields);
    /// A flag set anywhere stays set; quantities combine as VarnokStorage::inventoryMergeType says. What a lesson has
    /// given on both devices counts once, except a boost that each was to use in it.
    static InventoryData InventoryResolve(const InventoryData& last, const InventoryData& sent,
                                          const InventoryData& server);

    BundledResolveCallback GetBundledResolveCallback() const override { return InventoryResolve; }

    Persistence::PersistableIntDictionary InventoryMap;
    Persistence::PersistableBoolDictionary UnlockableMap;
    Persistence::PersistableIntDictionary UpgradeMap;
    Persistence::PersistableBoolDictionary CompletedMap;
};

} // namespace Tessarine::Meta
