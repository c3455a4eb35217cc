#pragma once

#include "board/view/ViewFwd.h"
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

namespace Engine {
class ParticleSystem;
} // namespace Engine

namespace Tessarine::View {

/// The flames around a piece that a cannon has fired, and the push that it gives to the pieces in its way.
class FireCannonProjectileEffect : public Engine::Component {
public:
    /// To which side of the line of flight the pieces go.
    enum class CollisionDirectionType { None, Random, Alternating };

    static void Describe(Engine::Fields<FireCannonProjectileEffect>& fields);

    /// Shows the art for a direction of flight, which has length 1.
    void SetPrimaryEffect(Engine::Vec3 direction);
    void HidePrimaryEffect();
    void StopTrailEffect();
    /// The velocity for the next piece that is hit.
    Engine::Vec3 GetImpactForce();

    /// Of the pieces that are hit, in degrees a second.
    float SpinRate = 0;
    bool UseGravity = false;

private:
    float SidewaysPush();

    ObjectHandle leftEffect;
    ObjectHandle rightEffect;
    ObjectHandle upEffect;
    ObjectHandle downEffect;
    Engine::Handle<Engine::ParticleSystem> trailEffect;
    CollisionDirectionType collisionType = CollisionDirectionType::None;
    float collisionForcePerpendicular = 0;
    float collisionForce = 0;
    float randomForcePercent = 0;
    Engine::Vec3 baseForceApplied{};
    Engine::Vec3 projectileDirection{};
    bool polarityToggle = false;
};

} // namespace Tessarine::View
