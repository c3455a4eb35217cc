#pragma once

#include "engine/core/Event.h"

namespace Tessarine {

/// Beats once per second of game time, so not at all while the game is paused.
class IHeartbeatProvider {
public:
    Engine::Event<> OnHeartbeatPerSecond;
};

} // namespace Tessarine
