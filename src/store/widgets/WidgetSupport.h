#pragma once

#include "engine/animation/Animator.h"
#include "engine/scene/Routine.h"

#include <vector>

// What the lives widget and the currency widget have in common.

namespace Tessarine {

/// The widgets of one kind that have run and still live, oldest first.
template <class Widget>
std::vector<Engine::Handle<Widget>>& LiveWidgets()
{
    static std::vector<Engine::Handle<Widget>> widgets;
    std::erase(widgets, nullptr);
    return widgets;
}

template <class Widget>
Engine::Handle<Widget> NewestWidget()
{
    const auto& widgets = LiveWidgets<Widget>();
    return widgets.empty() ? nullptr : widgets.back();
}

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
