#pragma once

#include "map/postlevel/PostLevelTransitionState.h"

namespace Tessarine {

class GoalMapAnimationBehavior;

/// Lets the running event's tokens fly to their button.
class PostLevelPromotionVisualEffects final : public Map::PostLevelTransitionState {
protected:
    void Setup() override;
    Engine::Routine RunStateCoroutine() override;
    void Cleanup() override;

private:
    Engine::Handle<GoalMapAnimationBehavior> goalMapAnimationBehavior;
};

} // namespace Tessarine
