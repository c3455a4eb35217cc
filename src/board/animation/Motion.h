#pragma once

#include "board/view/ViewFwd.h"
#include "engine/core/Math.h"

namespace Tessarine::View {

/// Eases in and out over a progress from 0 to 1.
constexpr float SmoothStep(float progress)
{
    const float t = Engine::Clamp01(progress);
    return t * t * (3 - 2 * t);
}

/// How far step `step` of `steps` has come, eased in and out.
constexpr float SmoothStep(int step, int steps)
{
    return SmoothStep(static_cast<float>(step) / static_cast<float>(steps));
}

/// A span of no length is over at once.
constexpr float Progress(float elapsed, float duration)
{
    return duration > 0 ? Engine::Clamp01(elapsed / duration) : 1;
}

/// One object's eased way from one point of the world to another.
struct Slide {
    /// Does nothing once the object is gone.
    void Show(float progress) const;

    ObjectHandle object;
    Engine::Vec3 from{};
    Engine::Vec3 to{};
};

Engine::Vec3 RandomInsideUnitSphere();
/// A unit vector in the plane of the board.
Engine::Vec3 RandomDirectionInPlane();

} // namespace Tessarine::View
