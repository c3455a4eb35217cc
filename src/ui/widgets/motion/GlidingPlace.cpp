/*
 * Fit hides a layout's move by recording it as the destination and restoring the last seen
 * position; OnLateUpdate then covers the distance over several frames.
 */
#include "ui/widgets/motion/GlidingPlace.h"

#include "engine/animation/Easing.h"
#include "engine/scene/Time.h"

namespace Tessarine {

void GlidingPlace::Describe(Engine::Fields<GlidingPlace>& fields)
{
    fields.Add("seconds", &GlidingPlace::seconds);
}

void GlidingPlace::OnEnable()
{
    LayoutFitter::OnEnable();
    // With nothing seen yet, the object takes its first place at once instead of gliding there.
    seen.reset();
    progress = 1;
}

void GlidingPlace::Fit(Engine::Axis axis)
{
    if (!seen) {
        return;
    }
    Engine::Vec2 place = Owner().AnchoredPosition();
    // Only a new destination restarts the glide. If it changes from 100 to 160 while the object is
    // at 120, the glide restarts from 120.
    if (place[axis] != destination[axis]) {
        destination[axis] = place[axis];
        start = *seen;
        progress = 0;
    }
    place[axis] = (*seen)[axis];
    Owner().SetAnchoredPosition(place);
}

void GlidingPlace::OnLateUpdate()
{
    Engine::Layout::Flush();
    if (!seen) {
        destination = Owner().AnchoredPosition();
    } else if (progress < 1) {
        progress = std::min(1.0f, progress + Engine::Time::UnscaledDelta() / seconds);
        const float way = Engine::Evaluate(Engine::Ease::OutQuad, progress);
        Owner().SetAnchoredPosition(start + (destination - start) * way);
    }
    seen = Owner().AnchoredPosition();
}

} // namespace Tessarine
