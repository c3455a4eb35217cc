/*
 * Runs the token flight as one step of the post-level sequence: Setup prepares it,
 * RunStateCoroutine waits for it to end, and Cleanup destroys the tokens.
 */
#include "store/promotions/map/PostLevelPromotionVisualEffects.h"

#include "store/promotions/map/GoalMapAnimationBehavior.h"

namespace Tessarine {

void PostLevelPromotionVisualEffects::Setup()
{
    goalMapAnimationBehavior = GoalMapAnimationBehavior::Instance();
    if (goalMapAnimationBehavior && (goalMapAnimationBehavior->PlayOnLoss() || stateData->won)) {
        goalMapAnimationBehavior->Prepare();
    }
}

Engine::Routine PostLevelPromotionVisualEffects::RunStateCoroutine()
{
    // The flag carries the decision from Setup: after a loss without PlayOnLoss nothing was
    // prepared, and this step ends at once.
    if (goalMapAnimationBehavior && goalMapAnimationBehavior->IsPreppedAndReady()) {
        co_await goalMapAnimationBehavior->Run();
    }
}

void PostLevelPromotionVisualEffects::Cleanup()
{
    if (goalMapAnimationBehavior) {
        goalMapAnimationBehavior->Cleanup();
    }
}

} // namespace Tessarine
