/*
 * Places sliding objects along their eased way and draws random points and directions.
 */
#include "board/animation/Motion.h"

#include "engine/scene/SceneObject.h"
#include "engine/util/Random.h"

#include <cmath>

namespace Tessarine::View {

using Engine::Random;
using Engine::Vec3;

void Slide::Show(float progress) const
{
    if (object) {
        // The end point is set exactly, so that rounding in the interpolation can't leave the
        // object just short of it.
        object->SetPosition(progress >= 1 ? to : Engine::Lerp(from, to, SmoothStep(progress)));
    }
}

Vec3 RandomInsideUnitSphere()
{
    // Draws from the enclosing cube until a point falls within the sphere, which keeps the points
    // evenly spread. About 52 in 100 draws pass, so two tries are usual.
    while (true) {
        const Vec3 point{Random::Range(-1.0f, 1.0f), Random::Range(-1.0f, 1.0f), Random::Range(-1.0f, 1.0f)};
        if (glm::dot(point, point) <= 1) {
            return point;
        }
    }
}

Vec3 RandomDirectionInPlane()
{
    // One angle over the full circle makes all directions equally likely, and the length is 1
    // without normalising.
    const float angle = Random::Range(0.0f, 2 * Engine::PI);
    return {std::cos(angle), std::sin(angle), 0};
}

} // namespace Tessarine::View
