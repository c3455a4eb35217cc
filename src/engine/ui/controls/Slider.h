#pragma once

#include "engine/ui/controls/Control.h"

namespace Engine {

/// Picks a number by dragging from left to right. Setting it from code announces the change just as a drag does.
class Slider : public Control, public IDragHandler {
public:
    Slider() : Control(1) {}

    static void Describe(Fields<Slider>& fields);

    float Value() const { return value; }
    void SetValue(float newValue);
    void SetValueQuietly(float newValue);
    void SetMaxValue(float newMax);

    /// From 0 at the least value to 1 at the greatest.
    float NormalizedValue() const { return InverseLerp(minValue, maxValue, value); }
    void SetNormalizedValue(float fraction) { SetValue(Lerp(minValue, maxValue, fraction)); }

    void OnPointerDown(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;

    Event<float> ValueChanged;
    Binding onValueChanged;

protected:
    void OnEnable() override { ShowValue(); }

private:
    float Allowed(float wish) const;
    void ShowValue();

    float minValue = 0;
    float maxValue = 1;
    float value = 0;
    bool wholeNumbers = false;
    /// Both are optional, and move by their anchors within their parents: the fill's right edge, and the whole handle.
    Handle<SceneObject> fill;
    Handle<SceneObject> handle;
};

} // namespace Engine
