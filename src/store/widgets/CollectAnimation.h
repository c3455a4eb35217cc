#pragma once

#include "engine/animation/Animator.h"

namespace Tessarine {

/// Plays the state "Collect" of an animator that is otherwise kept disabled.
inline Engine::Routine PlayCollectState(Engine::Handle<Engine::Animator> animator)
{
    animator->SetEnabled(true);
    animator->Play("Collect");
    co_await Engine::NextFrame();
    co_await Engine::RealSeconds(animator->CurrentState().length);
    animator->SetEnabled(false);
}

} // namespace Tessarine
