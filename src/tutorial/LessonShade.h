#pragma once

#include "engine/ui/Graphic.h"

namespace Tessarine {

enum class InputBlockerType;

/// Dims an object, with all below it, or brings it to light again. Either takes a moment, so that nothing is seen of
/// what is asked for and taken back at once.
class Dimmer : public Engine::Component, public Engine::IDrawStyler {
public:
    static void Describe(Engine::Fields<Dimmer>& fields);

    void SetDim(bool dim) { isDim = dim; }
    void SetDimColor(Engine::Color color) { dimColor = color; }
    void BrightenFrom(Engine::Color color);
    /// What it leaves of the colours at this moment.
    Engine::Color Light() const { return Engine::Lerp(brightColor, dimColor, dimness); }

    void Restyle(Engine::DrawStyle& style) const override { style.tint = style.tint * Light(); }

private:
    void OnEnable() override { dimness = isDim ? 1.0f : 0.0f; }
    void OnLateUpdate() override;

    Engine::Color brightColor;
    Engine::Color dimColor;
    bool isDim = false;
    float dimness = 0;
};

/// The dark that a lesson lays over all but what it speaks of.
class LessonShade : public Engine::Component {
public:
    static void Describe(Engine::Fields<LessonShade>& fields);

    void Cover(InputBlockerType what);
    void DimHud(bool dim) const;
    /// What the shade leaves at this moment of the colours of what lies there.
    Engine::Color LightIn(Engine::Handle<Engine::SceneObject> place) const;

private:
    /// What dimming leaves of each colour of the Hud.
    float colorMultiplier = 0.5f;
    /// The sheets that cover the whole screen, and the top of the map. A dimmer lets them come and go.
    Engine::Handle<Engine::Graphic> screenSheet;
    Engine::Handle<Engine::Graphic> mapSheet;
};

} // namespace Tessarine
