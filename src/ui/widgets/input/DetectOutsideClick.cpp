/*
 * Watches the current touch each frame and turns it into one event at the start of a press and one
 * at its end. The press field remembers the side between the two, so a held finger reports nothing
 * more.
 */
#include "ui/widgets/input/DetectOutsideClick.h"

#include "engine/input/Input.h"
#include "engine/ui/ScreenSpace.h"

namespace Tessarine {

void DetectOutsideClick::Describe(Engine::Fields<DetectOutsideClick>& fields)
{
    fields.Add("overrideRectTransformToCheck", &DetectOutsideClick::overrideRectTransformToCheck);
}

void DetectOutsideClick::OnUpdate()
{
    const std::optional<Engine::Touch>& touch = Engine::Input::Instance().CurrentTouch();
    const bool isHeld = touch && !touch->IsOver();
    if (isHeld && press == Press::None) {
        Begin(touch->position);
    } else if (!isHeld && press != Press::None) {
        End();
    }
}

void DetectOutsideClick::Begin(Engine::Vec2 point)
{
    // The side is settled here once; a finger that slides across the edge is still released on the
    // side where it began.
    const bool isInside =
        ContainsScreenPoint(overrideRectTransformToCheck ? *overrideRectTransformToCheck : Owner(), point);
    press = isInside ? Press::Inside : Press::Outside;
    (isInside ? OnClickInside : OnClickOutside)();
}

void DetectOutsideClick::End()
{
    const bool wasInside = std::exchange(press, Press::None) == Press::Inside;
    (wasInside ? OnClickDone : OnClickDoneOutside)();
}

} // namespace Tessarine
