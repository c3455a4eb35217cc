/*
 * Places a button on the map HUD and, if it has a counter display, ties that display to a stat.
 * When an animation is set, the display may start from the value before the last session and is
 * brought up to date by whichever comes first: the end of the flight, the completed map load, or
 * network data with no post-level state pending. The button is made once per HUD and destroyed
 * with the promotion.
 */
#include "store/promotions/map/PromotionButtonDisplayBehavior.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/events/PlayerEvents.h"
#include "app/events/SceneEvents.h"
#include "content/items/StatDescription.h"
#include "profile/IMetagame.h"
#include "profile/LocalRecords.h"
#include "store/promotions/EventDisplays.h"
#include "store/promotions/map/GoalMapAnimationBehavior.h"

namespace Tessarine {

void PromotionButtonDisplayBehavior::OptionalAnimationData::Describe(Engine::Fields<OptionalAnimationData>& fields)
{
    fields.Add("hasAnimation", &OptionalAnimationData::hasAnimation);
    fields.Add("goalMapAnimation", &OptionalAnimationData::goalMapAnimation);
    fields.Add("animationRelatedStat", &OptionalAnimationData::animationRelatedStat);
}

void PromotionButtonDisplayBehavior::Describe(Engine::Fields<PromotionButtonDisplayBehavior>& fields)
{
    fields.Add("buttonPrefab", &PromotionButtonDisplayBehavior::buttonPrefab);
    fields.Add("parentObjectTag", &PromotionButtonDisplayBehavior::parentObjectTag);
    fields.Add("optionalStatCounter", &PromotionButtonDisplayBehavior::optionalStatCounter);
    fields.Add("optionalAnimationData", &PromotionButtonDisplayBehavior::optionalAnimationData);
}

void PromotionButtonDisplayBehavior::Deactivate()
{
    // The base goes first, so no HUD event can create a new button after this one is destroyed.
    MapHudBehavior::Deactivate();
    Destroy(std::exchange(button, {}));
}

void PromotionButtonDisplayBehavior::OnMapHudActivated()
{
    // The HUD event can come again while the button still stands; a second copy must not be added.
    if (button) {
        return;
    }
    button = InstantiateUnderTag(buttonPrefab, parentObjectTag);
    const auto statCounterDisplay = button && optionalStatCounter ? button->Find<StatCounterDisplay>() : nullptr;
    if (!statCounterDisplay) {
        return;
    }
    statCounterDisplay->SetGameSessionStat(optionalAnimationData.animationRelatedStat);
    statCounterDisplay->SetStat(optionalStatCounter);
    // Both the switch and the animation must be set; otherwise the display is left with the two
    // stats given above.
    if (optionalAnimationData.hasAnimation && optionalAnimationData.goalMapAnimation) {
        FollowAnimation(*statCounterDisplay, *optionalAnimationData.goalMapAnimation);
    }
}

/// The display owns these subscriptions, so they go with its map or its promotion.
void PromotionButtonDisplayBehavior::FollowAnimation(StatCounterDisplay& statCounterDisplay,
                                                     GoalMapAnimationBehavior& animation) const
{
    const Meta::IMetagame& metagame = Metagame();
    const bool isReturning = metagame.HasPlayedAnyLevelSinceStartup() && metagame.ReturningFromLevel();
    // Mirrors the condition under which PostLevelPromotionVisualEffects prepares a flight. After a
    // loss without PlayOnLoss, no tokens will come, so the full total shows at once.
    if (isReturning && (metagame.justWon() || animation.PlayOnLoss())) {
        statCounterDisplay.UpdateTextToValueBeforeSession();
    } else {
        statCounterDisplay.UpdateTextToStatValue();
    }
    // Run raises this event even when no token was launched, so the old value does not stay on the
    // display.
    animation.AnimationFinished.Add(&statCounterDisplay, &StatCounterDisplay::UpdateTextToStatValue);
    // The map may pass over the flight, or be past it when the promotion arrives.
    App::EventManager().RegisterListenerForEvent<Events::MapLoadedComplete>(
        &statCounterDisplay, [display = &statCounterDisplay](auto&) { display->UpdateTextToStatValue(); });
    // Another device's tokens. Those of the last level may yet be to fly, and then bring these along.
    const auto followOtherDevices = [display = &statCounterDisplay](auto&) {
        // While post-level data is pending, a refresh would show the new total before its tokens
        // have landed.
        if (!Metagame().postLevelStateData()) {
            display->UpdateTextToStatValue();
        }
    };
    App::EventManager().RegisterListenerForEvent<Events::NetworkDataLoaded>(&statCounterDisplay, followOtherDevices);
}

} // namespace Tessarine
