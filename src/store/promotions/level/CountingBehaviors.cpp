/*
 * Keeps an event's books through three independent behaviours, which subscribe in Activate and
 * unsubscribe in Deactivate. One counts matching pieces as they are destroyed, one adds a level's
 * collected amount to the event's total, and one marks the won level as complete for the event.
 * The victory award runs in two passes: the first on PlayerWonLevel, the second once
 * OnScoreFinalized has stored the result, on the last explosion or the opening of the post-game
 * dialog, whichever comes first. The second pass adds only the difference, so late gems count and
 * nothing is awarded twice.
 */
#include "store/promotions/level/CountingBehaviors.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/events/PlayerEvents.h"
#include "app/flow/IGameStateProvider.h"
#include "board/model/ModelBoard.h"
#include "board/view/ViewBoard.h"
#include "content/descriptors/Descriptor.h"
#include "content/descriptors/DescriptorSet.h"
#include "content/items/CounterDescription.h"
#include "content/items/StatDescription.h"
#include "profile/IMetagame.h"
#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"
#include "store/EventProgress.h"
#include "store/StoreEvents.h"

namespace Tessarine {

void IncrementCounterWhenDescriptorDestroyed::Describe(Engine::Fields<IncrementCounterWhenDescriptorDestroyed>& fields)
{
    fields.Add("descriptorToMatch", &IncrementCounterWhenDescriptorDestroyed::descriptorToMatch);
    fields.Add("counterToIncrement", &IncrementCounterWhenDescriptorDestroyed::counterToIncrement);
}

void IncrementCounterWhenDescriptorDestroyed::Activate(const std::string& /*eventName*/)
{
    App::GameState().OnGameplayConnect.Add(this, &IncrementCounterWhenDescriptorDestroyed::OnGameplayConnect);
    App::GameState().OnGameplayExit.Add(this, &IncrementCounterWhenDescriptorDestroyed::OnGameplayExit);
}

void IncrementCounterWhenDescriptorDestroyed::Deactivate()
{
    App::GameState().OnGameplayConnect.RemoveAll(this);
    App::GameState().OnGameplayExit.RemoveAll(this);
    // Drops a board subscription that is still held, or the board would go on calling this object.
    // Without a board it does nothing.
    OnGameplayExit();
}

void IncrementCounterWhenDescriptorDestroyed::OnGameplayConnect(View::ViewBoard& connected)
{
    viewboard = connected;
    viewboard->Model().OnDestroyPieceDescriptors.Add(this, &IncrementCounterWhenDescriptorDestroyed::OnPieceDestroyed);
}

void IncrementCounterWhenDescriptorDestroyed::OnGameplayExit()
{
    // The member is emptied first, so a second call, such as Deactivate after a normal exit, finds
    // nothing left to remove.
    if (const auto connected = std::exchange(viewboard, {})) {
        connected->Model().OnDestroyPieceDescriptors.RemoveAll(this);
    }
}

void IncrementCounterWhenDescriptorDestroyed::OnPieceDestroyed(Model::ModelCell* /*cell*/,
                                                               const DescriptorSet& descriptors,
                                                               Model::ModelPiece* /*piece*/, IBoardEvent* /*why*/)
{
    if (descriptorToMatch && descriptors.Contains(descriptorToMatch)) {
        Profile().GetCounters().Increment(counterToIncrement);
    }
}

void IncrementCounterOnVictory::Describe(Engine::Fields<IncrementCounterOnVictory>& fields)
{
    fields.Add("sourceStat", &IncrementCounterOnVictory::sourceStat);
    fields.Add("destinationCounter", &IncrementCounterOnVictory::destinationCounter);
    fields.Add("multiplyByStars", &IncrementCounterOnVictory::multiplyByStars);
}

void IncrementCounterOnVictory::Activate(const std::string& /*eventName*/)
{
    App::EventManager().RegisterListenerForEvent<Events::PlayerWonLevel>(this,
                                                                         &IncrementCounterOnVictory::OnPlayerWonLevel);
    App::GameState().OnScoreFinalized.Add(this, &IncrementCounterOnVictory::OnScoreFinalized);
    App::GameState().OnLastHurrahExplosionComplete.Add(this, &IncrementCounterOnVictory::Award);
    App::EventManager().RegisterListenerForEvent<Events::PostGameDialogOpening>(
        this, &IncrementCounterOnVictory::OnPostGameDialogOpening);
}

void IncrementCounterOnVictory::Deactivate()
{
    App::EventManager().UnregisterListenerForEvent<Events::PlayerWonLevel>(
        this, &IncrementCounterOnVictory::OnPlayerWonLevel);
    App::GameState().OnScoreFinalized.RemoveAll(this);
    App::GameState().OnLastHurrahExplosionComplete.RemoveAll(this);
    App::EventManager().UnregisterListenerForEvent<Events::PostGameDialogOpening>(
        this, &IncrementCounterOnVictory::OnPostGameDialogOpening);
}

void IncrementCounterOnVictory::OnPlayerWonLevel(const Events::PlayerWonLevel& win)
{
    stars = win.Stars;
    // Has to come before AwardCollected, which would otherwise subtract the previous win's award
    // from this one.
    awarded = 0;
    AwardCollected();
}

void IncrementCounterOnVictory::OnScoreFinalized(bool won, int /*score*/, int starsEarned)
{
    gameWon = won;
    stars = starsEarned;
    // Arms Award. Until then an explosion event or an opening dialog awards nothing.
    resultReady = true;
}

void IncrementCounterOnVictory::Award()
{
    // The first call clears the flag, also after a loss, so the second trigger cannot multiply the
    // source again.
    if (std::exchange(resultReady, false) && gameWon && sourceStat) {
        const int collected = AwardCollected();
        // Raises the source to the awarded amount. With 12 collected and 3 stars, awarded is 36
        // and 24 is added; without the multiplier the difference is 0.
        Profile().GetCounters().Increment(sourceStat->Counter(), awarded - collected);
    }
}

int IncrementCounterOnVictory::AwardCollected()
{
    const int collected = Profile().GetStats().Value(sourceStat);
    // Zero stars count as one, so that the collected amount is not multiplied away.
    const int due = multiplyByStars ? collected * std::max(1, stars) : collected;
    // With 3 stars, 10 collected at the win add 30. If 12 are collected by the second pass, due is
    // 36 and only 6 more are added. A changed star count is settled in the same way.
    Profile().GetCounters().Increment(destinationCounter, due - std::exchange(awarded, due));
    return collected;
}

void EventProgressTracker::Activate(const std::string& name)
{
    eventName = name;
    App::EventManager().RegisterListenerForEvent<Events::PlayerWonLevel>(this, &EventProgressTracker::OnPlayerWonLevel);
}

void EventProgressTracker::Deactivate()
{
    App::EventManager().UnregisterListenerForEvent<Events::PlayerWonLevel>(this,
                                                                           &EventProgressTracker::OnPlayerWonLevel);
}

void EventProgressTracker::OnPlayerWonLevel(const Events::PlayerWonLevel&)
{
    const Meta::IMetagame& metagame = Metagame();
    const int index = metagame.IndexFromDescription(App::GameState().Level(), false);
    // Both conditions are needed: a win outside the main campaign, or a level with a negative
    // index, is not recorded.
    if (metagame.AreWeOnTheMainCampaign() && index >= 0) {
        Profile().EventProgress().MarkComplete(eventName, index);
    }
}

} // namespace Tessarine
