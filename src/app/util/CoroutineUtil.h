#pragma once

#include "engine/scene/Component.h"

namespace Tessarine {

/// Runs delayed actions and routines for code that is no component itself, or that may be destroyed first.
/// They outlive scene changes, so an action holds handles, not pointers, to what may go.
class CoroutineUtil : public Engine::Component {
public:
    using CoroutineDelegate = std::function<Engine::Routine()>;

    static CoroutineUtil& Instance();
    /// Ends everything that runs here; the next Instance is a new one.
    static void Reset();

    /// The delay is in game time.
    void DelayAction(std::function<void()> onFinish, float delay);
    void DelayActionOneFrame(std::function<void()> onFinish);
    void DelayActionEndOfFrame(std::function<void()> onFinish);
    Engine::RoutineHandle StartCoroutineByProxy(CoroutineDelegate makeRoutine);
};

/// Delays on a component of the caller's choice.
class OrreryBehaviourExtension {
public:
    /// The action never runs if the component's object is destroyed or deactivated first.
    static Engine::RoutineHandle DelayAction(Engine::Component& host, float delay, std::function<void()> action);
};

} // namespace Tessarine
