/*
 * Switches the constellations' panel on when their scene first runs and off when it is destroyed,
 * and moves the sky behind it. On each late update SkyParallax reads the position and scale of the
 * picture now showing and eases its own object towards a small share of them.
 */
#include "features/constellations/screens/ConstellationsScene.h"

#include "engine/scene/Time.h"
#include "features/constellations/screens/panel/ConstellationsHUD.h"
#include "features/constellations/screens/picture/ConstellationController.h"
#include "shell/hud/Hud.h"

namespace Tessarine {
namespace {

/// The sky lags behind, so that it does not jump when one picture takes the place of another.
constexpr float PARALLAX_LAG_SECONDS = 0.18f;

} // namespace

void ConstellationsSceneInitializer::OnFirstRun()
{
    Hud& hud = *Hud::Instance();
    const auto panel = hud.GetOrCreateConstellations();
    hud.EnableConstellations(true);
    panel->Show(false);
    hud.BlockUI(false);
}

void ConstellationsSceneInitializer::OnDestroy()
{
    // The Hud may be gone before this object is, so it is checked here, whereas OnFirstRun relies
    // on it.
    if (const auto hud = Hud::Instance()) {
        hud->EnableConstellations(false);
    }
}

void SkyParallax::Describe(Engine::Fields<SkyParallax>& fields)
{
    fields.Add("share", &SkyParallax::share);
}

void SkyParallax::OnLateUpdate()
{
    const auto panel = Hud::Instance()->GetConstellations();
    const auto picture = panel ? panel->GetShowingConstellationController() : nullptr;
    // With a share of 0.1, a picture moved by 200 and scaled to 2 gives a target of 20 and a scale
    // of 1.1. Without a picture the sky drifts back to 0 and 1.
    const Engine::Vec2 position = picture ? picture->Owner().AnchoredPosition() * share : Engine::Vec2(0);
    const float scale = picture ? std::lerp(1.0f, picture->Owner().LocalScale().x, share) : 1;
    // A frame of 0.018 seconds covers a tenth of the remaining way. The clamp keeps a frame longer
    // than the lag from overshooting the target.
    const float step = Engine::Clamp01(Engine::Time::Delta() / PARALLAX_LAG_SECONDS);
    Owner().SetAnchoredPosition(glm::mix(Owner().AnchoredPosition(), position, step));
    Owner().SetLocalScale(std::lerp(Owner().LocalScale().x, scale, step));
}

} // namespace Tessarine
