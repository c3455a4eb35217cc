/*
 * Draws small scenes to a 100 by 100 pixel screen and compares the colour of single points with
 * what blending, sorting, clipping and slicing should give. Tests place their objects in world
 * units and read points back in the same units through At, which takes a new picture at each call.
 * A change made between two calls is therefore visible in the second, and the fixture's camera
 * must exist before the first.
 */
#include "engine/assets/Resources.h"
#include "engine/platform/Screen.h"
#include "engine/render/Camera.h"
#include "engine/render/Graphics.h"
#include "engine/render/LineRenderer.h"
#include "engine/render/Material.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/render/Texture.h"
#include "support/engine/EngineTest.h"

namespace Engine {
namespace {

constexpr Color RED{1, 0, 0};
constexpr Color GREEN{0, 1, 0};
constexpr Color BLUE{0, 0, 1};

MATCHER_P(Looks, expected, "")
{
    // Alpha is left out of the comparison. The tolerance of 0.04, about ten steps of 255, absorbs
    // rounding and filtering.
    const Color gap = arg - expected;
    *result_listener << fmt::format("which is ({:.2f}, {:.2f}, {:.2f})", arg.r, arg.g, arg.b);
    return glm::length(Vec3(gap.r, gap.g, gap.b)) < 0.04f;
}

/// Draws whatever a test tells it to.
class Sketch : public Renderer {
public:
    // Must be set before a picture is taken, as calling an empty std::function throws.
    std::function<void(Painter&)> draw;

private:
    void Draw(Painter& painter) override { draw(painter); }
};

/// A screen of 100 by 100 pixels that shows 10 by 10 units around the origin.
class DrawingTest : public Testing::EngineTest {
protected:
    DrawingTest()
    {
        Screen::Instance().SetSize(100, 100);
        // At 10 pixels per unit TestFlag is 4 units wide, red with a blue quarter at the top left.
        // TestFrame is 3 units wide with a border of 1 unit, and its blue starts 0.8 units in,
        // still inside the border.
        Resources::AddText("test.sprites.svg", R"(<svg xmlns="http://www.w3.org/2000/svg" data-ppu="10">
            <symbol id="TestFlag" viewBox="0 0 40 40"><path d="M0 0H40V40H0Z" fill="red"/><path d="M0 0H20V20H0Z" fill="blue"/></symbol>
            <symbol id="TestFrame" viewBox="0 0 30 30" data-border="10"><path d="M0 0H30V30H0Z" fill="red"/><path d="M8 8H22V22H8Z" fill="blue"/></symbol>
            </svg>)");
        camera = Build(R"({"position": [0, 0, -10], "Camera": {"orthographic": true, "layers": ["Default"]}})")
                     ->Find<Camera>();
    }

    static Color At(Vec2 point)
    {
        const Bitmap picture = Graphics::Instance().Capture();
        // Rows count downwards, so y is negated: (-1, 1) is pixel (40, 40). Points must stay below
        // 5 to the right, since 5 would be column 100, past the last one.
        return picture.At(static_cast<int>(50 + point.x * 10), static_cast<int>(50 - point.y * 10));
    }

    static Handle<MeshRenderer> Square(Color color, float side = 4)
    {
        const auto square = CreateObject("Square")->Add<MeshRenderer>();
        // The default mesh is one unit wide, so the scale is the side in units.
        square->Owner().SetLocalScale({side, side, 0});
        square->SetColor(color);
        return square;
    }

    Handle<Camera> camera;
};

TEST_F(DrawingTest, SortsByQueueThenLayerThenOrderThenDistanceThenAge)
{
    const auto red = Square(RED);
    const auto blue = Square(BLUE);
    // Each step below turns the result round by a stronger rule than the one before, leaving the
    // weaker ones in place. With all else equal the younger object is on top.
    EXPECT_THAT(At({}), Looks(BLUE));
    // The camera stands at z -10, so -1 is nearer to it than 0.
    red->Owner().SetPosition({0, 0, -1});
    EXPECT_THAT(At({}), Looks(RED));
    blue->SetSortingOrder(1);
    EXPECT_THAT(At({}), Looks(BLUE));
    // The numbers are compared as numbers: as text, 10 would sort before 9. The layer also
    // outweighs blue's higher sorting order.
    red->SetSortingLayerName("Dynamic Layer 10");
    blue->SetSortingLayerName("Dynamic Layer 9");
    EXPECT_THAT(At({}), Looks(RED));
    blue->OwnMaterial().renderQueue = 5000;
    EXPECT_THAT(At({}), Looks(BLUE));
    blue->SetEnabled(false);
    EXPECT_THAT(At({}), Looks(RED));
    EXPECT_THROW(red->SetSortingLayerName("Dynamic Layer x"), DataError);
}

TEST_F(DrawingTest, ALaterCameraDrawsItsLayersOverAnEarlierOne)
{
    // The order of 100 counts within one camera only. Red reaches 4 units from the centre and blue
    // 2, so (3, 0) shows what lies beside blue.
    Square(RED, 8)->SetSortingOrder(100);
    Square(BLUE)->Owner().SetLayer(Layers::IndexOf("UI"));
    EXPECT_THAT(At({}), Looks(RED));

    const auto second = Build(R"({"position": [0, 0, -10], "Camera": {"depth": 1, "layers": ["UI"]}})")->Find<Camera>();
    EXPECT_THAT(At({}), Looks(BLUE));
    // Without a background of its own, the second camera leaves the earlier picture standing.
    EXPECT_THAT(At({3, 0}), Looks(RED));
    second->SetBackground(GREEN);
    EXPECT_THAT(At({3, 0}), Looks(GREEN));
    second->SetDepth(-1);
    EXPECT_THAT(At({}), Looks(RED));
}

TEST_F(DrawingTest, OnlyWhatHidesTheWholeScreenSparesTheRest)
{
    Build(R"({"SpriteRenderer": {"sprite": "TestFlag"}})");
    const auto ground = Square(GREEN, 10);
    const auto countRuns = [] { return Graphics::Instance().RecordScreen().Runs().size(); };
    // The ground is younger and lies on top. Opaque and exactly as large as the screen, it lets
    // the flag be skipped, leaving one run instead of two.
    EXPECT_EQ(countRuns(), 1u);
    EXPECT_THAT(At({}), Looks(GREEN));

    ground->SetColor({0, 1, 0, 0.9f});
    EXPECT_EQ(countRuns(), 2u);
    ground->SetColor(GREEN);
    ground->Owner().SetLocalEuler({0, 0, 10});
    // Turned by 10 degrees, the square no longer reaches the corners of the screen.
    EXPECT_EQ(countRuns(), 2u);
    ground->Owner().SetLocalEuler({0, 0, 0});
    ground->Owner().SetPosition({1, 0, 0});
    // The flag is still fully covered here, but a strip at the left edge of the screen is not, and
    // that decides.
    EXPECT_EQ(countRuns(), 2u);
}

TEST_F(DrawingTest, MaterialsTintAddAndGreyAndAnOwnCopyIsNotShared)
{
    camera->SetBackground(GREEN);
    Material shared;
    const auto flag = Build(R"({"SpriteRenderer": {"sprite": "TestFlag"}})")->Find<SpriteRenderer>();
    flag->SetMaterial(&shared);
    shared.color.a = 0.5f;
    // The point is in the red part: half red over green gives (0.5, 0.5, 0). Additive keeps all
    // the green and gives (0.5, 1, 0).
    EXPECT_THAT(At({1, 1}), Looks(Color{0.5f, 0.5f, 0}));
    flag->OwnMaterial().additive = true;
    EXPECT_THAT(At({1, 1}), Looks(Color{0.5f, 1, 0}));
    EXPECT_FALSE(shared.additive);

    flag->SetMaterial(&shared);
    shared.color.a = 1;
    shared.grey = true;
    // Pure red turns into a grey of about 0.3, its share in brightness.
    EXPECT_THAT(At({1, 1}), Looks(Color{0.3f, 0.3f, 0.3f}));
}

TEST_F(DrawingTest, TheLightBrightensOnlyLitMaterials)
{
    const auto square = Square({0.4f, 0, 0});
    Build(R"({"Light": {"intensity": 0.5}})");
    EXPECT_THAT(At({}), Looks(Color{0.4f, 0, 0}));
    square->OwnMaterial().lit = true;
    // The light adds its share to the colour: 0.4 * (1 + 0.5) = 0.6.
    EXPECT_THAT(At({}), Looks(Color{0.6f, 0, 0}));
}

TEST_F(DrawingTest, SpritesAreUprightAndFlipAndSliceAsTold)
{
    const auto sprite = Build(R"({"SpriteRenderer": {"sprite": "TestFlag"}})")->Find<SpriteRenderer>();
    EXPECT_THAT(At({-1, 1}), Looks(BLUE));
    sprite->SetFlipX(true);
    EXPECT_THAT(At({1, 1}), Looks(BLUE));

    sprite->SetSprite(Resources::Load<Sprite>("TestFrame"));
    sprite->SetSize(Vec2(10, 6));
    EXPECT_THAT(At({-4.4f, 0}), Looks(RED));
    // One unit in from the left edge is past the 0.8 units of red. Stretched instead of sliced,
    // the red would be 0.8 * 10 / 3, about 2.7 units wide, and cover this point.
    EXPECT_THAT(At({-4, 0}), Looks(BLUE));
    EXPECT_EQ(sprite->Bounds(), (Rect{{-5, -3}, {10, 6}}));
}

TEST_F(DrawingTest, WhiteArtOnWhiteLeavesNoDarkFringe)
{
    camera->SetBackground(Color::White());
    // The odd angle and scale put the star's edges between pixels, where filtering could mix in
    // dark colour from transparent texels.
    Build(R"({"rotation": 20, "scale": 7.3, "SpriteRenderer": {"sprite": "FxStar"}})");
    const Bitmap picture = Graphics::Instance().Capture();
    EXPECT_THAT(picture.Pixels(), testing::Each(testing::Ge(0xFFFDFDFD)));
}

TEST_F(DrawingTest, ARunTimeTextureBlendsItsRowsAndFollowsChanges)
{
    const auto texture = std::make_shared<Texture>(1, 2);
    texture->SetPixel(0, 0, RED);
    texture->SetPixel(0, 1, BLUE);
    Square(Color::White(), 10)->OwnMaterial().texture = texture;
    EXPECT_THAT(At({0, -4}), Looks(RED));
    // Row 0 is the bottom one. The centre lies midway between both rows and takes half of each,
    // while y at -4 and 4 is beyond the row centres and stays pure.
    EXPECT_THAT(At({}), Looks(Color{0.5f, 0, 0.5f}));
    // The texture has been drawn already, so the change has to reach the device again.
    texture->SetPixel(0, 1, GREEN);
    EXPECT_THAT(At({0, 4}), Looks(GREEN));
}

TEST_F(DrawingTest, ARenderTextureKeepsItsPictureAfterCameraAndSubjectHaveGone)
{
    const auto studio = Build(R"({"layer": "UI", "children": {
        "Camera": {"position": [0, 0, -10], "Camera": {"orthographic": true, "orthographicSize": 2, "layers": ["UI"]}},
        "Subject": {"SpriteRenderer": {"sprite": "TestFlag"}}}})");
    const auto texture = std::make_shared<RenderTexture>(32, 32);
    studio->FindInChildren<Camera>()->SetTargetTexture(texture);
    Square(Color::White(), 8)->OwnMaterial().texture = texture;
    EXPECT_FALSE(texture->IsCreated());
    // The first step fills the texture. The second, after the studio has gone, must not empty it.
    Step();
    DestroyNow(studio);
    Step();

    EXPECT_TRUE(texture->IsCreated());
    EXPECT_THAT(At({-3, 3}), Looks(BLUE));
    // The picture must even outlast the device, which the next capture needs again.
    Graphics::Instance().CloseDevice();
    EXPECT_THAT(At({3, 3}), Looks(RED));
}

TEST_F(DrawingTest, ClipsNestAndCutPicturesWithoutSqueezingThem)
{
    CreateObject("Sketch")->Add<Sketch>()->draw = [](Painter& painter) {
        // A radius of 4 on an 8 by 8 square leaves a circle, so (3.5, 3.5), almost 5 from the
        // centre, is cut off.
        painter.PushClip({{-4, -4}, {8, 8}}, 4);
        painter.PushClip({{-1, -5}, {6, 10}});
        painter.DrawSprite(Resources::Get<Sprite>("TestFlag"), {{-5, -5}, {10, 10}}, Color::White());
        painter.PopClip();
        painter.FillRect({{-5, -1}, {3, 2}}, GREEN);
        // A clip without width must hide everything; otherwise the fill below would turn the other
        // points green. It and the outer clip are still pushed when the sketch ends and must not
        // carry over into the next picture.
        painter.PushClip({{0, 0}, {0, 3}});
        painter.FillRect({{-5, -5}, {10, 10}}, GREEN);
    };
    EXPECT_THAT(At({-0.5f, 2}), Looks(BLUE));
    EXPECT_THAT(At({0.5f, 2}), Looks(RED));
    EXPECT_THAT(At({-1.5f, 2}), Looks(Color::Black()));
    EXPECT_THAT(At({3.5f, 3.5f}), Looks(Color::Black()));
    EXPECT_THAT(At({-3, 0}), Looks(GREEN));
    EXPECT_THAT(At({-4.5f, 0}), Looks(Color::Black()));
}

TEST_F(DrawingTest, ALineIsDrawnOverItsRangeOnly)
{
    const auto line =
        Build(R"({"LineRenderer": {"points": [[-4, 0], [0, 0], [0, 4]], "width": 200, "color": "#ff0000"}})")
            ->Find<LineRenderer>();
    // This point lies outside both segments, below one and before the other, so only a filled
    // joint can colour it.
    EXPECT_THAT(At({0.3f, -0.3f}), Looks(RED));
    EXPECT_THAT(At({-2, 0.8f}), Looks(Color::Black()));
    // The range counts in points: 0 to 1 is the first segment, from -4 to 0.
    line->SetDrawRange(0, 1);
    EXPECT_THAT(At({-2, 0}), Looks(RED));
    EXPECT_THAT(At({0, 2}), Looks(Color::Black()));
}

TEST_F(DrawingTest, ABrokenMeshIsReportedAndTheRestIsDrawn)
{
    // Index 2 points past the two vertices. The error comes up while drawing, so it is announced
    // before the picture is taken.
    Square(BLUE)->SetMesh(std::make_shared<Mesh>(Mesh{{{}, {}}, {0, 1, 2}}));
    Square(RED);
    Testing::ExpectError("three indices");
    EXPECT_THAT(At({}), Looks(RED));
}

TEST_F(DrawingTest, TheRasteriserWithoutOpenGlBlendsAlike)
{
    // SDL looks at this variable when it creates a renderer, so it is set before the picture is
    // taken.
    setenv("SDL_RENDER_DRIVER", "software", true);
    camera->SetBackground(GREEN);
    Build(R"({"SpriteRenderer": {"sprite": "TestFlag", "color": "#ffffff80"}})");
    EXPECT_THAT(At({1, 1}), Looks(Color{0.5f, 0.5f, 0}));
}

} // namespace
} // namespace Engine
