#include "engine/physics/Body.h"

#include "engine/scene/Time.h"

namespace Engine {

void Body::Describe(Fields<Body>& fields)
{
    fields.Add("velocity", &Body::velocity);
    fields.Add("spin", &Body::spin);
    fields.Add("freeAxes", &Body::freeAxes);
    fields.Add("freeSpinAxes", &Body::freeSpinAxes);
    fields.Add("gravityScale", &Body::gravityScale);
    fields.Add("drag", &Body::drag);
    fields.Add("isKinematic", &Body::isKinematic);
}

// Every frame instead of every fixed step: nothing depends on where a body is, and it looks smoother.
void Body::OnUpdate()
{
    if (isKinematic) {
        return;
    }
    const float seconds = Time::Delta();
    velocity = (velocity + GRAVITY * gravityScale * seconds) * freeAxes / (1 + drag * seconds);
    Owner().SetPosition(Owner().Position() + velocity * seconds);

    const Vec3 turn = spin * freeSpinAxes * seconds;
    Owner().SetRotation(AngleAxis(glm::degrees(glm::length(turn)), turn) * Owner().Rotation());
}

} // namespace Engine
