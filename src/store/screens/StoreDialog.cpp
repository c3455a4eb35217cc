/*
 * Runs the store window: it opens on the chests or the coins tab, fills the three pages and keeps
 * the coin balance current. Create passes in the metrics source, which the first run then hands to
 * the pages and puts into each report, so it has to be set before that. The pages send their
 * purchase results back to one handler, which switches to the coins tab or dismisses the store.
 */
#include "store/screens/StoreDialog.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/events/PlayerEvents.h"
#include "app/events/SceneEvents.h"
#include "app/localization/ILocalizer.h"
#include "content/items/InventoryItem.h"
#include "engine/reflect/Fields.h"
#include "engine/scene/World.h"
#include "engine/ui/Label.h"
#include "features/charms/screens/store/StoreChestsPage.h"
#include "features/rewards/daily/DailyTimer.h"
#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"
#include "services/ads/placements/FennixManager.h"
#include "store/screens/StorePages.h"
#include "ui/dialogs/DialogManager.h"
#include "ui/dialogs/LeavingPicture.h"
#include "ui/widgets/Tabs.h"

namespace Tessarine {

void StoreDialog::Describe(Engine::Fields<StoreDialog>& fields)
{
    fields.Base<Dialog>();
    fields.Add("Currency", &StoreDialog::Currency);
    fields.Add("CoinBalance", &StoreDialog::CoinBalance);
    fields.Add("tabContainer", &StoreDialog::tabContainer);
    fields.Add("storePage", &StoreDialog::storePage);
    fields.Add("storeHeartsPage", &StoreDialog::storeHeartsPage);
    fields.Add("storeChestsPage", &StoreDialog::storeChestsPage);
    fields.Add("inputBlocker", &StoreDialog::inputBlocker);
    fields.Method("HandleSkipOnClickCallback", &StoreDialog::HandleSkipOnClickCallback);
}

StoreDialog::ObjectHandle StoreDialog::Create(ObjectHandle prefab, const std::string& sourceForMetrics,
                                              bool showCoinTab)
{
    const ObjectHandle object = DialogManager::Instance()->ShowDialog(prefab);
    // The ads manager may be absent, and the store then opens without a placement.
    if (const auto ads = FennixManager::Instance()) {
        // Holds its own copy of the handle, and is false once the store is gone or another dialog
        // lies over it.
        const auto isOnTop = [object] { return object && DialogManager::Instance()->TopDialog() == object; };
        ads->ShowPlacement(FennixManager::PLACEMENT_STORE, "", {}, true, isOnTop);
    }
    if (const auto dialog = object->Find<StoreDialog>()) {
        dialog->sourceForMetrics = sourceForMetrics;
        dialog->tabContainer->Select(showCoinTab ? CoinsTabIndex : ChestTabIndex);
    }
    return object;
}

void StoreDialog::OnFirstRun()
{
    IEventManager& events = App::EventManager();
    // Shown once now, then again whenever the inventory changes or network data arrives.
    ShowBalance();
    Inventory().OnInventoryChanged.Add(this, [this](auto*, int) { ShowBalance(); });
    events.RegisterListenerForEvent<Events::NetworkDataLoaded>(this, [this](auto&) { ShowBalance(); });
    Report("Open");
    // Paired with ScreenVeilDisabled in OnDestroy; a change to one needs the other.
    events.SendEvent<Events::ScreenVeilEnabled>();

    // The handler is attached to each page before the pages are filled.
    storeChestsPage->storeConfirmed.Add(this, &StoreDialog::HandleStoreConfirmation);
    storePage->storeConfirmed.Add(this, &StoreDialog::HandleStoreConfirmation);
    storeHeartsPage->storeConfirmed.Add(this, &StoreDialog::HandleStoreConfirmation);
    storePage->Populate(sourceForMetrics);
    storeHeartsPage->Populate(sourceForMetrics);
    storeChestsPage->Initialize();
    storeChestsPage->Refresh(sourceForMetrics);
    // The chests page depends on the daily timer, so it is refreshed when the timer completes
    // while the store is open.
    DailyTimer::OnTimerComplete().Add(this, [this] { storeChestsPage->Refresh(sourceForMetrics); });
    tabContainer->tabClicked.Add(this, &StoreDialog::HandleTabSelected);
}

void StoreDialog::OnDestroy()
{
    // The event is skipped when the object is destroyed because the world has stopped playing.
    if (Engine::World::Instance().IsPlaying()) {
        App::EventManager().SendEvent<Events::ScreenVeilDisabled>();
    }
}

void StoreDialog::ShowBalance()
{
    // The balance label is optional.
    if (CoinBalance) {
        const int balance = Inventory().QuantityInInventory(Currency);
        CoinBalance->SetText(App::Localizer().FormatNumber(balance));
    }
}

void StoreDialog::Report(const std::string& eventType) const
{
    App::EventManager().SendEvent(
        Events::UIBehavior{.Source = sourceForMetrics, .Subtype = "Store", .EventType = eventType});
}

void StoreDialog::HandleTabSelected()
{
    // Must follow the order of the tabs, with Coins at CoinsTabIndex and Chests at ChestTabIndex.
    // Index 1 reports "Select Store Tab Coins"; an index outside 0 to 2 makes at() throw.
    constexpr std::array TAB_NAMES = {"Lives", "Coins", "Chests"};
    Report(std::string("Select Store Tab ") + TAB_NAMES.at(static_cast<size_t>(tabContainer->SelectedIndex())));
}

void StoreDialog::HandleStoreConfirmation(StoreConfirmationDialog::Result result)
{
    // Results other than these two leave the store open on its current tab.
    if (result == StoreConfirmationDialog::Result::ShowCoinsTab) {
        tabContainer->Select(CoinsTabIndex);
    } else if (result == StoreConfirmationDialog::Result::DismissStore) {
        // Does not pass through Close, so neither the input blocker nor the "Close" report is
        // involved.
        LeaveInMotion(Owner());
    }
}

void StoreDialog::HandleSkipOnClickCallback()
{
    Report("Close");
    Close();
}

void StoreDialog::Close()
{
    // Raised before the base class starts closing, so that it already covers the store by then.
    inputBlocker->SetActive(true);
    Dialog::Close();
}

} // namespace Tessarine
