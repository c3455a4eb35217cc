/*
 * Moves a firework by simple physics and swaps its trail for the explosion and sparkles when its
 * time runs out. OnFirstRun sets the starting state that OnUpdate then advances.
 */
#include "board/elements/hurrah/LastHurrahFirework.h"

#include "engine/reflect/Fields.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"

namespace Tessarine::View {

using namespace Engine;

namespace {
constexpr Vec3 LAUNCH_VELOCITY{0, 4, 0};
constexpr Vec3 GRAVITY{0, -1, 0};
} // namespace

void LastHurrahFirework::Describe(Fields<LastHurrahFirework>& fields)
{
    fields.Add("ExplosionFX", &LastHurrahFirework::explosionFX);
    fields.Add("SparkleFX", &LastHurrahFirework::sparkleFX);
    fields.Add("TrailFX", &LastHurrahFirework::trailFX);
    fields.Add("TimeToLive", &LastHurrahFirework::timeToLive);
}

void LastHurrahFirework::OnFirstRun()
{
    ShowBurst(false);
    velocity = LAUNCH_VELOCITY;
}

void LastHurrahFirework::OnUpdate()
{
    // With the default life of 1 second the upward speed falls only from 4 to about 3, so the
    // burst comes while the firework is still rising.
    velocity += GRAVITY * Time::Delta();
    Owner().SetPosition(Owner().Position() + velocity * Time::Delta());
    timeToLive -= Time::Delta();
    if (timeToLive < 0) {
        ShowBurst(true);
    }
}

void LastHurrahFirework::ShowBurst(bool hasBurst)
{
    explosionFX->SetActive(hasBurst);
    sparkleFX->SetActive(hasBurst);
    trailFX->SetActive(!hasBurst);
}

} // namespace Tessarine::View
