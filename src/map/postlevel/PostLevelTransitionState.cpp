/*
 * Takes one state from Go to stateComplete: Setup, a wait for the end of the frame,
 * RunStateCoroutine, Cleanup, and then the event. The waiting routine owns a shared_ptr to the
 * state, which therefore outlives its release by the controller. Abort stops both routines and
 * runs Cleanup, but raises no event.
 */
#include "map/postlevel/PostLevelTransitionState.h"

#include "app/util/CoroutineUtil.h"
#include "engine/core/WhileAlive.h"

namespace Tessarine::Map {

void PostLevelTransitionState::Go(const std::optional<StateData>& data)
{
    stateData = data;
    if (!stateData && !canRunWithoutStateData()) {
        stateComplete();
        return;
    }
    Setup();
    waitForStateCoroutine = CoroutineUtil::Instance().StartRoutine(WaitForStateCoroutine(shared_from_this()));
}

Engine::Routine PostLevelTransitionState::WaitForStateCoroutine(std::shared_ptr<PostLevelTransitionState> state)
{
    co_await Engine::EndOfFrame();
    // A routine of its own, so that a state that fails does not keep the map waiting.
    state->currentlyRunningCoroutine = CoroutineUtil::Instance().StartRoutine(state->RunStateCoroutine());
    co_await state->currentlyRunningCoroutine;
    state->Cleanup();
    state->stateComplete();
}

void PostLevelTransitionState::Abort()
{
    waitForStateCoroutine.Stop();
    currentlyRunningCoroutine.Stop();
    Cleanup();
}

std::function<void()> PostLevelTransitionState::Continuation()
{
    return Engine::WhileAlive(this, [](PostLevelTransitionState& state) { state.canContinue = true; });
}

Engine::Routine PostLevelTransitionState::WaitToContinue()
{
    // A callback that fires before the wait begins is remembered by the flag. Resetting it makes
    // the next wait need a callback of its own.
    co_await Engine::Until([&] { return std::exchange(canContinue, false); });
}

} // namespace Tessarine::Map
