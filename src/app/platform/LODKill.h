#pragma once

#include "engine/scene/SceneObject.h"

namespace Engine {
class Animator;
} // namespace Engine

namespace Tessarine {

/// On a low-end device, switches off what its lists name. It acts once, when it is created.
template <class Target>
class LODKiller : public Engine::Component {
public:
    static void Describe(Engine::Fields<LODKiller>& fields);

private:
    void OnCreate() override;

    std::vector<Engine::Handle<Target>> MediumCapsKillList;
    std::vector<Engine::Handle<Target>> LowCapsKillList;
};

/// Deactivates scene objects on a low-end device.
class LODKill : public LODKiller<Engine::SceneObject> {};

/// Disables animators on a low-end device.
class LODKillAnimation : public LODKiller<Engine::Animator> {};

} // namespace Tessarine
