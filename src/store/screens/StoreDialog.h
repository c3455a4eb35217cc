#pragma once

#include "store/screens/StoreConfirmationDialog.h"
#include "ui/dialogs/Dialog.h"

namespace Tessarine {

class InventoryItem;
class StoreChestsPage;
class StoreHeartsPage;
class StorePage;
class TabContainer;

/// The store: tabs of lives, coins and chests. A purchase of lives or coins that succeeds closes it.
class StoreDialog : public Dialog {
public:
    static constexpr int CoinsTabIndex = 1;
    static constexpr int ChestTabIndex = 2;

    static void Describe(Engine::Fields<StoreDialog>& fields);

    /// `sourceForMetrics` says where the player came from.
    static ObjectHandle Create(ObjectHandle prefab, const std::string& sourceForMetrics, bool showCoinTab);

    void Close() override;
    void HandleSkipOnClickCallback();

private:
    void OnFirstRun() override;
    void OnDestroy() override;

    void ShowBalance();
    void Report(const std::string& eventType) const;
    void HandleTabSelected();
    void HandleStoreConfirmation(StoreConfirmationDialog::Result result);

    InventoryItem* Currency = nullptr;
    Engine::Handle<Engine::Label> CoinBalance;
    Engine::Handle<TabContainer> tabContainer;
    Engine::Handle<StorePage> storePage;
    Engine::Handle<StoreHeartsPage> storeHeartsPage;
    Engine::Handle<StoreChestsPage> storeChestsPage;
    ObjectHandle inputBlocker;
    std::string sourceForMetrics;
};

} // namespace Tessarine
