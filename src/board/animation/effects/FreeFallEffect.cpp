/*
 * Lets loose art fly as a physics body until it leaves the view or its Duration is over. Settings
 * made before the first run are only stored; AddBody applies them when it creates the body and the
 * collider.
 */
#include "board/animation/effects/FreeFallEffect.h"

#include "app/Constants.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"

namespace Tessarine::View {

void FreeFallEffect::SetGravity(bool falls)
{
    useGravity = falls;
    if (body) {
        body->gravityScale = falls ? 1 : 0;
    }
}

void FreeFallEffect::EnableCollider(bool collides)
{
    useCollider = collides;
    if (collider) {
        collider->SetEnabled(collides);
    }
}

void FreeFallEffect::OnFirstRun()
{
    if (!Owner().Find<Engine::Body>()) {
        AddBody();
    }
    // Art that is already on another layer, lifted above the darkness for instance, stays there.
    if (Owner().Layer() == Constants::Instance().DefaultLayer) {
        Owner().SetLayerRecursively(Constants::Instance().PhysicsLayer);
    }
    if (const auto picture = Owner().FindInChildren<Engine::SpriteRenderer>()) {
        picture->BecameInvisible().Add(this, [this] { Engine::Destroy(Owner()); });
    }
    Engine::Destroy(Owner(), Duration);
}

void FreeFallEffect::AddBody()
{
    body = Owner().Add<Engine::Body>();
    body->velocity = InitialVelocity;
    body->spin = InitialAngularVelocity;
    body->freeSpinAxes = {0, 0, 1};
    SetGravity(useGravity);

    const auto sphere = Owner().Add<Engine::SphereCollider>();
    sphere->radius = 1;
    collider = sphere;
    EnableCollider(useCollider);
}

void FreeFallEffect::OnUpdate()
{
    if (spinRate != 0) {
        // At 150 degrees a second a frame of 0.02 seconds adds 3 degrees. The total is kept
        // because the whole angle is written anew each time.
        rotation += spinRate * Engine::Time::Delta();
        Owner().SetLocalEuler({0, 0, rotation});
    }
}

} // namespace Tessarine::View
