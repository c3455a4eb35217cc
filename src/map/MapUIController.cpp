/*
 * Builds the map's HUD and turns what the player presses into dialogs, scene changes and moves
 * between islands. Initialize() starts an asynchronous load; OnMapUILoaded() instantiates the HUD,
 * brings it up to date, reports back and then announces it by event. HUD buttons arrive in
 * HudElementClicked() and level nodes in OnLevelNodeClicked(), and both ask first whether their
 * input is disabled. That answer joins a counter for the kind of input, FUEHelper and
 * GlobalDisable(). LeaveIsland(), UpdateUIForNewCampaign() and ShowSideBar() use mapHud directly,
 * so they belong after the load.
 */
#include "map/MapUIController.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/events/PlayerEvents.h"
#include "app/events/SceneEvents.h"
#include "app/flow/ISceneNavigator.h"
#include "app/localization/LocalText.h"
#include "content/bundles/AssetBundleManager.h"
#include "content/bundles/PrefabSelectLoader.h"
#include "content/levels/CampaignList.h"
#include "engine/core/WhileAlive.h"
#include "engine/reflect/Fields.h"
#include "features/charms/screens/chests/TreasureChestSpawner.h"
#include "features/constellations/screens/ConstellationsScene.h"
#include "features/crafting/screens/CraftingSceneInitializer.h"
#include "features/rewards/screens/hub/DailyHubButton.h"
#include "map/MapController.h"
#include "map/MapEvents.h"
#include "map/MapLoadFailure.h"
#include "map/hud/IslandMapHUD.h"
#include "map/hud/MapHUDSideBar.h"
#include "map/islands/Island.h"
#include "map/islands/IslandLoader.h"
#include "map/postlevel/PostLevelTransitionStateController.h"
#include "profile/IMetagame.h"
#include "profile/LocalRecords.h"
#include "profile/cloud/VarnokStorage.h"
#include "shell/hud/Hud.h"
#include "tutorial/FUEHelper.h"
#include "ui/dialogs/DialogManager.h"

#include <algorithm>

namespace Tessarine::Map {
namespace {

Engine::Handle<MapUIController> mapUI;

void Pop(int& disableStack)
{
    // An enable without a matching disable leaves the count at 0; a negative count would swallow
    // the next disable. Two disables and one enable go 0, 1, 2, 1, which still blocks.
    disableStack = std::max(0, disableStack - 1);
}

void ExplainLockedConstellations()
{
    DialogManager::Instance()->ShowGenericDialog({.title = Localized("ConstellationsLockedTitle"),
                                                  .description = Localized("ConstellationsLockedBody"),
                                                  .exitButtonText = Localized("ButtonOK")});
}

} // namespace

void MapUIController::Describe(Engine::Fields<MapUIController>& fields)
{
    fields.Add("mapUIConceptID", &MapUIController::mapUIConceptID);
    fields.Add("sideBarDialogConceptID", &MapUIController::sideBarDialogConceptID);
    fields.Add("islandCompleteDialogConceptID", &MapUIController::islandCompleteDialogConceptID);
    fields.Add("chestSpawner", &MapUIController::chestSpawner);
    fields.Method("DisableMapTapInput", &MapUIController::DisableMapTapInput);
    fields.Method("EnableMapTapInput", &MapUIController::EnableMapTapInput);
    fields.Method("DisableMapSwipeInput", &MapUIController::DisableMapSwipeInput);
    fields.Method("EnableMapSwipeInput", &MapUIController::EnableMapSwipeInput);
    fields.Method("DisableHudInput", &MapUIController::DisableHudInput);
    fields.Method("EnableHudInput", &MapUIController::EnableHudInput);
}

Engine::Handle<MapUIController> MapUIController::Instance()
{
    return mapUI;
}

Engine::Handle<IslandMapHUD> MapUIController::MapHUD()
{
    return mapUI ? mapUI->mapHud : nullptr;
}

void MapUIController::Initialize(std::function<void()> onInitialized)
{
    // The HUD reaches this object through Instance(), for instance in UpdateNavigationButtons(),
    // so the handle has to be set before LoadHud().
    mapUI = this;
    hudInputDisableStack = 0;
    lockDisabledState = false;
    OnMapUIInitialized = std::move(onInitialized);

    App::EventManager().RegisterListenerForEvent<Events::LevelNodeClicked>(this, &MapUIController::OnLevelNodeClicked);
    App::EventManager().RegisterListenerForEvent<Events::NetworkDataLoaded>(
        this, [this](auto&) { StartRoutine(FollowOtherDevices()); });

    // These two dialogs take prefabs straight from the Hud, while the other two load theirs by
    // concept ID.
    charmsHub.SetPrefab(Hud::Instance()->GetCharmsHubPrefab());
    settingsDialog.SetPrefab(Hud::Instance()->GetMapSettingsDialogPrefab());
    LoadHud();
    sideBarDialog.Load(sideBarDialogConceptID);
    islandCompleteDialog.Load(islandCompleteDialogConceptID);
}

void MapUIController::OnDestroy()
{
    sideBarDialog.Cancel();
    islandCompleteDialog.Cancel();
    // The HUD was instantiated by this component, so it goes with it.
    Destroy(mapHudParent);
}

void MapUIController::LoadHud()
{
    Bundles::AssetBundleManager::Instance()->LoadAsset<Engine::SceneObject>(mapUIConceptID,
                                                                            {this, &MapUIController::OnMapUILoaded});
}

void MapUIController::OnMapUILoaded(const std::string& conceptID, ObjectHandle prefab)
{
    if (!prefab) {
        // OnMapUIInitialized is still set after a failure, so a retry that succeeds reports to the
        // caller who has been waiting since Initialize().
        ReportMapLoadFailure(conceptID, Engine::WhileAlive(this, &MapUIController::LoadHud));
        return;
    }
    mapHudParent = Instantiate(prefab);
    mapHud = mapHudParent->Find<PrefabSelectLoader>()->SelectPrefab<IslandMapHUD>();
    // Initialize() records the resting places of the HUD's parts, so it has to come before
    // HideGUI() below moves them.
    mapHud->Initialize(ClickHandler());
    Hud::Instance()->RegisterMapHud(mapHudParent);
    UpdateUIForNewCampaign();
    // A login reloads the map beneath the panel that it was made from.
    if (DialogManager::Instance()->AreDialogsOpen()) {
        HideGUI();
    }
    // The callback is taken out before it runs, so one Initialize() is answered at most once, even
    // if the HUD should load again.
    if (const std::function<void()> onInitialized = std::exchange(OnMapUIInitialized, nullptr)) {
        onInitialized();
    }
    App::EventManager().SendEvent<Events::MapUIControllerLoaded>();
}

MapHUDClickHandler MapUIController::ClickHandler()
{
    return Engine::WhileAlive(this, &MapUIController::HudElementClicked);
}

void MapUIController::AddButton(MapHUDButton& button)
{
    button.Initialize(ClickHandler());
}

void MapUIController::HideGUI()
{
    if (mapHud) {
        mapHud->HideHudElements();
    }
}

void MapUIController::ShowGUI()
{
    if (mapHud) {
        mapHud->ShowHudElements();
    }
}

void MapUIController::LeaveIsland()
{
    // Expects the active campaign to have changed already: the HUD fades out the layout that does
    // not belong to it.
    mapHud->LeaveIsland(!Metagame().AreWeOnTheMainCampaign());
}

void MapUIController::UpdateUIForNewCampaign()
{
    mapHud->UpdateHUDVisualization(!Metagame().AreWeOnTheMainCampaign());
    mapHud->UpdateNavigationButtons();
    mapHud->ShowIslandName();
}

void MapUIController::HudElementClicked(const MapHUDButtonParementers& parameters)
{
    // UpdateHudInteractability() runs only when the HUD's counter changes, so a dialog or a lock
    // that came later is caught here.
    if (HudInputDisabled()) {
        return;
    }
    // ShowSideBar() reads this copy when its dialog arrives, which may be after the caller's
    // parameters have gone. It tells the sidebar which of its three buttons was pressed.
    cachedButtonParameters = parameters;
    switch (parameters.buttonType) {
    case HUDElements::Constellations:
        if (Metagame().ShouldShowConstellationsUI()) {
            // Another device may have been paid for the stars. Once the sky is open, the news would close it.
            Persistence::VarnokStorage::Instance().DoNetworkSavesImmediately(true);
            Hud::Instance()->ChangeScenes(ConstellationsSceneInitializer::SCENE_NAME, false, false);
        } else {
            ExplainLockedConstellations();
        }
        break;
    case HUDElements::Crafting:
        if (Metagame().ShouldShowCraftingUI()) {
            Hud::Instance()->ChangeScenes(CraftingSceneInitializer::SCENE_NAME, false, false);
        }
        break;
    case HUDElements::Charms:
        charmsHub.Show();
        break;
    case HUDElements::Daily:
        DailyHubButton::Instance()->OpenHub();
        break;
    case HUDElements::Friends:
    case HUDElements::Map:
    case HUDElements::Messages:
        ShowSideBar();
        break;
    case HUDElements::Settings:
        settingsDialog.Show();
        break;
    case HUDElements::Store:
        Hud::Instance()->ShowCoinStore("Map Coin HUD", true);
        break;
    case HUDElements::Custom:
        if (parameters.customClickHandler) {
            parameters.customClickHandler();
        }
        break;
    case HUDElements::PreviousIsland:
    case HUDElements::NextIsland:
        App::EventManager().SendEvent<Events::IslandMoved>();
        MoveIslands(parameters.buttonType == HUDElements::NextIsland ? 1 : -1);
        break;
    case HUDElements::ReturnFromEvent:
        MapController::Instance()->ChangeActiveCampaign(Metagame().MainCampaign());
        break;
    case HUDElements::ReturnToTitle:
        App::SceneNavigator().GoToMainMenu();
        break;
    case HUDElements::ExitGame:
        break;
    }
}

/// They may have won levels. What this one has won comes first: its stars and its next node are yet to be seen.
Engine::Routine MapUIController::FollowOtherDevices()
{
    co_await Engine::Until([] { return !Metagame().ArePostLevelSequencesActive(); });
    // The island and the HUD may have been replaced or removed during the wait, so they are looked
    // up only now.
    if (const auto island = IslandLoader::Instance().CurrentIslandInstance()) {
        island->RefreshNodes();
    }
    if (mapHud) {
        mapHud->UpdateNavigationButtons();
    }
}

void MapUIController::ShowSideBar()
{
    sideBarDialog.Show([this](ObjectHandle dialog) {
        if (dialog) {
            dialog->Find<MapHUDSideBar>()->Initialize(mapHud->SideBarPrefabs(), cachedButtonParameters);
        }
    });
}

bool MapUIController::SpawnChestIfAppropriate(LevelDescription* level, std::function<void()> onSpawned)
{
    chestSpawner->Initialize();
    return chestSpawner->SpawnChestIfPending(level, std::move(onSpawned));
}

std::shared_ptr<TreasureChestInstance> MapUIController::GetCurrentTreasureChestInstance() const
{
    return chestSpawner->currentChestInstance();
}

void MapUIController::ShowIslandCompleteDialog(std::function<void()> onClosed)
{
    islandCompleteDialogClosedCallback = std::move(onClosed);
    islandCompleteDialog.Show([this](ObjectHandle dialog) { StartRoutine(AwaitIslandCompleteDialog(dialog)); });
}

/// The map waits for this, so it counts however the dialog goes, and also when it never came.
Engine::Routine MapUIController::AwaitIslandCompleteDialog(ObjectHandle dialog)
{
    // `dialog` is the routine's own parameter and lives in its frame, so the condition may hold it
    // by reference across the wait.
    co_await Engine::Until([&] { return !dialog; });
    OnIslandCompleteDialogClosed();
}

void MapUIController::OnIslandCompleteDialogClosed()
{
    // Taking the callback out first makes a second call do nothing, and lets the callback ask for
    // the dialog again with a new one.
    if (const std::function<void()> onClosed = std::exchange(islandCompleteDialogClosedCallback, nullptr)) {
        onClosed();
    }
}

void MapUIController::OnLevelNodeClicked(const Events::LevelNodeClicked& event)
{
    if (!MapTapInputDisabled()) {
        Hud::Instance()->ShowPregameDialog(event.levelDescription);
    }
}

void MapUIController::MoveIslands(int direction)
{
    const bool canMove = (direction < 0 && CanScrollToPreviousIsland()) || (direction > 0 && CanScrollToNextIsland());
    const int target = MapController::Instance()->CurrentIndex() + direction;
    // CanScrollToNextIsland() measures the main campaign, but the switch happens in the active
    // one, so the target is checked against that count as well. With 3 chunks in the active
    // campaign, +1 from index 2 gives target 3, and 3 < 3 stops it.
    if (canMove && target >= 0 && target < Metagame().ActiveCampaign()->Count()) {
        MapController::Instance()->SwitchToCampaignChunk(target);
    }
}

bool MapUIController::CanScrollToPreviousIsland() const
{
    return MapController::Instance()->CurrentIndex() > 0;
}

bool MapUIController::CanScrollToNextIsland() const
{
    const int next = MapController::Instance()->CurrentIndex() + 1;
    // Indexes start at 0. With four islands, index 2 gives next = 3, which passes if it is
    // unlocked; index 3 gives 4, which fails before the lock is asked about a chunk that does not
    // exist.
    return next < Metagame().MainCampaign()->Count() && !Metagame().IsCampaignChunkLocked(next);
}

bool MapUIController::GlobalDisable() const
{
    // Any one of these blocks taps, swipes and the HUD alike. The map is asked last, so
    // MapController::Instance() must hold a map whenever nothing earlier blocks.
    return lockDisabledState || Hud::Instance()->IsShowingBoostUnlockDialog() ||
           DialogManager::Instance()->AreDialogsOpen() || Metagame().PostLevelController().BlockAllMapInput() ||
           MapController::Instance()->BlockAllMapInput();
}

bool MapUIController::MapTapInputDisabled() const
{
    return mapTapInputDisableStack > 0 || FUEHelper::Instance()->BlockMapTapInput() || GlobalDisable();
}

bool MapUIController::MapSwipeInputDisabled() const
{
    return mapSwipeInputDisableStack > 0 || FUEHelper::Instance()->BlockMapSwipeInput() || GlobalDisable();
}

bool MapUIController::HudInputDisabled() const
{
    // The sources are independent, so ending one block does not lift another: with the counter
    // back at 0, an open dialog still keeps the HUD disabled.
    return hudInputDisableStack > 0 || FUEHelper::Instance()->BlockHudInput() || GlobalDisable();
}

void MapUIController::EnableMapTapInput()
{
    Pop(mapTapInputDisableStack);
}

void MapUIController::EnableMapSwipeInput()
{
    Pop(mapSwipeInputDisableStack);
}

// The HUD keeps an interactable state of its own, so a change of this counter has to be pushed to
// it. The tap counter is simply read when a node is clicked.
void MapUIController::DisableHudInput()
{
    ++hudInputDisableStack;
    UpdateHudInteractability();
}

void MapUIController::EnableHudInput()
{
    Pop(hudInputDisableStack);
    UpdateHudInteractability();
}

void MapUIController::UpdateHudInteractability()
{
    // A disable made before the HUD has loaded still holds, because HudElementClicked() reads the
    // counter itself.
    if (mapHud) {
        mapHud->Enable(!HudInputDisabled());
    }
}

} // namespace Tessarine::Map
