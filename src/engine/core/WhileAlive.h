#pragma once

#include "engine/core/Handle.h"

#include <functional>

namespace Engine {

/// A callback that does nothing once the owner has gone. The action is a method of the owner, or a function that takes
/// it; the callback's own arguments follow.
template <class Owner, class Action>
auto WhileAlive(Owner* owner, Action action)
{
    return [target = Handle<Owner>(owner), action = std::move(action)](auto&&... arguments) -> void {
        if (target) {
            std::invoke(action, *target, std::forward<decltype(arguments)>(arguments)...);
        }
    };
}

} // namespace Engine
