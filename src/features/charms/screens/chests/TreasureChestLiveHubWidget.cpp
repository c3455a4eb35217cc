/*
 * Chooses what the hub's chest page shows and keeps it in step with the player's chest. Refresh
 * reads the unlocking and the chest record, switches the three panels and, for a held chest, has
 * ShowChest fill the active one a frame later. It runs on the first run, after a chest is opened,
 * and after network data arrives unless the active panel is busy. The panel for players without a
 * chest, and the dialog built on it, lead to the chest store.
 */
#include "features/charms/screens/chests/TreasureChestLiveHubWidget.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/events/PlayerEvents.h"
#include "content/items/InventoryItem.h"
#include "content/meta/MetagameDescription.h"
#include "features/charms/chests/SpawnedTreasureChestTrackedData.h"
#include "features/charms/screens/chests/TreasureChestRewardScreen.h"
#include "map/MapUIController.h"
#include "profile/IMetagame.h"
#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"
#include "shell/hud/Hud.h"
#include "tutorial/FUEController.h"
#include "ui/dialogs/DialogManager.h"

namespace Tessarine {

namespace {

bool IsHoldingChest()
{
    return SpawnedTreasureChestTrackedData::Instance().DoesPlayerHaveExistingChest();
}

bool IsInTopDialog(const Engine::SceneObject& object)
{
    const auto top = DialogManager::Instance()->TopDialog();
    return top && object.IsWithin(*top);
}

/// The map's own, so that both show one chest; where the map has none, a new one from the record.
std::shared_ptr<TreasureChestInstance> PlayersChest()
{
    const auto map = Map::MapUIController::Instance();
    // An instance on the map that no longer matches the record is passed over, so the panel does
    // not show an outdated chest.
    if (const auto onMap = map ? map->GetCurrentTreasureChestInstance() : nullptr; onMap && onMap->MatchesRecord()) {
        return onMap;
    }
    return TreasureChestInstance::FromRecord(*Metagame().Description().charmChestControlData);
}

} // namespace

void TreasureChestLiveHubWidget::Describe(Engine::Fields<TreasureChestLiveHubWidget>& fields)
{
    fields.Add("lockedPanel", &TreasureChestLiveHubWidget::lockedPanel);
    fields.Add("emptyPanel", &TreasureChestLiveHubWidget::emptyPanel);
    fields.Add("activePanel", &TreasureChestLiveHubWidget::activePanel);
    fields.Add("treasureChestUnlockable", &TreasureChestLiveHubWidget::treasureChestUnlockable);
    fields.Add("fueTriggers", &TreasureChestLiveHubWidget::fueTriggers);
}

void TreasureChestLiveHubWidget::OnFirstRun()
{
    IEventManager& events = App::EventManager();
    events.RegisterListenerForEvent<Events::TreasureChestOpened>(this, [this](auto&) { OnTreasureChestOpened(); });
    events.RegisterListenerForEvent<Events::NetworkDataLoaded>(this, [this](auto&) { OnNetworkDataLoaded(); });
    Refresh();
}

// Exactly one panel ends up active. The unlocking takes precedence: a chest on record stays hidden
// behind the locked panel until chests are unlocked.
void TreasureChestLiveHubWidget::Refresh()
{
    const bool isUnlocked = Inventory().IsUnlocked(treasureChestUnlockable);
    const bool showsChest = isUnlocked && IsHoldingChest();
    lockedPanel->SetActive(!isUnlocked);
    emptyPanel->SetActive(isUnlocked && !showsChest);
    activePanel->Owner().SetActive(showsChest);
    if (showsChest) {
        StartRoutine(ShowChest());
    }
}

Engine::Routine TreasureChestLiveHubWidget::ShowChest()
{
    co_await Engine::NextFrame();
    // Asked again because the chest may have gone during the frame of waiting, and PlayersChest
    // needs one on record.
    if (IsHoldingChest()) {
        activePanel->Initialize(PlayersChest());
    }
}

void TreasureChestLiveHubWidget::OnTreasureChestOpened()
{
    // Must precede Refresh, which may start a routine of its own. It drops a ShowChest still
    // waiting for the old chest, and an earlier wait to offer the lessons.
    StopAllRoutines();
    Refresh();
    StartRoutine(OfferLessonsOnceUncovered());
}

/// The cloud may have changed the chest. One that has been paid for here is seen through first.
void TreasureChestLiveHubWidget::OnNetworkDataLoaded()
{
    if (!activePanel->IsActiveAndEnabled() || !activePanel->IsBusy()) {
        Refresh();
    }
}

Engine::Routine TreasureChestLiveHubWidget::OfferLessonsOnceUncovered()
{
    // The prize dialog may still lie over this page, so the lessons wait until the topmost dialog
    // is the one that holds it. With no dialog open the wait goes on.
    co_await Engine::Until([&] { return IsInTopDialog(Owner()); });
    FUEController().ShowButtonFUE(fueTriggers);
}

void EmptyTreasureChestPanel::Describe(Engine::Fields<EmptyTreasureChestPanel>& fields)
{
    fields.Method("OnStoreClick", &EmptyTreasureChestPanel::OnStoreClick);
}

void EmptyTreasureChestPanel::OnStoreClick()
{
    Hud::Instance()->ShowChestStore("EmptyTreasureChestDialog");
}

void EmtpyTreasureChestInfoDialog::Describe(Engine::Fields<EmtpyTreasureChestInfoDialog>& fields)
{
    // Brings in OnStoreClick, which the dialog inherits and does not list itself.
    fields.Base<EmptyTreasureChestPanel>();
    fields.Method("OnCloseClick", &EmtpyTreasureChestInfoDialog::OnCloseClick);
}

} // namespace Tessarine
