/*
 * Builds small interface trees from JSON, steps the world so that the layouts run, and compares
 * the resulting boxes with figures worked out by hand. Changes made after a step show up in the
 * boxes after the next one, while preferred sizes can be asked for at once. The drawing tests go
 * further and read single pixels of the captured screen, at points chosen to lie just inside or
 * outside a shape.
 */
#include "engine/render/Camera.h"
#include "engine/render/Graphics.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/layout/GridLayout.h"
#include "support/engine/EngineTest.h"
#include "support/engine/Finger.h"

namespace Engine {
namespace {

using LayoutTest = Testing::EngineTest;
using testing::ElementsAre;

/// The left edge, the top edge (downwards), the width and the height of each active child.
std::vector<std::array<float, 4>> Boxes(Handle<SceneObject> group)
{
    std::vector<std::array<float, 4>> boxes;
    for (const Handle<SceneObject>& child : group->Children()) {
        if (child->IsActiveSelf()) {
            // Heights grow upwards here, so the offset of the upper edge is negated to count
            // downwards.
            boxes.push_back({child->OffsetMin().x, -child->OffsetMax().y, child->Size().x, child->Size().y});
        }
    }
    return boxes;
}

auto Box(float left, float top, float width, float height)
{
    return std::array{left, top, width, height};
}

TEST_F(LayoutTest, ACanvasCoversTheScreenAtTheDesignScale)
{
    Screen::Instance().SetSize(540, 1200);
    const auto canvas =
        Build(R"({"Canvas": {}, "children": {"Corner": {"anchor": "top-right", "position": [-100, -100]}}})");
    // Half the design width gives two units to a pixel. The corner's 100 units are therefore 50
    // pixels, which puts it at 540 - 50 and 1200 - 50.
    EXPECT_EQ(canvas->Size(), Vec2(1080, 2400));
    EXPECT_EQ(ScreenCenterOf(*canvas->Child(0)), Vec2(490, 1150));

    Screen::Instance().SetSize(1920, 960);
    canvas->Find<Canvas>()->SetMode(Canvas::Mode::Camera);
    // The camera is moved and tilted on purpose: the canvas has to follow it for the corner to
    // land on the same place of the screen. The step lets it do so.
    canvas->Find<Canvas>()->SetCamera(
        Build(R"({"position": [7, 3, -20], "rotation": [10, 30, 0], "Camera": {}})")->Find<Camera>());
    Step();
    EXPECT_EQ(canvas->Size(), Vec2(3840, 1920));
    // A tolerance is needed because the point now passes through the camera's projection.
    EXPECT_LT(glm::distance(ScreenCenterOf(*canvas->Child(0)), Vec2(1870, 910)), 0.1f);
}

TEST_F(LayoutTest, ARowFollowsItsChildrenAsTheyComeAndGo)
{
    const auto row = Build(
        R"({"size": [0, 100], "RowLayout": {"padding": [10, 0, 30, 0], "spacing": 5}, "SizeFitter": {"width": true},
        "children": {"A": {"size": [40, 20], "pivot": [0, 0]}, "B": {"size": [60, 100], "HitArea": {}}}})");
    Step();
    // A starts after the padding of 10, and B at 10 + 40 + 5 = 55. A is 20 high in a row of 100,
    // so it is centred at 40, whatever its pivot.
    EXPECT_THAT(Boxes(row), ElementsAre(Box(10, 40, 40, 20), Box(55, 0, 60, 100)));
    // 10 + 40 + 5 + 60 + 30 = 145. With A gone, its width and the spacing go too: 10 + 80 + 30 =
    // 120.
    EXPECT_EQ(row->Size().x, 145);

    row->Child(0)->SetActive(false);
    Step();
    // Resized in a frame of its own, so that the change of a child's size by itself has to trigger
    // the new layout.
    row->Child(1)->SetSize({80, 100});
    Step();
    EXPECT_THAT(Boxes(row), ElementsAre(Box(10, 0, 80, 100)));
    EXPECT_EQ(row->Size().x, 120);
}

TEST_F(LayoutTest, AControllingColumnSharesOutPlentyAndScarcity)
{
    const auto column =
        Build(R"({"size": [50, 400], "ColumnLayout": {"controlWidth": true, "controlHeight": true, "expandWidth": true},
        "children": {
            "A": {"LayoutElement": {"minSize": [-1, 20], "preferredSize": [-1, 100], "flexibleSize": [-1, 1]}},
            "B": {"LayoutElement": {"minSize": [-1, 60], "preferredSize": [-1, 100], "flexibleSize": [-1, 3]}}}})");
    Step();
    // Preferred heights use 200 of 400. The other 200 are shared 1 to 3 by flexibility, giving 100
    // + 50 and 100 + 150.
    EXPECT_THAT(Boxes(column), ElementsAre(Box(0, 0, 50, 150), Box(0, 150, 50, 250)));
    column->SetSize({70, 140});
    Step();
    // The minimums take 80 of 140. The remaining 60 are half of the 120 that are missing to the
    // preferred heights, so each child gets half of its own gap: 20 + 40 and 60 + 20.
    EXPECT_THAT(Boxes(column), ElementsAre(Box(0, 0, 70, 60), Box(0, 60, 70, 80)));
}

TEST_F(LayoutTest, AGridWrapsAtItsWidthOrItsFixedCount)
{
    const auto grid = Build(R"({"size": [210, 210], "GridLayout": {"spacing": 10, "alignLastRow": true},
        "children": {"A": {}, "B": {}, "C": {}}})");
    Step();
    // Two cells of 100 and a gap of 10 just fill 210. The third child is alone in the last row and
    // is centred there at (210 - 100) / 2 = 55.
    EXPECT_THAT(Boxes(grid), ElementsAre(Box(0, 0, 100, 100), Box(110, 0, 100, 100), Box(55, 110, 100, 100)));
    grid->Find<GridLayout>()->FixRows(2);
    Step();
    // With the rows fixed, children fill a column from top to bottom before the next one begins.
    EXPECT_THAT(Boxes(grid), ElementsAre(Box(0, 0, 100, 100), Box(0, 110, 100, 100), Box(110, 0, 100, 100)));
    grid->Find<GridLayout>()->FixRows(1);
    // No step lies between the change and the question, so the width is worked out on demand: 3 *
    // 100 + 2 * 10.
    EXPECT_EQ(grid->Find<GridLayout>()->PreferredWidth(), 320);
}

TEST_F(LayoutTest, TextIsMeasuredAtOnceAndGrowsNestedGroupsInOneFrame)
{
    const auto panel =
        Build(R"({"size": [300, 0], "ColumnLayout": {"padding": 10}, "SizeFitter": {"height": true}, "children": {
        "Inner": {"size": [280, 0], "ColumnLayout": {}, "SizeFitter": {"height": true}, "children": {
            "Text": {"size": [280, 0], "Label": {"text": "Hi"}, "SizeFitter": {"height": true}}}}}})");
    Step();
    const auto label = panel->FindInChildren<Label>();
    const float oneLine = label->PreferredHeight();
    label->SetText("A sentence that needs several lines");
    EXPECT_GT(label->PreferredWidth(), 280);
    EXPECT_GE(label->PreferredHeight(), 2 * oneLine);
    // The measurements already know the new text, but the label keeps its old height until the
    // step.
    EXPECT_FALSE(label->Fits());
    Step();
    // One step must carry the growth from the label through Inner to the panel, whose padding adds
    // 10 above and 10 below.
    EXPECT_EQ(panel->Size().y, label->PreferredHeight() + 20);
    EXPECT_TRUE(label->Fits());
}

TEST_F(LayoutTest, AnAspectFitterFollowsItsParent)
{
    const auto frame = Build(R"({"size": [400, 100], "children": {"Picture": {"AspectFitter": {"ratio": 2}}}})");
    Step();
    // The largest box of ratio 2 inside the parent: here the height limits it, after the resize
    // the width does.
    EXPECT_EQ(frame->Child(0)->Size(), Vec2(200, 100));
    frame->SetSize({100, 400});
    Step();
    EXPECT_EQ(frame->Child(0)->Size(), Vec2(100, 50));
}

/// A screen of 100 by 100 pixels, and a canvas of as many units.
class CanvasDrawingTest : public Testing::EngineTest {
protected:
    static Handle<SceneObject> Show(const std::string& child)
    {
        Screen::Instance().SetSize(100, 100);
        return Build(R"({"Canvas": {}, "CanvasScaler": {"mode": "Constant"}, "children": {"It": )" + child + "}}")
            ->Child(0);
    }

    /// From the middle of the screen.
    static float BrightnessAt(int x, int y) { return Graphics::Instance().Capture().At(50 + x, 50 - y).r; }
};

TEST_F(CanvasDrawingTest, FillsGrowFromTheirSide)
{
    const auto image = Show(R"({"size": [80, 80], "Image": {"fillAmount": 0.25}})")->Find<Image>();
    // A quarter of 80 is a strip 20 wide, so Rightward covers -40 to -20 and -30 lies within it.
    // The two round fills start at the top and cover one upper quadrant each. The mirrored point
    // must stay dark in all four cases.
    const std::tuple<Image::Fill, int, int> cases[] = {{Image::Fill::Rightward, -30, 0},
                                                       {Image::Fill::Downward, 0, 30},
                                                       {Image::Fill::Clockwise, 36, 36},
                                                       {Image::Fill::Anticlockwise, -36, 36}};
    for (const auto& [fill, x, y] : cases) {
        image->SetFill(fill);
        EXPECT_GT(BrightnessAt(x, y), 0.9f) << EnumName(fill);
        EXPECT_LT(BrightnessAt(-x, -y), 0.1f) << EnumName(fill);
    }
}

TEST_F(CanvasDrawingTest, ALiftedCanvasEscapesMasksButNotGroups)
{
    const auto window = Show(R"({"size": [40, 40], "Mask": {}, "CanvasGroup": {"alpha": 0.5},
        "children": {"Sheet": {"size": [80, 80], "Image": {}, "Canvas": {}}}})");
    EXPECT_NEAR(BrightnessAt(0, 0), 0.5f, 0.02f);
    // 30 lies beyond the mask, which ends at 20, but within the sheet, which ends at 40.
    EXPECT_EQ(BrightnessAt(30, 0), 0);
    window->FindInChildren<Canvas>()->SetOverrideSorting(true);
    // Sorting on its own frees the sheet from the mask; the alpha of the group still halves its
    // white.
    EXPECT_NEAR(BrightnessAt(0, 0), 0.5f, 0.02f);
    EXPECT_NEAR(BrightnessAt(30, 0), 0.5f, 0.02f);
}

TEST_F(CanvasDrawingTest, APressedButtonShrinksOnlyInThePicture)
{
    const auto button = Show(R"({"size": [80, 80], "Image": {}, "Button": {"pressedScale": 0.8}})");
    Testing::Press({50, 50});
    StepSeconds(0.2);
    // Pressed, the picture ends at 40 * 0.8 = 32, so 36 is bare. The object's own scale stays 1.
    EXPECT_EQ(BrightnessAt(36, 0), 0);
    EXPECT_EQ(button->LocalScale(), Vec3(1));
    Testing::Release();
    StepSeconds(0.5);
    EXPECT_EQ(BrightnessAt(36, 0), 1);
}

} // namespace
} // namespace Engine
