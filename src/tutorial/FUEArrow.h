#pragma once

#include "engine/core/Math.h"
#include "engine/scene/Component.h"

#include <string>

namespace Tessarine {

/// The arrow or hand that a bubble holds over its target, wherever that goes.
class FUEArrow : public Engine::Component {
public:
    /// The target may be on the Hud or in the world. The offset is in the Hud's units.
    void SetTarget(Engine::Handle<Engine::SceneObject> newTarget, Engine::Vec3 newOffset, Engine::Vec3 rotation);

private:
    void OnLateUpdate() override { FollowTarget(); }
    void FollowTarget();

    Engine::Handle<Engine::SceneObject> target;
    Engine::Vec3 offset{};
};

/// Puts an indicator on the object of a given name, in place of any earlier one.
class FUEArrowPointer : public Engine::Component {
public:
    static void Describe(Engine::Fields<FUEArrowPointer>& fields);

private:
    void OnFirstRun() override;
    void OnDestroy() override;

    Engine::Handle<Engine::SceneObject> TheIndicator;
    std::string ThingToPointAt;

    Engine::Handle<Engine::SceneObject> tempIndicator;
};

} // namespace Tessarine
