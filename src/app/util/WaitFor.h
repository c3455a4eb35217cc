#pragma once

#include "engine/scene/Routine.h"

namespace Tessarine {

/// Waits to `co_await`. Unlike the engine's own, they pass without losing a frame when there is nothing to wait for.
class WaitFor {
public:
    static Engine::Routine RealSeconds(float time);
    static Engine::Routine Frames(int frames);
};

namespace Utils {

/// A wait in real time that starts to run when it is made, not when it is awaited.
class WaitForRealtimeSeconds : public Engine::Until {
public:
    explicit WaitForRealtimeSeconds(float time);

    bool keepWaiting() const { return !await_ready(); }
};

} // namespace Utils

} // namespace Tessarine
