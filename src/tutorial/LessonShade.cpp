/*
 * Darkens the screen, the map or the Hud, and works out how much light is left in a place. Cover
 * chooses which dimmers are on; each Dimmer then moves its dimness a step per frame, and Restyle
 * multiplies the tint by the resulting Light. LightIn uses the same values, so an object taken out
 * of the dark can start from the colour it had there.
 */
#include "tutorial/LessonShade.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"
#include "shell/hud/Hud.h"
#include "tutorial/DialogElement.h"

namespace Tessarine {

namespace {

constexpr float DIMMING_SECONDS = 0.25f;

} // namespace

void Dimmer::Describe(Engine::Fields<Dimmer>& fields)
{
    fields.Add("brightColor", &Dimmer::brightColor);
    fields.Add("dimColor", &Dimmer::dimColor);
}

void Dimmer::BrightenFrom(Engine::Color color)
{
    dimColor = color;
    // Starts fully at the given colour. As isDim is left alone, an object that is not to be dim
    // then moves back to brightColor.
    dimness = 1;
}

void Dimmer::OnLateUpdate()
{
    // Unscaled, so that it goes on while game time stands still. A frame of 0.05 seconds gives a
    // step of 0.2, so the whole way takes five of them.
    const float step = Engine::Time::UnscaledDelta() / DIMMING_SECONDS;
    dimness = Engine::MoveTowards(dimness, isDim ? 1.0f : 0.0f, step);
}

void LessonShade::Describe(Engine::Fields<LessonShade>& fields)
{
    fields.Add("colorMultiplier", &LessonShade::colorMultiplier);
    fields.Add("screenSheet", &LessonShade::screenSheet);
    fields.Add("mapSheet", &LessonShade::mapSheet);
}

void LessonShade::Cover(InputBlockerType what)
{
    // Every dimmer is set on each call, so a change of type also takes the former shade away. A
    // type not named here brightens them all.
    screenSheet->Owner().Find<Dimmer>()->SetDim(what == InputBlockerType::Dark);
    mapSheet->Owner().Find<Dimmer>()->SetDim(what == InputBlockerType::DarkExceptMap);
    DimHud(what == InputBlockerType::DarkExceptBoard || what == InputBlockerType::DarkExceptMap);
}

void LessonShade::DimHud(bool dim) const
{
    const Hud& hud = *Hud::Instance();
    for (const auto& anchor : {hud.ScalingAnchor, hud.LimitedScalingAnchor, hud.BoostWheelParent, hud.CraftingParent}) {
        const auto dimmer = anchor->FindOrAdd<Dimmer>();
        dimmer->SetDimColor({colorMultiplier, colorMultiplier, colorMultiplier, 1});
        dimmer->SetDim(dim);
    }
}

Engine::Color LessonShade::LightIn(Engine::Handle<Engine::SceneObject> place) const
{
    // With a sheet alpha of 0.8 and a dimmer alpha of 0.5 the opacity is 0.4, and a black sheet
    // leaves 0.6 of white.
    const float opacity = screenSheet->Alpha() * screenSheet->Owner().Find<Dimmer>()->Light().a;
    Engine::Color light = Engine::Lerp(Engine::Color::White(), screenSheet->GetColor().WithAlpha(1), opacity);
    for (; place; place = place->Parent()) {
        if (const auto dimmer = place->Find<Dimmer>()) {
            light = light * dimmer->Light();
        }
    }
    return light;
}

} // namespace Tessarine
