/*
 * Takes the map from loading to rest, between islands, and finally to release. MapInitializeState
 * loads the campaign, then the two templates, and leads to MapEntryState, which runs the
 * post-level states before the map goes idle. ChangeIslandState chains its steps through
 * callbacks: slide out, load, slide in. The states share IslandLoader, whose prefabs must be set
 * before an island can change. Callbacks wrapped in WhileAlive do nothing once their state has
 * gone.
 */
#include "map/states/MapStates.h"

#include "app/App.h"
#include "app/BulkInitializer.h"
#include "app/events/EventManager.h"
#include "app/events/SceneEvents.h"
#include "content/bundles/AssetBundleManager.h"
#include "content/levels/CampaignList.h"
#include "content/meta/MetagameDescription.h"
#include "engine/core/WhileAlive.h"
#include "features/crafting/CraftingDeeplinkHandler.h"
#include "map/IslandMapController.h"
#include "map/MapController.h"
#include "map/MapLoadFailure.h"
#include "map/MapUIController.h"
#include "map/islands/Island.h"
#include "map/islands/IslandLoader.h"
#include "map/islands/IslandTransition.h"
#include "map/islands/LevelNode.h"
#include "profile/IMetagame.h"
#include "profile/LocalRecords.h"
#include "shell/hud/Hud.h"

namespace Tessarine::Map {
namespace {

using Bundles::AssetBundleManager;
using Engine::Handle;
using Engine::SceneObject;

constexpr const char* MAIN_SAGA_CONCEPT_ID = "MainSagaCampaignList";

} // namespace

MapInitializeState::MapInitializeState(Handle<MapUIController> screen, MapConcepts templateConcepts)
    : mapUIController(screen), concepts(std::move(templateConcepts))
{
}

void MapInitializeState::Enter(const std::any&)
{
    SetIsBlocking(true);
    interstitial.Begin();
    AssetBundleManager::Instance()->LoadAsset<CampaignList>(MAIN_SAGA_CONCEPT_ID,
                                                            {this, &MapInitializeState::OnCampaignListLoaded});
}

void MapInitializeState::OnCampaignListLoaded(const std::string&, Handle<CampaignList> campaign)
{
    // A missing or empty campaign does not stop the map: the present campaign data is kept and the
    // templates are loaded all the same.
    if (campaign && campaign->Count() > 0) {
        Metagame().Description().OnMainSagaDlcLoaded(campaign.Get());
        MapController::Instance()->UpdateDataToCampaignIndex(IslandMapController::StartingIndex());
    }
    LoadTemplates();
}

void MapInitializeState::LoadTemplates()
{
    // Set to the full count before either request, so an answer that arrives inside LoadAsset is
    // counted correctly. The first answer takes it from 2 to 1 and returns; the second reaches 0
    // and goes on.
    awaitedTemplates = 2;
    AssetBundleManager& bundles = *AssetBundleManager::Instance();
    bundles.LoadAsset<SceneObject>(concepts.islandTransitionConceptID,
                                   {this, &MapInitializeState::OnTransitionPrefabLoaded});
    bundles.LoadAsset<SceneObject>(concepts.mapNodeConceptID, {this, &MapInitializeState::OnNodePrefabLoaded});
}

void MapInitializeState::OnTransitionPrefabLoaded(const std::string&, Handle<SceneObject> prefab)
{
    // A failed load, or a prefab without the component, stores null and still counts as an answer.
    // OnTemplateAnswered judges the result once both are in.
    IslandLoader::Instance().transitionPrefab = prefab ? prefab->Find<IslandTransition>() : nullptr;
    OnTemplateAnswered();
}

void MapInitializeState::OnNodePrefabLoaded(const std::string&, Handle<SceneObject> prefab)
{
    IslandLoader::Instance().nodePrefab = prefab ? prefab->Find<LevelNode>() : nullptr;
    OnTemplateAnswered();
}

void MapInitializeState::OnTemplateAnswered()
{
    if (--awaitedTemplates > 0) {
        return;
    }
    interstitial.End();
    IslandLoader& loader = IslandLoader::Instance();
    if (!loader.nodePrefab || !loader.transitionPrefab) {
        // One id is reported even if both templates are missing; in that case it is the node's.
        ReportMapLoadFailure(loader.nodePrefab ? concepts.islandTransitionConceptID : concepts.mapNodeConceptID,
                             Engine::WhileAlive(this, &MapInitializeState::Retry));
        return;
    }
    const BulkInitializer bulkInitializer(Engine::WhileAlive(this, &MapInitializeState::OnInitialized),
                                          {&loader, &*mapUIController});
}

void MapInitializeState::Retry()
{
    // The interstitial ended with the last answer, so it begins again. Both templates are
    // requested anew, but not the campaign.
    interstitial.Begin();
    LoadTemplates();
}

void MapInitializeState::OnInitialized()
{
    SetIsBlocking(false);
    Hud::Instance()->BlockUI(false);
    App::EventManager().SendEvent<Events::MapLoaded>();
    ChangeState<MapEntryState>();
}

void MapEntryState::Enter(const std::any&)
{
    // Set before the run starts, because a run whose states are all skipped may complete inside
    // the next call, and blocking would then stay on.
    SetIsBlocking(true);
    Metagame().StartPostLevelStateMachine(Engine::WhileAlive(this, &MapEntryState::OnPostLevelStatesComplete));
}

void MapEntryState::OnPostLevelStatesComplete()
{
    SetIsBlocking(false);
    if (const auto links = CraftingDeeplinkHandler::Instance();
        links && links->IsReturningFromDeepLink() && links->PendingDeeplink->fromMap) {
        // Copied out before the link is cleared, as the click below still needs it. This path
        // neither sends MapLoadedComplete nor asks for MapIdleState.
        const auto source = static_cast<HUDElements>(links->PendingDeeplink->mapSource);
        links->ClearDeepLink();
        MapUIController::Instance()->HudElementClicked({.buttonType = source});
        return;
    }
    App::EventManager().SendEvent<Events::MapLoadedComplete>();
    ChangeState<MapIdleState>();
}

void ChangeIslandState::Enter(const std::any& payload)
{
    // Throws std::bad_any_cast if the payload is of another type, before the state blocks or
    // starts a transition.
    stateParams = std::any_cast<ChangeIslandStateParameters>(payload);
    SetIsBlocking(true);

    const IslandLoader& loader = IslandLoader::Instance();
    transitionObject = Instantiate(loader.transitionPrefab);
    if (stateParams.movingToNext) {
        transitionObject->NextIsland();
    } else {
        transitionObject->PreviousIsland();
    }
    MapUIController::Instance()->LeaveIsland();
    // The current instance is still the island being left. Loading waits until it has slid out.
    loader.CurrentIslandInstance()->TransitionOut(stateParams.movingToNext,
                                                  Engine::WhileAlive(this, &ChangeIslandState::LoadIsland));
}

void ChangeIslandState::LoadIsland()
{
    IslandLoader::Instance().LoadNewIsland(stateParams.campaignDescription,
                                           Engine::WhileAlive(this, &ChangeIslandState::OnIslandInitialized));
}

void ChangeIslandState::OnIslandInitialized()
{
    // The state stops blocking here, but BlocksAllMapInput keeps its default of true, so input
    // stays off until MapIdleState takes over after the slide.
    SetIsBlocking(false);
    transitionObject->Dismiss();
    MapUIController::Instance()->UpdateUIForNewCampaign();
    // Fetched again, because the loader's current instance is now the new island.
    IslandLoader::Instance().CurrentIslandInstance()->TransitionIn(
        stateParams.movingToNext,
        Engine::WhileAlive(this, [](ChangeIslandState& state) { state.ChangeState<MapIdleState>(); }));
}

void MapExitState::Enter(const std::any&)
{
    // The islands go first, since they were built from the templates that are unloaded next.
    IslandLoader::Instance().Destroy();
    if (const Handle<AssetBundleManager> bundles = AssetBundleManager::Instance()) {
        // These ids must equal the ones given to MapInitializeState, or the templates it loaded
        // are not the ones released.
        bundles->UnloadAsset(concepts.mapNodeConceptID);
        bundles->UnloadAsset(concepts.islandTransitionConceptID);
    }
    App::EventManager().SendEvent<Events::MapUnLoaded>();
}

} // namespace Tessarine::Map
