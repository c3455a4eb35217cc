/*
 * Checks how gradients and masks end up in texels, by reading textures, captured screens and
 * materials. The gradient tests step time and compare colours in the middle of a blend. The mask
 * tests paint single polygons and count the cleared texels, then drive a controller through a
 * sequence of calls, some of which must report an error.
 */
#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/events/SceneEvents.h"
#include "engine/platform/Screen.h"
#include "engine/render/Graphics.h"
#include "engine/render/Material.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Time.h"
#include "support/ServicesTest.h"
#include "ui/widgets/gradients/MultiStateUIGradient.h"
#include "ui/widgets/masks/MaskController.h"

namespace Tessarine {
namespace {

using namespace Engine;
using GradientTest = Testing::ServicesTest;
using MaskControllerTest = Testing::ServicesTest;

// The cast is to a reference, so art that is not a Texture throws std::bad_cast instead of
// yielding null.
const Texture& TextureOf(const Sprite* sprite)
{
    return dynamic_cast<const Texture&>(sprite->Art());
}

int CountClearTexels(const Texture& texture)
{
    int count = 0;
    for (int y = 0; y < texture.Height(); ++y) {
        for (int x = 0; x < texture.Width(); ++x) {
            count += texture.GetPixel(x, y).a == 0 ? 1 : 0;
        }
    }
    return count;
}

TEST_F(GradientTest, TheBackgroundSnapsWhenTheMapLoadsAndBlendsInRealTimeBetweenIslands)
{
    const auto background =
        Build(R"({"from": "GradientBackground", "BackgroundGradientController": {"islandGradients": {
        "numGradientColors": 2, "gradients": [{"colors": ["#000000", "#0000ff"]}, {"colors": ["#ff0000", "#0000ff"]}]}}})");
    // With the scale at zero, the blends below can only advance if they run on real time.
    Time::SetScale(0);
    Step();
    const Texture& texture = TextureOf(background->Find<SpriteRenderer>()->GetSprite());
    App::EventManager().SendEvent(Events::MapLoadStart{1});
    EXPECT_EQ(texture.GetPixel(0, 1), (Color{1, 0, 0}));
    EXPECT_EQ(texture.GetPixel(0, 0), (Color{0, 0, 1}));

    App::EventManager().SendEvent(Events::CurrentCampaignChunkChanged{0, 99});
    // Half a blend takes 0.25 seconds, so red falls from 1 to 0.5. The change back starts from
    // that colour, and half the way from 0.5 to 1 gives 0.75. Another 0.3 seconds complete it, so
    // the value must then be exactly 1.
    StepSeconds(0.25);
    EXPECT_NEAR(texture.GetPixel(0, 1).r, 0.5f, 0.04f);
    App::EventManager().SendEvent(Events::CurrentCampaignChunkChanged{1, 99});
    StepSeconds(0.25);
    EXPECT_NEAR(texture.GetPixel(0, 1).r, 0.75f, 0.04f);
    StepSeconds(0.3);
    EXPECT_EQ(texture.GetPixel(0, 1).r, 1);
}

TEST_F(GradientTest, NamedStatesBlendInOrderAndAnInterruptedBlendJumpsToItsEnd)
{
    const auto object = Build(R"({"Image": {}, "MultiStateUIGradient": {"states": [
        {"name": "dark", "topColor": "#000000"}, {"name": "red", "topColor": "#ff0000"}, {"name": "green", "topColor": "#00ff00"}]}})");
    const auto gradient = object->Find<MultiStateUIGradient>();
    const auto top = [&] { return TextureOf(object->Find<Image>()->GetSprite()).GetPixel(0, 2); };

    // After 0.5 seconds blue is halfway to the black of the first state. After 1.5 the second
    // blend is halfway to red, yet the current name is still the state it left.
    gradient->DoMultipleTransitions({"dark", "red"}, {1, 1});
    StepSeconds(0.5);
    EXPECT_NEAR(top().b, 0.5f, 0.04f);
    StepSeconds(1);
    EXPECT_NEAR(top().r, 0.5f, 0.04f);
    EXPECT_EQ(gradient->CurrentStateName(), "dark");

    // Red is only at about 0.5 here. The running blend must finish at once, before any time
    // passes, and the new one starts from its end.
    gradient->TransitionToState("green", 1);
    EXPECT_GT(top().r, 0.95f);
    StepSeconds(1.1);
    EXPECT_EQ(top(), (Color{0, 1, 0}));

    Testing::ExpectError("Wrong number of colors passed to SetColors");
    gradient->SetColors(std::array{Color::White()});
    EXPECT_EQ(top(), (Color{0, 1, 0}));
}

TEST_F(MaskControllerTest, PaintsTheTexelsInsideAPolygon)
{
    // The number is the count of texels made clear. The last shape spans the full height and ends
    // at x = 2.5, so its 20 texels are two columns of ten, without the third column it cuts. Its
    // corner at 1e30 is far beyond the range of an int.
    const std::pair<MaskController::Polygon, int> cases[] = {
        {{{0.5f, 0.5f}, {9.5f, 0.5f}, {5.5f, 8.5f}}, 35},
        // Corners on a row of texels, an edge along one, and corners far outside the texture.
        {{{0.5f, 3}, {3.25f, 0.5f}, {6.5f, 3}, {3.25f, 5.5f}}, 14},
        {{{0.5f, 0.5f}, {6.5f, 0.5f}, {6.5f, 2}, {3.5f, 2}, {3.5f, 4.5f}, {0.5f, 4.5f}}, 13},
        {{{-50, -50}, {2.5f, -50}, {2.5f, 1e30f}, {-50, 1e30f}}, 20},
    };
    for (const auto& [polygon, painted] : cases) {
        Texture texture(10, 10);
        MaskController::GenerateMaskTexture(texture, polygon, true, {1, 1});
        EXPECT_EQ(CountClearTexels(texture), painted);
    }
}

TEST_F(MaskControllerTest, RevealsItsChildrenGroupByGroup)
{
    Screen::Instance().SetSize(100, 100);
    const auto canvas = Build(R"({"Canvas": {}, "CanvasScaler": {"mode": "Constant"}, "children": {"Window": {
        "size": [100, 101], "Image": {}, "Mask": {"followsImage": true, "showGraphic": false},
        "MaskController": {"maskImage": ".", "alphaInside": false, "resolutionModifier": 0.5},
        "children": {"Sheet": {"anchor": "stretch", "Image": {}}}}}})");
    const auto controller = canvas->FindInChildren<MaskController>();
    // At height 50 a triangle is 40 * (80 - 50) / 50 = 24 wide. The one at 25 covers 13 to 37 and
    // the one at 75 covers 63 to 87, so x = 50 is outside both.
    const auto triangleAt = [&](float x) {
        MaskController::Markers markers;
        for (const Vec3 corner : {Vec3(x - 20, 30, 0), Vec3(x + 20, 30, 0), Vec3(x, 80, 0)}) {
            markers.push_back(CreateObject("Marker"));
            markers.back()->SetPosition(corner);
        }
        return markers;
    };
    const auto isShown = [](int x) { return Graphics::Instance().Capture().At(x, 50).r > 0.9f; };
    const std::vector groups{triangleAt(25), triangleAt(75)};

    Testing::ExpectError("The point groups have not been initialized yet");
    controller->ActivateIndex(0);
    controller->Initialize();
    // Half of 101 is 50.5, so the height is rounded up to 51.
    EXPECT_EQ(controller->Owner().Find<Image>()->GetSprite()->Size(), Vec2(50, 51));
    controller->SetMaskPointGroups(groups, 1);
    EXPECT_TRUE(isShown(25));
    EXPECT_FALSE(isShown(75));

    Testing::ExpectError("The index that is trying to be activated is not inside the range");
    // Two groups allow indexes 0 and 1. After refusing 2, the controller must still accept 1.
    controller->ActivateIndex(2);
    controller->ActivateIndex(1);
    EXPECT_TRUE(isShown(75));
    EXPECT_FALSE(isShown(50));

    Testing::ExpectError("The mask is turned off so we can not activate sub masks");
    // The mask is off now, so the point between the triangles shows, and activating a group must
    // not turn it on again.
    controller->SetMaskPointGroups(groups, 2);
    controller->ActivateIndex(0);
    EXPECT_TRUE(isShown(50));
}

TEST_F(MaskControllerTest, ASeparateAlphaTextureReachesTheImagesOwnMaterial)
{
    const auto image = Build(R"({"Canvas": {}, "Image": {}, "ImageAlphaSplitTextureSetter": {}})")->Find<Image>();
    const auto sprite = std::make_shared<Sprite>(std::make_shared<Texture>(2, 2));
    sprite->SetAlphaTexture(std::make_shared<Texture>(2, 2));
    image->SetSprite(sprite);
    Graphics::Instance().RecordScreen();
    EXPECT_EQ(image->GetMaterial()->namedFloats["_AlphaSplitEnabled"], 1);
    EXPECT_EQ(image->GetMaterial()->namedTextures["_AlphaTex"], sprite->AlphaTexture());
}

} // namespace
} // namespace Tessarine
