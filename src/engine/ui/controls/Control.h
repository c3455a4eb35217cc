#pragma once

#include "engine/core/Event.h"
#include "engine/scene/Binding.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/events/PointerEvent.h"

namespace Engine {

/// What the player can press. It sinks under the finger and springs back, in real time and only as it is drawn: the
/// object's own scale stays free for tweens and animators.
///
/// A control that is not interactable looks grey and swallows taps; a disabled one leaves them to its ancestors.
class Control : public Component, public IPressHandler, public IHoverHandler, public IDrawStyler {
public:
    static void Describe(Fields<Control>& fields);

    /// The control's own switch.
    bool IsInteractable() const { return interactable; }
    void SetInteractable(bool isInteractable) { interactable = isInteractable; }

    /// Active, enabled and interactable, and under no canvas group that says otherwise.
    bool IsUsable() const;
    bool IsPressed() const { return isHeld && isUnderFinger; }

    /// Tints the control and all below it.
    void SetNormalColor(Color color) { normalColor = color; }

    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;
    void OnPointerEnter(const PointerEvent& event) override;
    void OnPointerExit(const PointerEvent& event) override;
    void Restyle(DrawStyle& style) const override;

protected:
    explicit Control(float pressedScale) : pressedScale(pressedScale) {}

    void OnDisable() override;

    /// Calls what data has bound, then what code has. Either may destroy the control.
    template <class Value>
    void Announce(const Binding& binding, const Event<Value>& event, const std::remove_cvref_t<Value>& value)
    {
        if (binding) {
            binding.Call(Owner(), value);
        }
        event(value);
    }

private:
    /// 1 when fully down, 0 at rest, below 0 while it springs back.
    float Depth() const;
    void SetTouch(bool held, bool underFinger);

    bool interactable = true;
    bool greyWhenOff = true;
    Color normalColor;
    /// 1 for a control that does not move when pressed.
    float pressedScale;

    bool isHeld = false;
    bool isUnderFinger = false;
    float depthAtChange = 0;
    double changeTime = 0;
};

} // namespace Engine
