#pragma once

#include "engine/core/Event.h"
#include "engine/core/Log.h"

namespace Tessarine {

/// An event that reaches every listener: one that fails must not stop lives and timers for the rest of the run.
class HeartbeatEvent : public Engine::Listeners<void> {
public:
    void operator()() const
    {
        ForEach([](const Callback& listener) { Engine::Log::Guard("heartbeat", listener); });
    }
};

/// Beats once per second of game time, so not at all while the game is paused.
class IHeartbeatProvider {
public:
    HeartbeatEvent OnHeartbeatPerSecond;
};

} // namespace Tessarine
