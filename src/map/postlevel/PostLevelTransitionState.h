#pragma once

#include "engine/core/Event.h"
#include "engine/scene/Routine.h"
#include "profile/meta/PostLevelStateData.h"

#include <functional>
#include <memory>
#include <optional>

namespace Tessarine::Map {

/// One step of what happens when the map is entered. It is made for one run, and is done when its routine ends.
class PostLevelTransitionState : public Engine::Tracked, public std::enable_shared_from_this<PostLevelTransitionState> {
public:
    using StateData = Meta::PostLevelStateData;

    virtual ~PostLevelTransitionState() = default;

    /// There is state data only after a win.
    virtual bool canRunWithoutStateData() const { return false; }
    virtual bool BlocksAllMapInput() const { return true; }

    /// A state that has nothing to go by completes inside this call.
    void Go(const std::optional<StateData>& data);
    /// Stops and cleans up, without completing.
    virtual void Abort();

    Engine::Event<> stateComplete;

protected:
    virtual void Setup() {}
    virtual Engine::Routine RunStateCoroutine() = 0;
    virtual void Cleanup() {}

    /// A callback that lets WaitToContinue end. It is harmless once the state has gone.
    std::function<void()> Continuation();
    Engine::Routine WaitToContinue();

    std::optional<StateData> stateData;

private:
    /// Holds the state, which its controller drops on hearing that it is complete.
    static Engine::Routine WaitForStateCoroutine(std::shared_ptr<PostLevelTransitionState> state);

    Engine::RoutineHandle currentlyRunningCoroutine;
    Engine::RoutineHandle waitForStateCoroutine;
    bool canContinue = false;
};

} // namespace Tessarine::Map
