/*
 * Shows how many stars the player has towards the current constellation and gives the button its
 * locked, unfinished or complete look. The two totals are cached: CalculateConstellationStarCounts
 * takes them from the controller, and after that each StarTotalAnimateUpdate event adds one
 * without asking it. When the map or network data has loaded, the counts are taken afresh.
 * RefreshDisplay only draws the cached totals, so they must be calculated before it.
 */
#include "features/constellations/screens/ConstellationsStarCounterDisplay.h"

#include "app/events/EventManager.h"
#include "app/events/PlayerEvents.h"
#include "app/events/SceneEvents.h"
#include "engine/animation/Animator.h"
#include "engine/ui/Label.h"
#include "features/constellations/ConstellationsController.h"
#include "features/constellations/screens/StarRatio.h"
#include "profile/IMetagame.h"
#include "profile/LocalRecords.h"
#include "profile/ProfileEvents.h"
#include "ui/dialogs/LeavingPicture.h"

namespace Tessarine::Ui {

using Counter = ConstellationsStarCounterDisplay;

void Counter::Describe(Engine::Fields<Counter>& fields)
{
    fields.Add("textField", &Counter::textField);
    fields.Add("countObject", &Counter::countObject);
    fields.Add("lockedStateObject", &Counter::lockedStateObject);
    fields.Add("inProgressStateObject", &Counter::inProgressStateObject);
    fields.Add("completeStateObject", &Counter::completeStateObject);
    fields.Add("badge", &Counter::badge);
}

void Counter::OnFirstRun()
{
    IEventManager& events = App::EventManager();
    events.RegisterListenerForEvent<Events::StarTotalAnimateUpdate>(this,
                                                                    [this](auto&) { OnStarTotalAnimateUpdate(); });
    // An unlock can change the lock or the badge but not the stars, so a redraw without a recount
    // is enough.
    events.RegisterListenerForEvent<Events::InventoryUnlock>(this, [this](auto&) { RefreshDisplay(); });
    events.RegisterListenerForEvent<Events::MapLoadedComplete>(this, [this](auto&) { CountAllStars(); });
    events.RegisterListenerForEvent<Events::NetworkDataLoaded>(this, [this](auto&) { CountAllStars(); });
    CalculateConstellationStarCounts();
    RefreshDisplay();
}

void Counter::CalculateConstellationStarCounts()
{
    ConstellationsController& sky = LocalConstellations();
    const ConstellationState& current = sky.state().GetCurrentConstellationState();
    // Leaves out the stars that are still to pop on the map. With 5 pending, 3 of them to be
    // animated, and 4 already placed, it shows 6, and three animation events then raise it to 9.
    totalStarsCollected = sky.pendingStarCount() - sky.HighlightAddedStarCount + current.starCount();
    totalStarsRequired = current.starTotal();
}

void Counter::OnStarTotalAnimateUpdate()
{
    ++totalStarsCollected;
    RefreshDisplay();
    if (const auto animator = Owner().Find<Engine::Animator>()) {
        animator->Play("Count");
    }
}

/// Stars that were not won on a node of the map never pop there.
void Counter::CountAllStars()
{
    // Must come before the calculation, which subtracts this number; a leftover 3 would keep the
    // display 3 stars short.
    LocalConstellations().HighlightAddedStarCount = 0;
    CalculateConstellationStarCounts();
    RefreshDisplay();
}

void Counter::RefreshDisplay()
{
    ShowStarRatio(*textField, totalStarsCollected, totalStarsRequired);
    SetState(StateForCounts());
}

Counter::ButtonState Counter::StateForCounts() const
{
    // The lock goes before the counts, so that even a full count shows as locked.
    if (!Metagame().ShouldShowConstellationsUI()) {
        return ButtonState::Locked;
    }
    // Pending stars can carry the count past the total, so 14 of 12 is complete too.
    return totalStarsCollected < totalStarsRequired ? ButtonState::InProgress : ButtonState::Complete;
}

void Counter::SetState(ButtonState state)
{
    // Stars do not open the lock, so that their count would mislead.
    SetActiveInMotion(countObject, state != ButtonState::Locked);
    ShowOrHideInMotion(lockedStateObject, state == ButtonState::Locked);
    inProgressStateObject->SetActive(state == ButtonState::InProgress);
    completeStateObject->SetActive(state == ButtonState::Complete);
    // The badge follows the controller and not the cached totals, so it can show while stars are
    // still popping. Under the lock the controller is not asked at all.
    SetActiveInMotion(badge, state != ButtonState::Locked && LocalConstellations().CanCompleteSubConstellation());
}

} // namespace Tessarine::Ui
