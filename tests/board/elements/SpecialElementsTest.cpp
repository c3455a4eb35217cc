/*
 * Checks what the player sees of the special pieces and fixtures: counters, tags, active art,
 * animator states and particles. A test lays out a small board and makes a move that matches
 * elsewhere, often c1 with d1 in the top row, so that the element reacts to the move or to a
 * neighbouring match. It then reads the scene objects behind the cell. Where a passing state
 * matters, the test issues the command to the board and steps time itself.
 */
#include "board/elements/pieces/ButterflyPiece.h"
#include "board/elements/pieces/DangerSigns.h"
#include "board/model/recording/IViewActionFactory.h"
#include "board/view/ViewBoard.h"
#include "board/view/ViewCell.h"
#include "board/view/ViewFixture.h"
#include "board/view/ViewPiece.h"
#include "content/descriptors/Descriptors.h"
#include "engine/animation/Animator.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/text/TextRenderer.h"
#include "support/LevelTest.h"

#include <fmt/format.h>

namespace Tessarine::View {
namespace {

using namespace Engine;

// The helpers dereference what they find, so the square must hold a fixture, and the object must
// have a text or a sprite somewhere beneath it.
class SpecialElementsTest : public Testing::LevelTest {
protected:
    /// Swapping c1 with d1 makes a match in the top row, above the given row.
    void PlayAbove(std::string_view row) { Play(fmt::format("seed 5\nr r b r y\n{}\ng o g o g\no g o g o", row)); }

    SceneObject& FixtureAt(std::string_view square) const { return Cell(square)->Fixture->Owner(); }
    static std::string CountOn(const SceneObject& object) { return object.FindInChildren<TextRenderer>()->Text(); }
    static std::string ArtOf(const SceneObject& object)
    {
        return object.FindInChildren<SpriteRenderer>()->GetSprite()->Name();
    }
};

// The move makes no match next to the bomb, so it is the move itself that takes the count from 2
// to 1. At 2 nothing carries the danger tag; at 1 both the tag and the alarm are on.
TEST_F(SpecialElementsTest, ABombCountsDownAndRaisesTheAlarm)
{
    PlayAbove("p w p w T2");
    const SceneObject& bomb = Cell("e2")->Piece->Owner();
    EXPECT_EQ(CountOn(bomb), "2");
    EXPECT_FALSE(FindObjectWithTag(DangerSigns::TAG));
    Swap("c1", "d1");
    EXPECT_EQ(CountOn(bomb), "1");
    EXPECT_EQ(bomb.Tag(), DangerSigns::TAG);
    EXPECT_TRUE(bomb.FindDescendant("Alarm")->IsActiveSelf());
}

// One move lifts the butterfly from e2 into the top row, and only there does it get the tag.
TEST_F(SpecialElementsTest, AButterflyIsInDangerOnceItHasClimbedToTheTop)
{
    PlayAbove("p w p w bB");
    const SceneObject& butterfly = Cell("e2")->Piece->Owner();
    EXPECT_NE(butterfly.Tag(), DangerSigns::TAG);
    Swap("c1", "d1");
    EXPECT_EQ(butterfly.Tag(), DangerSigns::TAG);
}

TEST_F(SpecialElementsTest, AButterflyEscapesAboveEverythingElse)
{
    Play(R"(
        seed 5
        r r b r yB
        p w p w p
        g o g o g
    )");
    // The handle is taken while the butterfly is alive, and it must turn false once the piece is
    // gone.
    const PieceHandle butterfly = Cell("e1")->Piece;
    ASSERT_TRUE(Board().BoardSwapCommand(Cell("c1"), Cell("d1")));
    // The overlay camera exists only during the escape, so its coming and its going are awaited
    // one after the other.
    EXPECT_TRUE(StepUntil([] { return FindObject("OverlayCamera") != nullptr; }));
    EXPECT_TRUE(StepUntil([] { return !FindObject("OverlayCamera"); }));
    EXPECT_FALSE(butterfly);
}

TEST_F(SpecialElementsTest, ARocketCountsItsHitsAndShowsOneHeadingAtATime)
{
    PlayAbove("SkyRocket w p w p");
    const SceneObject& rocket = FixtureAt("a2");
    EXPECT_TRUE(rocket.FindChild("Art/Up")->IsActiveSelf());
    // A touch turns the rocket from up to right and costs no hit, as the count of 3 afterwards
    // shows. The match in a1 to c1 then lies directly above a2 and takes one.
    Cell("a2")->OnTouch();
    StepSeconds(1);
    EXPECT_FALSE(rocket.FindChild("Art/Up")->IsActiveSelf());
    EXPECT_TRUE(rocket.FindChild("Art/Right")->IsActiveSelf());

    EXPECT_EQ(CountOn(rocket), "3");
    Swap("c1", "d1");
    EXPECT_EQ(CountOn(rocket), "2");
}

// The gap at d2 makes c2 the last cell in the path of the shot. The flame gem put into b2 stands
// right beside it, and by the end c2 has left the board, so Cell gives nothing for it.
TEST_F(SpecialElementsTest, AShotEndsWhereItsLastCellHasCrumbledAway)
{
    Play(R"(
        seed 3
        r         g b               y
        GemCannon g y:CrumblingTile _
        w         w o               w
    )");
    Cell("a2")->OnTouch();
    StepSeconds(1);
    Board().BoardHammerBoostCommand(Cell("c2"));
    Settle();
    Board().BoardAppendDescriptorCommand(Cell("b2"), Descriptors::dFlameGem());
    Settle();
    Swap("a1", "a2");
    EXPECT_FALSE(Cell("c2"));
}

TEST_F(SpecialElementsTest, APocketTakesAGem)
{
    PlayAbove("p w p w GemPocket");
    // The gem from e1 is swapped straight into the pocket's cell, and no match is needed for the
    // pocket to take it.
    Swap("e1", "e2");
    EXPECT_TRUE(FixtureAt("e2").Find<Animator>()->IsInState("pockets_sink"));
}

// The match runs over a1, b1 and c1, so it hits both tiles once, and each changes to the other's
// art.
TEST_F(SpecialElementsTest, AToggleTileShowsWhetherItIsAGoal)
{
    Play(R"(
        seed 5
        r:ToggleTileOn r:ToggleTileOff b r y
        p              w               p w p
        g              o               g o g
    )");
    EXPECT_EQ(ArtOf(FixtureAt("b1")), "TileToggleOff");
    Swap("c1", "d1");
    EXPECT_EQ(ArtOf(FixtureAt("a1")), "TileToggleOff");
    EXPECT_EQ(ArtOf(FixtureAt("b1")), "TileToggleOn");
}

// MovesPerExpansion=1 opens the hole with the first move, and the counter then shows the 3 moves
// until it contracts. Dust is drawn only along the two directions that have cells, left and down.
TEST_F(SpecialElementsTest, ABlackHoleDrawsDustInAlongItsOpenArms)
{
    Play(R"(
        seed 5
        X = BlackHole:LeftCells=3:DownCells=1:AutomagicTrigger=True:MovesPerExpansion=1:MovesPerContraction=3
        r r b r y
        p w p w p
        _ _ _ X g
    )");
    const SceneObject& hole = FixtureAt("d3");
    EXPECT_FALSE(hole.FindInChildren<ParticleSystem>());
    Swap("c1", "d1");
    // Gives the particles time to appear, since the loop below reads the first one of each arm.
    StepSeconds(0.5);
    EXPECT_EQ(CountOn(hole), "3");

    const auto arms = hole.FindAllInChildren<ParticleSystem>();
    ASSERT_EQ(arms.size(), 2u);
    // Dust in the left arm has to flow right, and dust in the lower arm has to flow up. The arms
    // are expected in that order.
    for (const auto& [arm, inward] : {std::pair{arms[0], Vec3(1, 0, 0)}, {arms[1], Vec3(0, 1, 0)}}) {
        ASSERT_GT(arm->ParticleCount(), 0);
        // The velocity is local to the arm. Taking it to world space as a point and subtracting
        // the arm's position leaves the turned direction, and normalizing removes any scale. A dot
        // product within 0.01 of 1 allows about 8 degrees of deviation.
        const Vec3 flow = arm->Owner().PointToWorld(arm->Particles().front().velocity) - arm->Owner().Position();
        EXPECT_NEAR(glm::dot(Normalized(flow), inward), 1, 0.01f);
    }
}

// The first move opens the hole with a count of 3. The second, made 0.3 seconds later in row 4,
// must bring it to 2 even though the opening is still being shown, and the number must end at its
// full size.
TEST_F(SpecialElementsTest, ABlackHoleAlsoCountsAMoveThatIsMadeWhileItOpens)
{
    Play(R"(
        seed 5
        X = BlackHole:LeftCells=2:RightCells=2:AutomagicTrigger=True:MovesPerExpansion=1:MovesPerContraction=3
        r r b r y
        p w p w p
        _ _ X _ _
        w w p w o
    )");
    ASSERT_TRUE(Board().BoardSwapCommand(Cell("c1"), Cell("d1")));
    StepSeconds(0.3);
    Swap("c4", "d4");
    const auto count = FixtureAt("c3").FindInChildren<TextRenderer>();
    EXPECT_EQ(count->Text(), "2");
    EXPECT_EQ(count->Owner().LocalScale(), Vec3(1));
}

// With one move for each phase, the first move opens the hole, the second closes it and the third
// opens it again. The second is not waited for, so closing and opening run into each other, and
// the counter must still end at 1.
TEST_F(SpecialElementsTest, ABlackHoleThatClosesAndOpensAtOnceCountsOn)
{
    Play(R"(
        seed 5
        X = BlackHole:LeftCells=2:RightCells=2:AutomagicTrigger=True:MovesPerExpansion=1:MovesPerContraction=1
        r r b r y
        p w p w p
        _ _ X _ _
        w w p w o
        g g o g p
    )");
    Swap("c1", "d1");
    ASSERT_TRUE(Board().BoardSwapCommand(Cell("c4"), Cell("d4")));
    Swap("c5", "d5");
    EXPECT_EQ(CountOn(FixtureAt("c3")), "1");
}

// One touch points the cannon to the right, so the gem from a1 flies along row 2 and reaches d2
// from its left side. The slingshot shows the art for that side.
TEST_F(SpecialElementsTest, ASlingshotIsShownTurnedByTheShotThatItCatches)
{
    PlayAbove("GemCannon w p GemSlingshot w");
    Cell("a2")->OnTouch();
    Swap("a1", "a2");
    EXPECT_TRUE(FixtureAt("d2").FindChild("Art/Left")->IsActiveSelf());
}

// Bedrock above and below leaves the flower only its left and right sides. The move lifts the
// butterflies from b4 and d4 to b3 and d3, beside it; with both caught, the flower itself
// disappears.
TEST_F(SpecialElementsTest, AButtercupCatchesItsNeighboursAndCloses)
{
    Play(R"(
        seed 5
        r r  b               r  y
        p w  Bedrock         w  p
        g o  ButtercupFlower y  g
        o bB Bedrock         pB o
    )");
    ASSERT_TRUE(Cell("c3")->Fixture);
    Swap("c1", "d1");
    EXPECT_FALSE(Cell("c3")->Fixture);
    EXPECT_FALSE(Stage().FindInChildren<ButterflyPiece>());
}

TEST_F(SpecialElementsTest, AButtercupPlaysOneCatchAfterTheOther)
{
    PlayAbove("p w ButtercupFlower w p");
    Model::ModelCell* flower = Cell("c2")->ModelCell();
    const auto animator = FixtureAt("c2").FindInChildren<Animator>();
    // Both actions are created for the same flower before any time passes, so the second has to
    // queue behind the first.
    Board().ActionFactory().CreateButtercupCapturePieceAction(nullptr, flower, CaptureDirection::Left);
    const IViewAction* second =
        Board().ActionFactory().CreateButtercupCapturePieceAction(nullptr, flower, CaptureDirection::Right);

    // Reaching CatchRight shows that the second catch has begun, yet its action must not count as
    // finished until the animation has played.
    ASSERT_TRUE(StepUntil([&] { return animator->IsInState("CatchRight"); }));
    EXPECT_FALSE(second->IsFinished());
    EXPECT_TRUE(StepUntil([&] { return second->IsFinished(); }));
}

} // namespace
} // namespace Tessarine::View
