/*
 * Plays what the player sees on the map after a level: new stars, a tutorial, the next node
 * opening, the move to another island and an event's reward. A state whose conditions do not hold
 * lets its routine end at once, which counts as done. Apart from PostLevelFUE, the states hand
 * Continuation() to an animation, a dialog or the loader and then await WaitToContinue(). They
 * read the island and the active campaign when they run, so their order matters:
 * PostLevelChangeIsland can alter both.
 */
#include "map/postlevel/PostLevelStates.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "content/levels/CampaignDescription.h"
#include "content/levels/CampaignList.h"
#include "content/levels/LevelDescription.h"
#include "content/maps/Currencies.h"
#include "engine/scene/SceneObject.h"
#include "features/constellations/ConstellationEvents.h"
#include "map/MapController.h"
#include "map/MapUIController.h"
#include "map/islands/Island.h"
#include "map/islands/IslandLoader.h"
#include "map/islands/IslandTransition.h"
#include "profile/IMetagame.h"
#include "profile/IPlayerInventory.h"
#include "profile/LocalRecords.h"
#include "profile/ProfileEvents.h"
#include "shell/hud/Hud.h"
#include "store/OfferDescription.h"
#include "store/widgets/CurrencyWidget.h"
#include "tutorial/FUEHelper.h"
#include "ui/dialogs/DialogManager.h"

namespace Tessarine::Map {
namespace {

using Engine::Handle;
using Meta::LevelType;

constexpr float SECONDS_UNTIL_COUNTERS_ARE_BACK = 0.5f;
constexpr float SECONDS_TO_SEE_COINS_ARRIVE = 0.8f;

// Needs a loaded island, as the handle is dereferenced unchecked. It is looked up at each call
// because MoveToIsland puts another island in its place.
Island& IslandOnShow()
{
    return *IslandLoader::Instance().CurrentIslandInstance();
}

// Looks at the campaign that is active now. Once PostLevelChangeIsland has gone back to the main
// campaign this is false, so a reward check that came later would show nothing.
bool HasFinishedEvent(const Meta::PostLevelStateData& data)
{
    return data.level->levelType == LevelType::SpecialEvent && data.firstTime && !Metagame().AreWeOnTheMainCampaign() &&
           Metagame().IsCampaignCompleted(Metagame().ActiveCampaign());
}

} // namespace

Engine::Routine PostLevelAnimateStars::RunStateCoroutine()
{
    // An index of -1 means that the level has no node to animate.
    const bool isOnMap = stateData->lastNodeIndex != -1;
    if (!stateData->won || !isOnMap) {
        co_return;
    }
    const bool isIntroLevel =
        Metagame().AreWeOnTheMainCampaign() && Metagame().IndexFromDescription(stateData->level) == 0;
    const Handle<LevelNode> node = IslandOnShow().GetNodeForLevel(stateData->level);
    if (node && !isIntroLevel) {
        node->PlayStarAnimations(Continuation());
        co_await WaitToContinue();
    }
}

void PostLevelFUE::Setup()
{
    // Go calls Setup before it starts the routine, so a dialog that closes during the first frame
    // is noticed too.
    App::EventManager().RegisterListenerForEvent<Events::ConstellationsDialogClosed>(
        this, &PostLevelFUE::OnConstellationsClosed);
}

void PostLevelFUE::Cleanup()
{
    // Runs after the routine has ended and also on Abort, so the listener goes either way.
    App::EventManager().UnregisterListenerForEvent<Events::ConstellationsDialogClosed>(
        this, &PostLevelFUE::OnConstellationsClosed);
}

Engine::Routine PostLevelFUE::RunStateCoroutine()
{
    // An error can have come up meanwhile, and a lesson would lie over it.
    co_await Engine::Until([] { return !DialogManager::Instance()->AreDialogsOpen(); });
    IslandLoader::Instance().CurrentCampaignDescription()->TriggerFUE();
    // If no tutorial is showing after the trigger, this wait ends immediately.
    co_await Engine::Until([&] { return constellationsHasClosed || !FUEHelper::IsTutorialShowing(); });
    // A lesson can end with the gift box of a new boost.
    co_await Engine::Until([] { return !Hud::Instance()->IsShowingBoostUnlockDialog(); });
}

bool PostLevelChangeIsland::ShouldRun() const
{
    const CampaignList* campaign = Metagame().ActiveCampaign();
    switch (stateData->level->levelType) {
    case LevelType::Normal:
        // Only the first win of a level moves the player on; a replay of the island's last level
        // leaves the map where it is.
        return stateData->firstTime && !Metagame().IsCampaignChunkLocked(MapController::Instance()->CurrentIndex() + 1);
    case LevelType::SpecialEvent:
        return Metagame().IsCampaignCompleted(campaign) && campaign->OnlyPlayCurrentStage;
    default:
        return false;
    }
}

Engine::Routine PostLevelChangeIsland::RunStateCoroutine()
{
    if (!ShouldRun()) {
        co_return;
    }
    // The way home from an event has no island animation or dialog, and the state ends without
    // waiting for anything.
    if (stateData->level->levelType == LevelType::SpecialEvent) {
        MapController::Instance()->ChangeActiveCampaign(Metagame().MainCampaign());
        co_return;
    }
    IslandOnShow().PlayIslandCompleteAnimation(Continuation());
    co_await WaitToContinue();
    MapUIController::Instance()->ShowIslandCompleteDialog(Continuation());
    co_await WaitToContinue();

    const int nextIndex = MapController::Instance()->CurrentIndex() + 1;
    // The last island is celebrated as well, but has nowhere to go. With 5 islands and a current
    // index of 4, nextIndex is 5 and no move follows.
    if (nextIndex < Metagame().ActiveCampaign()->Count()) {
        co_await MoveToIsland(nextIndex);
    }
}

Engine::Routine PostLevelChangeIsland::MoveToIsland(int index)
{
    const Handle<IslandTransition> transitionObject = Instantiate(IslandLoader::Instance().transitionPrefab);
    transitionObject->NextIsland();
    IslandOnShow().TransitionOut(true, Continuation());
    co_await WaitToContinue();

    // Until the old island has slid out, CurrentIndex still names it. From here the index is that
    // of the island about to load.
    MapController::Instance()->UpdateDataToCampaignIndex(index);
    IslandLoader::Instance().LoadNewIsland(Metagame().GetCampaignChunkForIndex(index), Continuation());
    co_await WaitToContinue();

    // The transition stays up until the loader has called back, and the UI is refreshed only once
    // the new island is there.
    transitionObject->Dismiss();
    MapUIController::Instance()->UpdateUIForNewCampaign();
}

Engine::Routine PostLevelUnockNextNode::RunStateCoroutine()
{
    // The search covers just the island now on show, so the node is null when the next level lies
    // on another one.
    const Handle<LevelNode> node =
        IslandOnShow().GetNodeForLevel(Metagame().DescriptionFromIndex(stateData->nextNodeIndex));
    // The last node of a finished event stays locked.
    if (node && node->IsLocked() && !Metagame().IsCampaignCompleted(Metagame().ActiveCampaign())) {
        node->PlayUnlockAnimation(Continuation());
        co_await WaitToContinue();
    }
}

void PostLevelRewardCheck::HoldBackCoins(const StateData& data)
{
    const Handle<CurrencyWidget> counter = CurrencyWidget::LastInstance();
    const OfferDescription* reward = Metagame().GetCurrentCampaignChunk()->CompletionRewardOffer();
    if (!counter || !reward || !HasFinishedEvent(data)) {
        return;
    }
    for (const auto& [item, quantity] : reward->Items()) {
        if (item == Currencies::Gold()) {
            counter->DisableUpdates(true);
            // The inventory already holds the reward, so it is subtracted for display only. With
            // 500 coins owned, 100 of them from the reward, the counter reads 400.
            counter->SetCurrencyText(Inventory().QuantityInInventory(Currencies::Gold()) - quantity);
        }
    }
}

Engine::Routine PostLevelRewardCheck::RunStateCoroutine()
{
    // The same test as in HoldBackCoins, so the dialog is meant for the wins whose coins were held
    // back.
    if (!HasFinishedEvent(*stateData)) {
        co_return;
    }
    const CampaignDescription& chunk = *Metagame().GetCurrentCampaignChunk();
    // The request carries the continuation, and this state goes no further until whoever shows the
    // dialog calls it.
    App::EventManager().SendEvent(Events::ShowRewardDialogRequest{chunk.CompletionDialogConceptId(),
                                                                  chunk.CompletionRewardOffer(), Continuation()});
    co_await WaitToContinue();
    // The counters return a moment after the dialog has gone.
    co_await Engine::Seconds(SECONDS_UNTIL_COUNTERS_ARE_BACK);
    // Looked up after the waits, since the map may have no counter at this point; the state then
    // ends without the animation.
    if (const Handle<CurrencyWidget> counter = CurrencyWidget::LastInstance()) {
        counter->PlayCollectAnimation();
        co_await Engine::Seconds(SECONDS_TO_SEE_COINS_ARRIVE);
    }
}

} // namespace Tessarine::Map
