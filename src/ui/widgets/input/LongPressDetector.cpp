/*
 * Follows the current touch each frame through three states: idle, timing and fired. Timing starts
 * when a touch begins or comes to rest inside the rectangle, and the event is raised once it has
 * rested for longer than the threshold.
 */
#include "ui/widgets/input/LongPressDetector.h"

#include "engine/input/Input.h"
#include "engine/scene/Time.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/ScreenSpace.h"

namespace Tessarine::Ui {

void LongPressDetector::Describe(Engine::Fields<LongPressDetector>& fields)
{
    fields.Add("touchTimeThreshold", &LongPressDetector::touchTimeThreshold);
}

void LongPressDetector::OnUpdate()
{
    const std::optional<Engine::Touch>& touch = Engine::Input::Instance().CurrentTouch();
    if (!touch) {
        return;
    }
    // An object without a canvas counts as not touched.
    const bool isInside = Engine::Canvas::Of(Owner()) && Engine::ContainsScreenPoint(Owner(), touch->position);
    if (isInside && touch->phase == Engine::TouchPhase::Began) {
        StartTiming();
    } else if (isInside && touch->phase == Engine::TouchPhase::Stationary) {
        Rest();
    } else {
        state = State::Idle;
    }
}

void LongPressDetector::StartTiming()
{
    state = State::Timing;
    touchTime = Engine::Time::Now();
}

void LongPressDetector::Rest()
{
    if (state == State::Idle) {
        StartTiming();
    } else if (state == State::Timing && Engine::Time::Now() - touchTime > touchTimeThreshold) {
        // Fired lasts while the finger stays still, so one rest raises one event. With a threshold
        // of 0.5 and a start at 10.0, that is the first frame after 10.5.
        state = State::Fired;
        OnLongPress(Owner());
    }
}

} // namespace Tessarine::Ui
