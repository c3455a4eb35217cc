/*
 * Plays a lock's animations and lets callers wait for their end. Play returns a routine that lasts
 * as long as the state just started, and the chest's own animations share that wait.
 */
#include "features/charms/screens/chests/TreasureChestLock.h"

#include "engine/animation/Animator.h"
#include "engine/ui/Image.h"

namespace Tessarine {

Engine::Routine WaitForCurrentAnimation(Engine::Handle<Engine::Animator> animator)
{
    // A state is entered only in the animation phase, which comes after the routines.
    co_await Engine::NextFrame();
    co_await Engine::EndOfFrame();
    const Engine::Animator::StateInfo state = animator->CurrentState();
    // Part of the state has already run, so only the rest is waited for: 2 seconds at 0.25 leave
    // 1.5.
    co_await Engine::Seconds(state.length * (1 - state.normalizedTime));
}

void TreasureChestLock::Describe(Engine::Fields<TreasureChestLock>& fields)
{
    fields.Add("lockImage", &TreasureChestLock::lockImage);
    fields.Add("animator", &TreasureChestLock::animator);
}

void TreasureChestLock::SetLockSprite(Engine::Sprite* sprite)
{
    lockImage->SetSprite(Engine::Handle<Engine::Sprite>(sprite));
}

Engine::RoutineHandle TreasureChestLock::Play(LockAnimationStates state)
{
    // An inactive lock cannot run the routine, so the caller gets an empty handle.
    if (!IsActiveAndEnabled()) {
        return {};
    }
    animator->Play(TreasureChestInstance::NameOf(state));
    return StartRoutine(WaitForCurrentAnimation(animator));
}

} // namespace Tessarine
