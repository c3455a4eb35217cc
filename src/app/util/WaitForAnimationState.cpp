/*
 * Checks an animator's layer once a frame until it enters or leaves a state, then calls the
 * action.
 */
#include "app/util/WaitForAnimationState.h"

#include "engine/animation/Animator.h"

namespace Tessarine {

WaitForAnimationState::WaitForAnimationState(Engine::Handle<Engine::Animator> animator, std::string_view layerName,
                                             std::string stateName, std::function<void()> action)
    : Anim(animator), LayerIndex(std::max(0, animator->LayerIndex(layerName))), StateName(std::move(stateName)),
      CallWhenStateEntered(std::move(action))
{
}

Engine::Routine WaitForAnimationState::Run(WaitForAnimationState wait)
{
    // The flag decides which answer ends the loop, so one loop serves both classes. The handle is
    // tested again after each frame, because the animator may have been destroyed in between.
    while (wait.Anim && wait.Anim->IsInState(wait.StateName, wait.LayerIndex) != wait.endsInsideState) {
        co_await Engine::NextFrame();
    }
    if (wait.Anim && wait.CallWhenStateEntered) {
        wait.CallWhenStateEntered();
    }
}

} // namespace Tessarine
