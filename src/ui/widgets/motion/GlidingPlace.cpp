#include "ui/widgets/motion/GlidingPlace.h"

#include "engine/animation/Easing.h"
#include "engine/scene/Time.h"
#include "engine/ui/layout/Layout.h"

namespace Tessarine {

void GlidingPlace::Describe(Engine::Fields<GlidingPlace>& fields)
{
    fields.Add("seconds", &GlidingPlace::seconds);
}

void GlidingPlace::OnLateUpdate()
{
    Engine::Layout::Flush();
    const Engine::Vec2 place = Owner().AnchoredPosition();
    if (place != seen) {
        start = seen.value_or(place);
        destination = place;
        progress = 0;
    }
    if (progress < 1) {
        progress = std::min(1.0f, progress + Engine::Time::UnscaledDelta() / seconds);
        const float way = Engine::Evaluate(Engine::Ease::OutQuad, progress);
        Owner().SetAnchoredPosition(start + (destination - start) * way);
    }
    seen = Owner().AnchoredPosition();
}

} // namespace Tessarine
