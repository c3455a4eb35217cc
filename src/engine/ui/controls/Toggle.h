#pragma once

#include "engine/ui/controls/Control.h"

namespace Engine {

/// A check box or a switch. Setting it from code announces the change just as a tap does.
class Toggle : public Control, public IClickHandler {
public:
    Toggle() : Control(0.95f) {}

    static void Describe(Fields<Toggle>& fields);

    bool IsOn() const { return isOn; }
    void SetOn(bool on);
    void SetOnQuietly(bool on);

    void OnPointerClick(const PointerEvent& event) override;

    Event<bool> ValueChanged;
    Binding onValueChanged;

protected:
    void OnEnable() override;

private:
    void ShowState();
    void PlaceKnob(float side);
    Routine SlideKnob();

    bool isOn = false;
    /// Each of these three is optional. The knob is anchored to its parent's left edge when off, its right when on.
    Handle<SceneObject> shownWhenOn;
    Handle<SceneObject> shownWhenOff;
    Handle<SceneObject> knob;
};

} // namespace Engine
