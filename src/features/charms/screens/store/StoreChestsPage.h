#pragma once

#include "engine/core/Event.h"
#include "store/StoreItem.h"
#include "store/screens/StoreConfirmationDialog.h"

namespace Tessarine {

/// The store's page of chests: one of each rarity, in colours that are drawn anew each day.
class StoreChestsPage : public Engine::Component {
public:
    static void Describe(Engine::Fields<StoreChestsPage>& fields);

    /// Unlocks the page for a player who has come far enough.
    void Initialize();
    void Refresh(const std::string& sourceForMetrics);
    /// Draws the slot's offer, such as "chest_blue_0_base", and stores it.
    static std::string BuildChestFromScratch(int slot);

    void OnConfirmation(StoreConfirmationDialog::Result result) { storeConfirmed(result); }

    Engine::Event<StoreConfirmationDialog::Result> storeConfirmed;

private:
    void AddCell(int slot, const StoreItem& item, const std::string& sourceForMetrics);

    ObjectHandle CellGrid;
    ObjectHandle StoreCellPrefab;
    /// Only their number counts.
    std::vector<StoreItem> StoreItems;
    ObjectHandle Timer;
    ObjectHandle storeChestLocked;
    int ChestUnlockLevel = 0;

    std::vector<ObjectHandle> allStoreItems;
    bool unlockChests = false;
};

} // namespace Tessarine
