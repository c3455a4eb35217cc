/*
 * Shows the flames of a fired piece and works out the push for the pieces it hits.
 * SetPrimaryEffect stores the direction of flight that GetImpactForce builds on, so it has to come
 * first. The push adds up a part along the flight, a part to one side, a fixed base and a random
 * share.
 */
#include "board/animation/effects/FireCannonProjectileEffect.h"

#include "board/animation/Motion.h"
#include "engine/core/Log.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/reflect/Fields.h"
#include "engine/scene/SceneObject.h"
#include "engine/util/Random.h"

namespace Tessarine::View {

using Engine::Vec3;

void FireCannonProjectileEffect::Describe(Engine::Fields<FireCannonProjectileEffect>& fields)
{
    using Self = FireCannonProjectileEffect;
    fields.Add("HorizontalEffect_left", &Self::leftEffect);
    fields.Add("HorizontalEffect_right", &Self::rightEffect);
    fields.Add("VerticalEffect_up", &Self::upEffect);
    fields.Add("VerticalEffect_down", &Self::downEffect);
    fields.Add("TrailEffect", &Self::trailEffect);
    fields.Add("CollisionType", &Self::collisionType);
    fields.Add("CollisionForcePerpendicular", &Self::collisionForcePerpendicular);
    fields.Add("CollisionForce", &Self::collisionForce);
    fields.Add("randomForcePercent", &Self::randomForcePercent);
    fields.Add("BaseForceApplied", &Self::baseForceApplied);
    fields.Add("UseGravity", &Self::UseGravity);
    fields.Add("SpinRate", &Self::SpinRate);
}

void FireCannonProjectileEffect::SetPrimaryEffect(Vec3 direction)
{
    // Any x part makes the flight horizontal. For (-1, 0) leftEffect goes on and rightEffect off,
    // while the vertical pair stays as it was.
    const bool isHorizontal = direction.x != 0;
    const bool isBackward = isHorizontal ? direction.x < 0 : direction.y < 0;
    const ObjectHandle forward = isHorizontal ? rightEffect : upEffect;
    const ObjectHandle backward = isHorizontal ? leftEffect : downEffect;
    // Without both arts of the axis the call changes nothing, the stored direction included.
    if (!forward || !backward) {
        return;
    }
    projectileDirection = direction;
    Engine::Log::Warning("isLEFt = {}", direction.x < 0);
    Engine::Log::Warning("isUp = {}", direction.y < 0);
    forward->SetActive(!isBackward);
    backward->SetActive(isBackward);
}

void FireCannonProjectileEffect::HidePrimaryEffect()
{
    for (const ObjectHandle& art : {leftEffect, rightEffect, upEffect, downEffect}) {
        if (art) {
            art->SetActive(false);
        }
    }
}

void FireCannonProjectileEffect::StopTrailEffect()
{
    trailEffect->Stop();
}

Vec3 FireCannonProjectileEffect::GetImpactForce()
{
    // With direction (1, 0), collisionForce 5, collisionForcePerpendicular 2, type None and no
    // base, the push is (5, 2, 0) before the random share. randomForcePercent is a fraction of
    // collisionForce: 0.1 adds a vector of length 0.5 at the most.
    Vec3 force = Vec3(projectileDirection.x, projectileDirection.y, 0) * collisionForce + baseForceApplied;
    if (projectileDirection.y != 0) {
        force.x += SidewaysPush();
    }
    if (projectileDirection.x != 0) {
        force.y += SidewaysPush();
    }
    return force + RandomInsideUnitSphere() * randomForcePercent * collisionForce;
}

float FireCannonProjectileEffect::SidewaysPush()
{
    bool isNegative = false;
    if (collisionType == CollisionDirectionType::Random) {
        isNegative = Engine::Random::Value() < 0.5f;
    } else if (collisionType == CollisionDirectionType::Alternating) {
        // The old value comes back, so the first push is positive, the second negative, and so on.
        // Asking for a force uses up a turn, even if no piece gets it.
        isNegative = std::exchange(polarityToggle, !polarityToggle);
    }
    return isNegative ? -collisionForcePerpendicular : collisionForcePerpendicular;
}

} // namespace Tessarine::View
