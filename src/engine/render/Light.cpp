/*
 * Makes an enabled light the current one in Graphics and computes the glow it adds to lit
 * renderers.
 */
#include "engine/render/Light.h"

#include "engine/render/Graphics.h"

namespace Engine {

void Light::Describe(Fields<Light>& fields)
{
    fields.Add("color", &Light::color);
    fields.Add("intensity", &Light::intensity);
}

Color Light::GlowOn(Vec3 forward) const
{
    // Alpha holds the strength: intensity 1 at 60 degrees gives 0.5, and 90 degrees or more gives
    // 0.
    return color.WithAlpha(Clamp01(intensity * glm::dot(Owner().Forward(), forward)));
}

void Light::OnEnable()
{
    Graphics::Instance().SetLight(*this);
}

} // namespace Engine
