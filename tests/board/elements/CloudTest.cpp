/*
 * Drags clouds over a small board and checks where they come to rest. A cloud is a group of cells
 * that moves among the anchors listed after the > in the picture. PlayWith finds it through the
 * cell on a3, DragBy lifts and moves it, and AnchorToNearest lets it go.
 */
#include "board/elements/clouds/CellGroup.h"
#include "board/elements/frame/CellBorder.h"
#include "board/view/ViewBoard.h"
#include "board/view/ViewCell.h"
#include "engine/scene/SceneObject.h"
#include "support/LevelTest.h"

namespace Tessarine::View {
namespace {

using namespace Engine;

class CloudTest : public Testing::LevelTest {
protected:
    void PlayWith(std::string_view clouds)
    {
        Play(std::string(R"(
            r r b r y y g
            g o g o p w T2
            b p _ _ w o _
        )") + std::string(clouds));
        // The handle stays with the cell, not the square, so comparing it with Cell("c3") later
        // tells whether the cloud has moved there.
        rider = Cell("a3");
        cloud = rider->Owner().FindInParents<CellGroup>();
    }

    void DragBy(float columns)
    {
        const Vec3 grip = cloud->GetGridPositionWRTCellGroupHandle(cloud->Owner().Position());
        cloud->BeginDrag(grip);
        // BeginDrag only asks for the lift, which takes effect some frames later.
        ASSERT_TRUE(StepUntil([&] { return cloud->IsDragInProgress(); }));
        cloud->DragTo(grip + Vec3(columns, 0, 0));
        StepSeconds(0.5);
    }

    CellHandle rider;
    Handle<CellGroup> cloud;
};

TEST_F(CloudTest, FollowsTheFingerAndGlidesOntoTheNearestAnchor)
{
    PlayWith("cloud a3-b3 > b3 c3");
    const float start = rider->Position().x;
    DragBy(1.7f);
    EXPECT_NEAR(rider->Position().x, start + 1.7f, 0.001f);
    cloud->AnchorToNearest();
    Settle();
    EXPECT_EQ(Cell("c3"), rider);
}

TEST_F(CloudTest, PassesOverAnAnchorWhereItWouldCoverAnotherCloud)
{
    PlayWith("cloud a3-b3 > b3 d3\ncloud e3-f3 > f3");
    // Three columns on is d3, the nearest anchor, but there the cloud would also cover e3.
    DragBy(3);
    cloud->AnchorToNearest();
    Settle();
    EXPECT_EQ(Cell("b3"), rider);
}

TEST_F(CloudTest, AReleaseCancelsAPendingLiftEvenWithNowhereToGo)
{
    PlayWith("cloud a3-b3 > d3\ncloud e3-f3 > f3");
    // Leaves a single anchor, so the release has no other place to choose.
    cloud->Anchors.resize(1);
    cloud->BeginDrag({});
    cloud->AnchorToNearest();
    Settle();
    EXPECT_FALSE(cloud->IsDragInProgress());
    EXPECT_EQ(Cell("a3"), rider);
}

TEST_F(CloudTest, CanBeCaughtAgainWhileItGlides)
{
    PlayWith("cloud a3-b3 > b3 c3");
    DragBy(1.4f);
    cloud->AnchorToNearest();
    // Five frames into the glide from 1.4 back to 1 the cloud is caught. Another 0.6 brings it to
    // between 1.6 and 2, nearest to c3.
    Step(5);
    DragBy(0.6f);
    cloud->AnchorToNearest();
    Settle();
    EXPECT_EQ(Cell("c3"), rider);
}

TEST_F(CloudTest, ItsOutlinePulsesWhileABombIsAboutToGoOff)
{
    PlayWith("cloud a3-b3 > b3");
    const auto outline = cloud->Owner().Find<CellBorder>();
    EXPECT_FALSE(outline->IsWarning());
    Swap("c1", "d1");
    EXPECT_TRUE(outline->IsWarning());
}

} // namespace
} // namespace Tessarine::View
