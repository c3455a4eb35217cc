#pragma once

#include "engine/scene/SceneObject.h"

namespace Engine {

/// Lets its object fly and tumble under gravity. Bodies do not collide.
class Body : public Component {
public:
    static constexpr Vec3 GRAVITY{0, -9.81f, 0};

    static void Describe(Fields<Body>& fields);

    Vec3 velocity{};

    /// Radians a second about each axis of the world.
    Vec3 spin{};

    /// 1 on each axis along or about which it may move, 0 on each that is frozen.
    Vec3 freeAxes{1};
    Vec3 freeSpinAxes{1};

    float gravityScale = 1;

    /// The share of its velocity that it loses in a second.
    float drag = 0;

    /// A kinematic body is moved only by others.
    bool isKinematic = false;

protected:
    void OnUpdate() override;
};

} // namespace Engine
