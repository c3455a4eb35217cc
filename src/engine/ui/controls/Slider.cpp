/*
 * Turns a horizontal finger position into a value within limits and shows it through anchors. A
 * press or drag becomes a fraction of the track, then a value that SetValue limits, stores, shows
 * and announces if it changed.
 */
#include "engine/ui/controls/Slider.h"

#include <cmath>

#include "engine/ui/ScreenSpace.h"

namespace Engine {

void Slider::Describe(Fields<Slider>& fields)
{
    fields.Base<Control>();
    fields.Add("minValue", &Slider::minValue);
    fields.Add("maxValue", &Slider::maxValue);
    fields.Add("value", &Slider::value);
    fields.Add("wholeNumbers", &Slider::wholeNumbers);
    fields.Add("fill", &Slider::fill);
    fields.Add("handle", &Slider::handle);
    fields.Add("onValueChanged", &Slider::onValueChanged);
}

float Slider::Allowed(float wish) const
{
    // Rounding comes before the limits, so a limit that is not whole can still be reached: with a
    // maximum of 2.5, a wish of 2.6 rounds to 3 and ends at 2.5.
    return std::max(minValue, std::min(wholeNumbers ? std::nearbyint(wish) : wish, maxValue));
}

void Slider::SetValue(float newValue)
{
    const float allowed = Allowed(newValue);
    if (allowed != value) {
        SetValueQuietly(allowed);
        Announce(onValueChanged, ValueChanged, allowed);
    }
}

void Slider::SetMaxValue(float newMax)
{
    maxValue = newMax;
    SetValue(value);
    // Needed even if the value stays: 5 of 10 becomes 5 of 20, and the fraction falls from 0.5 to
    // 0.25.
    ShowValue();
}

void Slider::SetValueQuietly(float newValue)
{
    value = Allowed(newValue);
    ShowValue();
}

void Slider::OnPointerDown(const PointerEvent& event)
{
    Control::OnPointerDown(event);
    // A press moves the value at once, without waiting for a drag.
    OnDrag(event);
}

void Slider::OnDrag(const PointerEvent& event)
{
    const SceneObject& track = handle ? *handle->Parent() : Owner();
    const std::optional<Vec2> point = ScreenToLocal(track, event.position);
    if (point && IsUsable()) {
        const Rect area = track.LocalRect();
        SetNormalizedValue(InverseLerp(area.min.x, area.Max().x, point->x));
    }
}

void Slider::ShowValue()
{
    const float fraction = NormalizedValue();
    if (fill) {
        fill->SetAnchors({0, fill->AnchorMin().y}, {fraction, fill->AnchorMax().y});
    }
    if (handle) {
        handle->SetAnchors({fraction, handle->AnchorMin().y}, {fraction, handle->AnchorMax().y});
    }
}

} // namespace Engine
