#pragma once

#include "engine/core/Handle.h"

#include <functional>

namespace Tessarine::Map {

/// A callback that calls a method of the owner, or a function that takes it, unless the owner has gone by then.
template <class Owner, class Action>
std::function<void()> WhileAlive(Owner* owner, Action action)
{
    return [target = Engine::Handle<Owner>(owner), action] {
        if (target) {
            std::invoke(action, *target);
        }
    };
}

} // namespace Tessarine::Map
