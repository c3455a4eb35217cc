/*
 * Tracks whether a finger holds a control and turns that into a drawn press effect. The pointer
 * handlers feed SetTouch, which records the time and depth of each change between pressed and not
 * pressed. Nothing is updated per frame: Restyle asks Depth, which computes the motion from that
 * record.
 */
#include "engine/ui/controls/Control.h"

#include <cmath>

#include <glm/gtc/matrix_transform.hpp>

#include "engine/scene/Time.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/EnabledComponents.h"

namespace Engine {

namespace {

constexpr float SINK_SECONDS = 0.06f;
constexpr float SPRING_SECONDS = 0.4f;
constexpr float SPRING_SWINGS = 1.75f;
/// How much darker a control gets for each unit of scale that it loses.
constexpr float SHADE_PER_SHRINK = 1.2f;

} // namespace

void Control::Describe(Fields<Control>& fields)
{
    fields.Add("interactable", &Control::interactable);
    fields.Add("greyWhenOff", &Control::greyWhenOff);
    fields.Add("normalColor", &Control::normalColor);
    fields.Add("pressedScale", &Control::pressedScale);
}

bool Control::IsUsable() const
{
    // The walk starts at the owner itself, so a group on the same object counts too.
    for (Handle<SceneObject> object = Owner(); object; object = object->Parent()) {
        const CanvasGroup* group = FindEnabled<CanvasGroup>(*object);
        if (group && !group->IsInteractable()) {
            return false;
        }
    }
    return interactable && IsActiveAndEnabled();
}

void Control::OnPointerDown(const PointerEvent&)
{
    // A press that begins while the control is unusable is not held, so sliding off and back does
    // not sink it.
    SetTouch(IsUsable(), true);
}

void Control::OnPointerUp(const PointerEvent&)
{
    SetTouch(false, isUnderFinger);
}

void Control::OnPointerEnter(const PointerEvent&)
{
    SetTouch(isHeld, true);
}

void Control::OnPointerExit(const PointerEvent&)
{
    SetTouch(isHeld, false);
}

void Control::OnDisable()
{
    isHeld = false;
    depthAtChange = 0;
}

void Control::SetTouch(bool held, bool underFinger)
{
    // This must precede the assignments below, because IsPressed and Depth still have to describe
    // the old state.
    if (IsPressed() != (held && underFinger)) {
        // Even the briefest tap springs back from the bottom.
        depthAtChange = IsPressed() ? 1 : Depth();
        changeTime = Time::UnscaledNow();
    }
    isHeld = held;
    isUnderFinger = underFinger;
}

float Control::Depth() const
{
    const auto elapsed = static_cast<float>(Time::UnscaledNow() - changeTime);
    if (IsPressed()) {
        return Lerp(depthAtChange, 1.0f, elapsed / SINK_SECONDS);
    }
    const float progress = Clamp01(elapsed / SPRING_SECONDS);
    // The swing fades to 0 at the end of the spring. About 0.114 s after release from depth 1,
    // progress is 2/7, the cosine is -1 and the depth is about -0.51, so the control is briefly
    // drawn larger than at rest.
    return depthAtChange * (1 - progress) * (1 - progress) * std::cos(progress * SPRING_SWINGS * 2 * PI);
}

void Control::Restyle(DrawStyle& style) const
{
    style.tint = style.tint * normalColor;
    style.grey = style.grey || (greyWhenOff && !interactable);

    const float shrink = (1 - pressedScale) * Depth();
    if (shrink != 0) {
        const float shade = 1 - std::max(shrink, 0.0f) * SHADE_PER_SHRINK;
        const Vec3 middle = Owner().PointToWorld(Vec3(Owner().LocalRect().Center(), 0));
        // Moving to the middle, scaling and moving back keeps the rectangle's centre in place.
        const Mat4 atMiddle = glm::translate(style.warp.value_or(Mat4(1)), middle);
        style.warp = glm::translate(glm::scale(atMiddle, Vec3(1 - shrink)), -middle);
        style.tint = style.tint * Color{shade, shade, shade, 1};
    }
}

} // namespace Engine
