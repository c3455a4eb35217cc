/*
 * Runs the map as a state machine and keeps the index of the island on show. Initialize builds the
 * machine and registers the listeners, and Destroy takes both down. A switch of island or campaign
 * becomes a state change if the current state allows it; otherwise it waits in a queue slot that
 * TryQueued empties at a later state change. Requests to show or hide the GUI wait in a similar
 * way for the screen.
 */
#include "map/IslandMapController.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "map/MapUIController.h"
#include "map/postlevel/PostLevelTransitionStateController.h"
#include "profile/IMetagame.h"
#include "profile/LocalRecords.h"

namespace Tessarine::Map {

IslandMapController::IslandMapController(Engine::Handle<MapUIController> screen, MapConcepts templateConcepts)
    : uiController(screen), concepts(std::move(templateConcepts))
{
}

int IslandMapController::StartingIndex()
{
    // After such a win the map can open on a different island from the one HighlightedIndex gives,
    // which follows the current chunk alone.
    return Metagame().HasJustWonNonDailyChallengeLevel() ? Metagame().GetLastCampaignChunkIndex()
                                                         : Metagame().GetCurrentCampaignChunkIndex();
}

int IslandMapController::HighlightedIndex() const
{
    return Metagame().GetCurrentCampaignChunkIndex();
}

void IslandMapController::Initialize()
{
    if (isInitialized) {
        return;
    }
    currentIndex = StartingIndex();
    IEventManager& events = App::EventManager();
    events.SendEvent(Events::MapLoadStart{currentIndex});
    StartStateMachine();

    events.RegisterListenerForEvent<Events::MapUIControllerLoaded>(this, &IslandMapController::OnMapUIControllerLoaded);
    events.RegisterListenerForEvent<Events::FirstDialogOpened>(this, &IslandMapController::OnFirstDialogOpened);
    events.RegisterListenerForEvent<Events::LastDialogClosed>(this, &IslandMapController::OnLastDialogClosed);
    isInitialized = true;
}

void IslandMapController::StartStateMachine()
{
    controllingStateMachine = std::make_unique<Kestro::States::StateMachine>();
    controllingStateMachine->AddState(std::make_unique<MapInitializeState>(uiController, concepts));
    controllingStateMachine->AddState(std::make_unique<MapEntryState>());
    controllingStateMachine->AddState(std::make_unique<MapIdleState>());
    controllingStateMachine->AddState(std::make_unique<ChangeIslandState>());
    controllingStateMachine->AddState(std::make_unique<MapExitState>(concepts));
    // Each state change gives a waiting switch another try.
    controllingStateMachine->OnStateChange.Add(this, &IslandMapController::TryQueued);
    controllingStateMachine->ChangeState<MapInitializeState>();
}

void IslandMapController::Destroy()
{
    // A second call, or one without Initialize, ends here, before the state machine is used.
    if (!std::exchange(isInitialized, false)) {
        return;
    }
    IEventManager& events = App::EventManager();
    events.UnregisterListenerForEvent<Events::MapUIControllerLoaded>(this,
                                                                     &IslandMapController::OnMapUIControllerLoaded);
    events.UnregisterListenerForEvent<Events::FirstDialogOpened>(this, &IslandMapController::OnFirstDialogOpened);
    events.UnregisterListenerForEvent<Events::LastDialogClosed>(this, &IslandMapController::OnLastDialogClosed);
    uiController = {};
    // Emptied before the change to the exit state, which would otherwise let TryQueued start a
    // waiting switch on a map that is being taken down.
    queuedCampaign = nullptr;
    queuedChunk = nullptr;

    // The scene is going, so no state may refuse the exit.
    static_cast<MapState*>(controllingStateMachine->Current())->SetIsBlocking(false);
    controllingStateMachine->ChangeState<MapExitState>();
    controllingStateMachine.reset();
    // A tutorial can lead into a level while the post-level states wait for it. They end with their map.
    Metagame().PostLevelController().SkipRemainingStates();
}

bool IslandMapController::ChangeActiveCampaign(CampaignList* campaign)
{
    // It is an island of the campaign that is being left.
    queuedChunk = nullptr;
    // Before Initialize there is no machine, and the request waits just as it does for a busy
    // state. There is one slot, so a newer campaign replaces an older one.
    if (!controllingStateMachine || !controllingStateMachine->CanChangeState()) {
        queuedCampaign = campaign;
        return false;
    }
    App::EventManager().SendEvent(Events::ActiveCampaignChanged{campaign});
    controllingStateMachine->ChangeState<ChangeIslandState>(
        ChangeIslandState::ChangeIslandStateParameters{Metagame().GetCurrentCampaignChunk(), false});
    // Announced, so that the sky does not stay that of the island left behind.
    UpdateDataToCampaignIndex(Metagame().GetCurrentCampaignChunkIndex());
    return true;
}

void IslandMapController::TryQueued(std::type_index, const std::any&)
{
    // The slot is emptied before the call. If the state still refuses, the call fills it again; if
    // the switch starts, the state change it causes finds nothing to repeat. A campaign goes
    // first, and a chunk waiting beside it is dropped by ChangeActiveCampaign.
    if (CampaignList* campaign = std::exchange(queuedCampaign, nullptr)) {
        ChangeActiveCampaign(campaign);
    } else if (CampaignDescription* chunk = std::exchange(queuedChunk, nullptr)) {
        SwitchToCampaignChunk(chunk);
    }
}

void IslandMapController::SwitchToCampaignChunk(CampaignDescription* chunk)
{
    if (!controllingStateMachine->CanChangeState()) {
        queuedChunk = chunk;
        return;
    }
    // Kept because the next call overwrites currentIndex. The flag passed on is true from island 2
    // to 3, and false from 3 to 2 or for the same island.
    const int oldIndex = currentIndex;
    UpdateDataToCampaignIndex(Metagame().GetIndexForCampaignChunk(chunk));
    controllingStateMachine->ChangeState<ChangeIslandState>(
        ChangeIslandState::ChangeIslandStateParameters{chunk, currentIndex > oldIndex});
}

void IslandMapController::SwitchToCampaignChunk(int index)
{
    SwitchToCampaignChunk(Metagame().GetCampaignChunkForIndex(index));
}

void IslandMapController::UpdateDataToCampaignIndex(int index)
{
    currentIndex = index;
    App::EventManager().SendEvent(Events::CurrentCampaignChunkChanged{index, TransitionTime});
}

bool IslandMapController::BlockAllMapInput() const
{
    // Without a state machine, all input is blocked. The cast relies on each state added in
    // StartStateMachine being a MapState.
    return !controllingStateMachine || static_cast<MapState*>(controllingStateMachine->Current())->BlocksAllMapInput();
}

void IslandMapController::RequestGUI(bool enabled)
{
    // Without a screen only the latest wish is kept, and guiEnabled still tells what was last
    // applied.
    if (!uiController) {
        guiSetEnable = enabled;
        return;
    }
    guiEnabled = enabled;
    if (enabled) {
        uiController->ShowGUI();
    } else {
        uiController->HideGUI();
    }
}

void IslandMapController::OnMapUIControllerLoaded(const Events::MapUIControllerLoaded&)
{
    if (guiEnabled != guiSetEnable) {
        // The wish is reset before RequestGUI runs, so if the screen handle is still empty,
        // RequestGUI can store it again.
        RequestGUI(std::exchange(guiSetEnable, false));
    }
}

} // namespace Tessarine::Map
