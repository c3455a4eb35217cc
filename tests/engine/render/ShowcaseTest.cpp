/*
 * Renders one scene with texts, sprites, lines and particle systems, saves it as a screenshot, and
 * proves that every exhibit leaves a mark on the picture. It does so by switching the exhibits off
 * one after the other and comparing the captures before and after.
 */
#include "engine/render/Graphics.h"
#include "support/engine/EngineTest.h"
#include "support/engine/Screenshot.h"

namespace Engine {
namespace {

using ShowcaseTest = Testing::EngineTest;

// Two cameras share the work: the perspective one draws the Default layer, and Front, with the
// greater depth, draws the UI texts over it. Near stands 7 units from the first camera where its
// neighbours stand 14, so it looks twice as large. A new exhibit must be in view of one of the
// cameras and not hidden by others, or the test fails.
constexpr const char* EXHIBITS = R"({"children": {
    "Camera": {"position": [0, 0, -14], "Camera": {"background": "#173c47", "layers": ["Default"]}},
    "Front": {"position": [0, 0, -10], "Camera": {"orthographic": true, "orthographicSize": 9.6, "depth": 1, "layers": ["UI"]}},
    "Title": {"layer": "UI", "position": [0, 8.5], "TextRenderer": {"text": "Tessarine Vales", "style": {
        "size": 110, "color": "#fff6d8", "bottomColor": "#ffb02e", "outlineWidth": 8, "outlineColor": "#4a2a63", "shadowOffset": [0, -8]}}},
    "Prose": {"layer": "UI", "position": [0, 6.8], "TextRenderer": {
        "text": "Match <color=#ffb02e>three</color> gems 🍎🦉 to <i>clear</i> them, <size=150%>four</size> for a <u>flame</u>, and five for a star.",
        "style": {"rich": true, "size": 44, "outlineWidth": 3}, "bounds": {"width": 900}}},
    "Small": {"layer": "UI", "position": [0, 5.6], "TextRenderer": {
        "text": "The smallest print in the game: 0123456789", "style": {"font": "Quicksand Medium", "size": 26}}},
    "Plain": {"position": [-3.3, 3.4], "SpriteRenderer": {"sprite": "AppIcon"}},
    "Grey": {"position": [-1.7, 3.4], "SpriteRenderer": {"sprite": "AppIcon", "material": {"grey": true}}},
    "Turned": {"position": [0, 3.4], "rotation": [0, 50, 15], "SpriteRenderer": {"sprite": "AppIcon"}},
    "Near": {"position": [1.4, 1.7, -7], "SpriteRenderer": {"sprite": "AppIcon"}},
    "Bolt": {"position": [0, 1], "LineRenderer": {"width": 36, "color": "#9be7ff", "additive": true, "material": {"sprite": "FxBeam"},
        "points": [[-4, 0], [-3, 0.4], [-2.2, -0.3], [-1, 0.3], [0, 0]]}},
    "Line": {"position": [0, 1], "LineRenderer": {"width": 6, "points": [[0.5, 0], [1.5, 0.4], [2.5, -0.3], [4, 0.3]]}},
    "Rays": {"position": [-2.3, -1.6], "scale": 4, "SpriteRenderer": {"sprite": "FxRays", "color": "#ffb02e", "additive": true}},
    "Shards": {"position": [-2.3, -1.6], "ParticleSystem": {"sprites": ["FxShard", "FxSplinter"], "color": "#ff4d5e", "burst": 14,
        "speed": [2, 6], "size": [0.2, 0.45], "gravity": 9, "rotation": [0, 360], "spin": [-400, 400], "sortingOrder": 1}},
    "Sparks": {"position": [2.3, -1.6], "ParticleSystem": {"sprites": ["FxStreak"], "additive": true, "burst": 40, "speed": [3, 9], "drag": 3,
        "size": 0.25, "stretch": 0.15, "lifetime": [0.5, 0.9], "colorOverLife": ["#ffffff", "#ffd25e", "#ff6a2e"]}},
    "Wave": {"position": [2.3, -1.6], "ParticleSystem": {"sprites": ["FxShockwave"], "additive": true, "burst": 1, "size": 4,
        "lifetime": 0.45, "sizeOverLife": "OutQuad", "color": "#ffd25e"}},
    "Confetti": {"position": [-2.3, -5.8], "ParticleSystem": {"sprites": ["FxConfetti"], "loop": true, "prewarm": true, "rate": 40,
        "shape": "Box", "area": [3.5, 3], "size": 0.2, "gravity": 1, "sway": 0.1, "tumble": [1, 2], "rotation": [0, 360],
        "colors": ["#ff4d5e", "#ffb02e", "#5ee08a", "#5eb8ff"]}},
    "Twinkle": {"position": [2.3, -5.8], "ParticleSystem": {"sprites": ["FxSpark"], "loop": true, "prewarm": true, "rate": 25,
        "shape": "Ring", "area": [3, 3], "size": [0.4, 0.9], "sizeOverLife": [[0, 0], [0.4, 1], [1, 0]], "additive": true}}
}})";

TEST_F(ShowcaseTest, EveryExhibitAddsToThePicture)
{
    const auto exhibits = Build(EXHIBITS);
    // The moment matters: the shockwave lives 0.45 seconds and the shortest sparks 0.5, so both
    // are still in flight. The looping systems are prewarmed and need no time to fill.
    StepSeconds(0.25);

    Testing::Screenshot("engine");

    Bitmap before = Graphics::Instance().Capture();
    // No step runs from here on, so the particles stand still and two captures differ only by the
    // exhibit switched off.
    for (const auto& exhibit : exhibits->Children()) {
        // The cameras are children too, and without them whole layers would vanish.
        if (exhibit->Name() != "Camera" && exhibit->Name() != "Front") {
            exhibit->SetActive(false);
            const Bitmap after = Graphics::Instance().Capture();
            EXPECT_FALSE(std::ranges::equal(before.Pixels(), after.Pixels())) << exhibit->Name();
            // Exhibits stay off, so each is compared with the picture that its predecessors left,
            // not with the full one.
            before = after;
        }
    }
}

} // namespace
} // namespace Engine
