/*
 * Keeps an on/off state and shows it through up to two objects and a knob. A change passes through
 * SetOnQuietly to ShowState, which snaps everything into place; a click then puts the knob back
 * and slides it over.
 */
#include "engine/ui/controls/Toggle.h"

#include "engine/scene/Time.h"

namespace Engine {

namespace {

constexpr float SLIDE_SECONDS = 0.1f;

} // namespace

void Toggle::Describe(Fields<Toggle>& fields)
{
    fields.Base<Control>();
    fields.Add("isOn", &Toggle::isOn);
    fields.Add("shownWhenOn", &Toggle::shownWhenOn);
    fields.Add("shownWhenOff", &Toggle::shownWhenOff);
    fields.Add("knob", &Toggle::knob);
    fields.Add("onValueChanged", &Toggle::onValueChanged);
}

void Toggle::SetOn(bool on)
{
    if (on != isOn) {
        SetOnQuietly(on);
        Announce(onValueChanged, ValueChanged, on);
    }
}

void Toggle::SetOnQuietly(bool on)
{
    isOn = on;
    ShowState();
}

void Toggle::OnPointerClick(const PointerEvent&)
{
    if (!IsUsable()) {
        return;
    }
    // Read before SetOn, whose ShowState already snaps the knob to its new side.
    const float knobSide = knob ? knob->AnchorMin().x : 0;
    SetOn(!isOn);
    // Listeners have run by now and may have disabled the toggle.
    if (knob && IsActiveAndEnabled()) {
        PlaceKnob(knobSide);
        StartRoutine(SlideKnob());
    }
}

void Toggle::OnEnable()
{
    ShowState();
}

void Toggle::ShowState()
{
    if (shownWhenOn) {
        shownWhenOn->SetActive(isOn);
    }
    if (shownWhenOff) {
        shownWhenOff->SetActive(!isOn);
    }
    if (knob) {
        StopAllRoutines();
        PlaceKnob(isOn ? 1 : 0);
    }
}

void Toggle::PlaceKnob(float side)
{
    knob->SetAnchors({side, knob->AnchorMin().y}, {side, knob->AnchorMax().y});
}

Routine Toggle::SlideKnob()
{
    const float side = isOn ? 1 : 0;
    while (knob->AnchorMin().x != side) {
        // A frame of 0.02 s moves the knob by 0.02 / 0.1 = 0.2 of the way.
        PlaceKnob(MoveTowards(knob->AnchorMin().x, side, Time::UnscaledDelta() / SLIDE_SECONDS));
        co_await NextFrame();
    }
}

} // namespace Engine
