/*
 * Maps each kind of advancement to a new trigger object and keeps no state. The caller has to
 * check the result for null and then call `Initialize`, which gives the trigger its sequence and
 * parameters and starts it.
 */
#include "tutorial/triggers/FUEAdvancementTriggerFactory.h"

#include "tutorial/triggers/BoardTriggers.h"
#include "tutorial/triggers/FeatureTriggers.h"
#include "tutorial/triggers/ScreenTriggers.h"
#include "tutorial/triggers/SkipTriggers.h"

namespace Tessarine::FUEAdvancementTriggerFactory {

std::shared_ptr<BaseFUEAdvancementTrigger> CreateTrigger(AdvancementTrigger triggerType)
{
    // There is no default label, so a compiler that checks switches over enums can point out a
    // kind without a case. A new kind needs its case here, or it yields null.
    switch (triggerType) {
    case AdvancementTrigger::Tap:
        // Shared ownership is required, here and below. The base class calls `shared_from_this`
        // when it moves the sequence, which throws without it, and its delayed actions would lapse
        // unseen.
        return std::make_shared<TapTrigger>();
    case AdvancementTrigger::Match:
        return std::make_shared<MatchTrigger>();
    case AdvancementTrigger::WhitelistedButtonPress:
        // The names of kind and class do not always match, as here and for `TimeDelay`, so look up
        // the class in this switch.
        return std::make_shared<WhitelistedButtonTrigger>();
    case AdvancementTrigger::ConstellationsOpened:
        return std::make_shared<ConstellationsOpened>();
    case AdvancementTrigger::ConstellationsClosed:
        return std::make_shared<ConstellationsClosed>();
    case AdvancementTrigger::CloudPickedUp:
        // Takes no parameters, while the drop below needs the two coordinates of its target cell.
        return std::make_shared<CloudPickedUpTrigger>();
    case AdvancementTrigger::CloudDropped:
        return std::make_shared<CloudDroppedTrigger>();
    case AdvancementTrigger::SceneLoaded:
        return std::make_shared<SceneLoadedTrigger>();
    case AdvancementTrigger::MapNodeClicked:
        return std::make_shared<MapNodeClickedTrigger>();
    case AdvancementTrigger::BoostTapped:
        // Leaves the board's input blocked after the tap. The kind below opens it again, so a
        // sequence should let that one follow.
        return std::make_shared<BoostTappedTrigger>();
    case AdvancementTrigger::ActiveBoostUsed:
        return std::make_shared<ActiveBoostUsedTrigger>();
    case AdvancementTrigger::TimeDelay:
        return std::make_shared<ChronoTrigger>();
    case AdvancementTrigger::ResumeInsteadOfRestart:
        return std::make_shared<ResumeInsteadOfRestartTrigger>();
    case AdvancementTrigger::SkipToIndexWhenConnectedToFB:
        return std::make_shared<SkipToWhenConnectedToFBTrigger>();
    case AdvancementTrigger::SkipToEndOfSequence:
        return std::make_shared<SkipToEndTrigger>();
    case AdvancementTrigger::SkipToWhenEggIsWaiting:
        return std::make_shared<SkipToWhenEggIsWaiting>();
    case AdvancementTrigger::CraftingOpened:
        return std::make_shared<CraftingOpened>();
    case AdvancementTrigger::CraftingClosed:
        return std::make_shared<CraftingClosed>();
    case AdvancementTrigger::SetFreeHurryOffer:
        // Waits for no player: it sets its offer and advances on the next frame.
        return std::make_shared<SetFreeHurryOfferTrigger>();
    case AdvancementTrigger::SkipToIndexWhenAlreadyCrafting:
        // Asks whether the focused lab is busy; `SkipToIndexIfCraftComplete` asks whether it is
        // complete.
        return std::make_shared<SkipToIndexWhenAlreadyCraftingTrigger>();
    case AdvancementTrigger::SkipToIndexIfPowerInInventory:
        return std::make_shared<SkipToIndexIfPowerInInventory>();
    case AdvancementTrigger::SkipToIndexIfCraftComplete:
        return std::make_shared<SkipToIndexIfCraftComplete>();
    case AdvancementTrigger::FinishInsteadOfRestartTrigger:
        return std::make_shared<FinishInsteadOfRestartTrigger>();
    case AdvancementTrigger::SkipToIndexIfPowerUnlocked:
        return std::make_shared<SkipToIndexIfPowerUnlocked>();
    case AdvancementTrigger::SkipToIndexIfFeatureUnlocked:
        return std::make_shared<SkipToIndexIfFeatureUnlocked>();
    case AdvancementTrigger::SetLiveHubOpeningTab:
        return std::make_shared<SetLiveHubOpeningTabTrigger>();
    case AdvancementTrigger::SkipToIndexIfInLevel:
        return std::make_shared<SkipToIndexIfInLevel>();
    case AdvancementTrigger::FueAdvanceOnEvent:
        return std::make_shared<FueAdvanceOnEvent>();
    case AdvancementTrigger::CenterBoostWheelOnBoost:
        // Another kind that acts and advances on the next frame, whether or not there was a wheel
        // to turn.
        return std::make_shared<CenterBoostWheelOnBoost>();
    case AdvancementTrigger::SkipToIndexWhenTooYoung:
        return std::make_shared<SkipToIndexWhenTooYoung>();
    case AdvancementTrigger::ExternallyControlled:
        // Leaves the switch for the null below, since such an element is moved on by something
        // other than a trigger.
        break;
    }
    // Also reached by a number outside the enum, for instance one cast from data.
    return nullptr;
}

} // namespace Tessarine::FUEAdvancementTriggerFactory
