/*
 * Checks what surrounds the board: the outline, the screen that dims all but a focus, and the
 * camera. The outline is built of named pieces under the canvas, drawn once into a texture and
 * then switched off, so the tests find pieces by square and kind and watch whether they are
 * active. The camera tests use the static calls of CameraController, where requests for darkness
 * add up and each needs its own end, and measure the view at the depth of the board.
 */
#include "board/elements/camera/CameraController.h"
#include "board/elements/frame/BoardScreen.h"
#include "board/elements/frame/SnapshotController.h"
#include "board/view/ViewBoard.h"
#include "board/view/ViewCell.h"
#include "engine/platform/Screen.h"
#include "engine/render/Camera.h"
#include "engine/render/Graphics.h"
#include "engine/render/Material.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Texture.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "support/LevelTest.h"

#include <fmt/format.h>
#include <gmock/gmock.h>

namespace Tessarine::View {
namespace {

using namespace Engine;
using testing::UnorderedElementsAre;

constexpr std::string_view PLAIN_BOARD = R"(
    . . . . . . .
    . . . . . . .
    . . . . . . .
    . . . . . . .
    . . . . . . .
)";

class FrameTest : public Testing::LevelTest {
protected:
    static SceneObject& Canvas() { return Stage().FindInChildren<SnapshotController>()->Owner(); }

    /// The pieces of outline on a square of the picture; false for a square without any.
    ObjectHandle BorderAt(std::string_view square, std::string_view kind = "Normal", int rowsDown = 0) const
    {
        // The square must hold a cell, since its coordinates are read. Places without one are
        // reached with rowsDown from a cell in the same column, with -1 for the row above.
        const CellHandle cell = Cell(square);
        return Canvas().FindChild(fmt::format("View/CellBorder_{}_{}_{}", cell->X, cell->Y + rowsDown, kind));
    }

    std::vector<std::string> PiecesAt(std::string_view square) const
    {
        std::vector<std::string> names;
        // The square must have an outline: a missing one is not caught here.
        for (const ObjectHandle& piece : BorderAt(square)->Children()) {
            names.push_back(piece->Name());
        }
        return names;
    }
};

TEST_F(FrameTest, HugsTheShapeOfTheBoard)
{
    Play(R"(
        . . . . . .
        . . . . . .
        . . . . . .
        . . . . _ _
    )");
    EXPECT_THAT(PiecesAt("a1"), UnorderedElementsAre("Top", "Left", "TopLeftCorner", "LeftConnectBottom"));
    EXPECT_THAT(PiecesAt("b1"), UnorderedElementsAre("Top", "TopConnectLeft"));
    // All four neighbours of d3 are there and only the diagonal one, e4, is missing, so it gets
    // the inner corner and no sides.
    EXPECT_THAT(PiecesAt("d3"), UnorderedElementsAre("BottomRightNook"));
    EXPECT_THAT(PiecesAt("f3"), UnorderedElementsAre("Bottom", "Right", "BottomRightCorner", "RightConnectTop"));
    EXPECT_FALSE(BorderAt("b2")) << "an inner square";
    EXPECT_FALSE(BorderAt("a1", "Normal", -1)) << "a spawn point";
}

TEST_F(FrameTest, EnclosesWhatCloudsAndBlackHolesCanReach)
{
    Play(R"(
        v v v v                     v v
        . . . .                     . .
        . . . .                     . .
        . . . BlackHole:DownCells=2 . .
        . . _ _                     _ _
        _ _ _ _                     _ _
        cloud a5-b5 > a6
    )");
    // The black hole reaches two rows below d4, to d6, and the cloud can go down one row from b5
    // to b6. Both places have no cell in the picture but must lie inside the outline.
    EXPECT_TRUE(BorderAt("d4", "BlackHole", 2));
    EXPECT_TRUE(BorderAt("d4", "Normal", 2));
    EXPECT_TRUE(BorderAt("b5", "Cloud"));
    EXPECT_TRUE(BorderAt("b5", "Cloud", 1));
    EXPECT_TRUE(BorderAt("b5", "Normal", 1));
    EXPECT_EQ(Canvas().FindChild("View/BorderFills")->ChildCount(), 3 + 4);
}

TEST_F(FrameTest, IsDrawnOnceAndAgainWhenItsPictureIsLost)
{
    Play(PLAIN_BOARD);
    const auto& texture = Canvas().Find<SnapshotController>()->Texture();
    const ObjectHandle pieces = Canvas().FindChild("View");
    EXPECT_TRUE(texture->IsCreated());
    EXPECT_FALSE(pieces->IsActiveSelf());

    // Stands in for a graphics device that drops its textures. The pieces have to wake up, be
    // drawn again within the frame limit, and go back to sleep.
    texture->Release();
    Step();
    EXPECT_TRUE(pieces->IsActiveSelf());
    Step(SnapshotController::RenderFrameLimit);
    EXPECT_TRUE(texture->IsCreated());
    EXPECT_FALSE(pieces->IsActiveSelf());
}

TEST_F(FrameTest, BoardScreenLeavesItsFocusClearAndFadesAway)
{
    Play(PLAIN_BOARD);
    const CellHandle focus = Cell("c3");
    const ObjectHandle screen = BoardScreen::Create(LoadTemplate("BoardScreen"),
                                                    [&](const auto&) { return Model::CellList{focus->ModelCell()}; });
    Step();
    const auto renderer = screen->Find<MeshRenderer>();
    for (const Vertex& vertex : renderer->GetMesh()->vertices) {
        const Vec3 offset = glm::abs(vertex.position - focus->Position());
        // A cell reaches 0.5 from its centre, so 0.51 takes in the vertices on its edge despite
        // rounding. Those are clear and the others opaque, whatever the material's own fade is at.
        ASSERT_EQ(vertex.color.a, std::max(offset.x, offset.y) < 0.51f ? 0 : 1);
    }
    // The fade is in the material's alpha, apart from the vertex colours: almost nothing after one
    // frame, more than half after 0.3 seconds.
    EXPECT_LT(renderer->SharedMaterial()->color.a, 0.1f);
    StepSeconds(0.3);
    EXPECT_GT(renderer->SharedMaterial()->color.a, 0.5f);

    screen->Send("Exit");
    StepSeconds(0.3);
    // The handle turns false once the screen has destroyed itself at the end of its fade.
    EXPECT_FALSE(screen);
}

using CameraTest = Testing::LevelTest;

// The width in world units at the depth of the origin, so it can be compared with the board's
// width directly.
float WidthInView()
{
    return Camera::Main()->ViewSizeAt(Camera::Main()->DistanceTo(Vec3(0))).x;
}

TEST_F(CameraTest, FitsTheBoardToNarrowScreensAndLeavesTheSidesOfWideOnesFree)
{
    Play(PLAIN_BOARD);
    // At 540x960 (0.5625) and the narrower 540x1200 (0.45) the board fills the width. At 540x720
    // the ratio is 0.75, and 0.75 / 0.5625 shows a third more than the board needs.
    for (const auto& [height, share] : {std::pair{960, 1.0f}, {1200, 1.0f}, {720, 0.75f / 0.5625f}}) {
        Screen::Instance().SetSize(540, height);
        Step();
        EXPECT_NEAR(WidthInView(), Board().BoardWidthForCamera * share, 0.01f) << "540x" << height;
    }
}

TEST_F(CameraTest, StaysDarkUntilTheLastRequestEnds)
{
    Play(PLAIN_BOARD);
    CameraController::BeginDark();
    CameraController::BeginDark();
    CameraController::EndDark();
    // Long enough for a fade to finish, so a camera that is still there is being held by the
    // second request.
    StepSeconds(1);
    EXPECT_TRUE(FindObject("DarkenCamera"));
    CameraController::EndDark();
    StepSeconds(1);
    EXPECT_FALSE(FindObject("DarkenCamera"));
}

TEST_F(CameraTest, DetonationsAreDrawnOnceWhetherDarkOrNot)
{
    Play(PLAIN_BOARD);
    const auto camerasDrawingThem = [] {
        return std::ranges::count_if(Graphics::Instance().Cameras(), [](const Camera* camera) {
            // With two cameras on this layer detonations would be drawn twice, and with none they
            // would vanish. The count must be 1 both in the dark and after it.
            return camera->Layers().Contains(Layers::IndexOf("Board Detonations"));
        });
    };
    CameraController::BeginDark();
    StepSeconds(1);
    EXPECT_EQ(camerasDrawingThem(), 1);
    CameraController::EndDark();
    StepSeconds(1);
    EXPECT_EQ(camerasDrawingThem(), 1);
}

TEST_F(CameraTest, ArtComesOutOfTheDarkGradually)
{
    Play(PLAIN_BOARD);
    const auto art = CreateObject("Art")->Add<MeshRenderer>();
    CameraController::BeginDark();
    StepSeconds(1);
    CameraController::LiftAboveDarkness(art->Owner());
    Step();
    // Lifted art starts from the darkened tint, so it does not flash up at full brightness in the
    // first frame.
    EXPECT_LT(art->GetColor().r, 0.7f);
    StepSeconds(0.3);
    EXPECT_EQ(art->GetColor(), Color::White());
    // Ends the request made above, so that none is left open.
    CameraController::EndDark();
}

TEST_F(CameraTest, ComesBackToRestAfterAZoomAKickAndAShake)
{
    Play(PLAIN_BOARD);
    const auto camera = CameraController::Instance();
    const Vec2 atRest = ScreenPointOf("a1");
    const auto displacement = [&] { return glm::distance(ScreenPointOf("a1"), atRest); };

    camera->ZoomInOnCells({Cell("b2"), Cell("c2")}, 0.5f, 5, 0.25f);
    StepSeconds(0.3);
    EXPECT_NEAR(WidthInView(), 5, 0.01f);
    camera->ZoomOut(0.25f);
    StepSeconds(0.3);
    // A zoom must return exactly to where it began, while the kick and the shake below only have
    // to die down to almost nothing.
    EXPECT_EQ(displacement(), 0);

    camera->Kick(1);
    Step(5);
    EXPECT_GT(displacement(), 0.5f);
    // Starts while the kick is still under way, so the two have to come to rest together.
    camera->ShakeForSeconds(0.1f, 0.5f);
    StepSeconds(3);
    EXPECT_LT(displacement(), 0.05f);
}

} // namespace
} // namespace Tessarine::View
