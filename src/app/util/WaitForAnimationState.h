#pragma once

#include "engine/core/Handle.h"
#include "engine/scene/Routine.h"

#include <string>

namespace Engine {
class Animator;
} // namespace Engine

namespace Tessarine {

/// Calls back once a layer of an animator is in a state. An unknown layer name means the first layer; if the animator
/// is destroyed first, the wait ends without the call.
class WaitForAnimationState {
public:
    WaitForAnimationState(Engine::Handle<Engine::Animator> animator, std::string_view layerName, std::string stateName,
                          std::function<void()> action);

    /// Tests at its first step. The routine has its own copy of this object.
    Engine::Routine Wait() const { return Run(*this); }

protected:
    bool endsInsideState = true;

private:
    static Engine::Routine Run(WaitForAnimationState wait);

    Engine::Handle<Engine::Animator> Anim;
    int LayerIndex;
    std::string StateName;
    std::function<void()> CallWhenStateEntered;
};

/// Calls back once the layer is in any other state.
class WaitForNotAnimationState : public WaitForAnimationState {
public:
    WaitForNotAnimationState(Engine::Handle<Engine::Animator> animator, std::string_view layerName,
                             std::string stateName, std::function<void()> action)
        : WaitForAnimationState(animator, layerName, std::move(stateName), std::move(action))
    {
        endsInsideState = false;
    }
};

} // namespace Tessarine
