#pragma once

#include "engine/core/Math.h"
#include "engine/scene/Component.h"
#include "engine/time/Clock.h"

namespace Tessarine::Persistence {

/// Asks the cloud what other devices have done when somebody comes back to a game that lay open. While nobody plays,
/// there is nothing to save, and so the cloud tells nothing.
class ReturnWatch final : public Engine::Component {
private:
    void OnUpdate() override;
    bool IsHandOnPointer();

    Engine::Vec2 lastPointerPosition{0.0f};
    /// By the wall clock, which goes on while the machine sleeps.
    Engine::DateTime lastSeen = Engine::Clock::UtcNow();
};

} // namespace Tessarine::Persistence
