#pragma once

#include "board/view/ViewFwd.h"
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

namespace Engine {
class Body;
class Collider;
} // namespace Engine

namespace Tessarine::View {

/// Throws a piece of art, and removes it when it has left the screen. Disabled before its first run, it holds the art
/// still until it is enabled.
class FreeFallEffect : public Engine::Component {
public:
    void SetGravity(bool falls);
    void EnableCollider(bool collides);
    /// Degrees a second about the view's axis. It overrides the angular velocity.
    void SetSpin(float degreesPerSecond) { spinRate = degreesPerSecond; }

    Engine::Vec3 InitialVelocity{};
    /// Radians a second.
    Engine::Vec3 InitialAngularVelocity{};
    float Duration = 3;

protected:
    void OnFirstRun() override;
    void OnUpdate() override;

private:
    void AddBody();

    bool useGravity = true;
    bool useCollider = true;
    float spinRate = 0;
    float rotation = 0;
    Engine::Handle<Engine::Body> body;
    Engine::Handle<Engine::Collider> collider;
};

} // namespace Tessarine::View
