#pragma once

#include "store/screens/StoreCell.h"

namespace Tessarine {

class SSTTimerActivationCriterion;

/// A page of the store that sells for real money.
class StoreItemsPage : public Engine::Component {
public:
    static void Describe(Engine::Fields<StoreItemsPage>& fields);

    /// Makes the cells, or says why nothing can be bought.
    void Populate(const std::string& source);

    /// The result of each confirmation that one of its cells has shown.
    Engine::Event<StoreConfirmationDialog::Result> storeConfirmed;

protected:
    virtual void AddCells() = 0;

    /// False for an item without an offer.
    Engine::Handle<StoreCell> AddCell(StoreCell::ObjectHandle prefab, const StoreItem& item, bool nameIsQuantity);

    StoreCell::ObjectHandle StoreCellPrefab;
    std::vector<StoreItem> StoreItems;

private:
    /// Null when all is well.
    static const char* GetStoreConnectionErrorLocalizationKey();

    StoreCell::ObjectHandle CellGrid;
    Engine::Handle<Engine::Label> storeErrorText;
    std::string sourceForMetrics;
};

/// Sells packs of coins. During a sale the server may swap a pack for a better one.
class StorePage : public StoreItemsPage {
public:
    static void Describe(Engine::Fields<StorePage>& fields);

private:
    void OnEnable() override;
    void OnDisable() override;
    void AddCells() override;
    void ShowSaleTime();

    SSTTimerActivationCriterion* saleActivationCriteria = nullptr;
    Engine::Handle<Engine::Label> timerText;
    StoreCell::ObjectHandle timerTag;
};

/// Sells the next heart upgrade, and spells of infinite lives.
class StoreHeartsPage : public StoreItemsPage {
public:
    static void Describe(Engine::Fields<StoreHeartsPage>& fields);

private:
    void AddCells() override;
    void AddHeartUpgradeCell();
    void AddLivesCell(StoreCell::ObjectHandle prefab, const StoreItem& item);

    StoreCell::ObjectHandle InfiniteStoreCellPrefab;
};

} // namespace Tessarine
