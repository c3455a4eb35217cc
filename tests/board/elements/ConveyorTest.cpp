/*
 * Checks conveyors, whose cells move one place along a lane after each move while tiles, head and
 * jump keep to their squares. Most boards come from BoardWith, where swapping c1 with d1 sets off
 * exactly one step. The tests then compare cells, which travel, with what is looked up by square,
 * which does not. Other tests send waves that reverse the lane, fire cannons onto it, break its
 * links by hand, or look at the ice of a glacier.
 */
#include "board/elements/conveyors/CurrentShuffleVisualization.h"
#include "board/elements/conveyors/CurrentTile.h"
#include "board/elements/conveyors/ShuffleGroup.h"
#include "board/elements/frame/CellBorder.h"
#include "board/view/ViewBoard.h"
#include "board/view/ViewCell.h"
#include "engine/scene/SceneObject.h"
#include "engine/sound/AudioSource.h"
#include "engine/sound/EventPlayer.h"
#include "support/LevelTest.h"

#include <gmock/gmock.h>

namespace Tessarine::View {
namespace {

using namespace Engine;

/// Swapping c1 with d1 makes a match, and so one step of the conveyor.
std::string BoardWith(std::string_view conveyor)
{
    return std::string(R"(
        seed 3
        r r b r y y
        g o g o p w
        . . . . . .
        . . . . . .
        . . . . . .
        . . . . . .
    )") + std::string(conveyor);
}

class ConveyorTest : public Testing::LevelTest {
protected:
    // Takes the first group on the stage, so the board must have a conveyor.
    static ShuffleGroup& Group() { return *Stage().FindInChildren<ShuffleGroup>(); }
    Handle<Shuffle> ShuffleAt(std::string_view square) const { return Cell(square)->Owner().Find<Shuffle>(); }

    // The tile is looked up by the square's coordinates, so the answer does not depend on which
    // cell is there at the moment.
    std::string TileAt(std::string_view square) const
    {
        return Group().Visualization->GetVisualizationAt(Cell(square)->X, Cell(square)->Y)->Name();
    }

    static void ExpectAllTilesToFlow(ShuffleDirection direction)
    {
        for (const auto& tile : Group().Owner().FindAllInChildren<CurrentTile>()) {
            EXPECT_EQ(tile->CurrentDirection(), direction);
        }
    }
};

TEST(WaveDistributionTest, SpreadsWavesOverAStretch)
{
    EXPECT_EQ(WaveDistribution::Over(10, 4), (WaveDistribution{3, 3}));
    EXPECT_EQ(WaveDistribution::Over(9, 4), (WaveDistribution{2, 4}));
    EXPECT_EQ(WaveDistribution::Over(1, 4), (WaveDistribution{0, 0}));
    EXPECT_EQ(WaveDistribution::Over(5, 1), (WaveDistribution{6, 0}));
    EXPECT_EQ(WaveDistribution::Over(5, 0), (WaveDistribution{1, 5}));
}

TEST_F(ConveyorTest, CurrentTilesFollowTheBendsAndTheOutlineBothBanks)
{
    Play(BoardWith("conveyor b4-e4-e6-b6-b5"));
    EXPECT_THAT(TileAt("c4"), testing::StartsWith("CurrentStraight"));
    EXPECT_THAT(TileAt("e4"), testing::StartsWith("CurrentClockwise"));
    const auto& banks = Group().Owner().Find<CellBorder>()->Lines();
    ASSERT_EQ(banks.size(), 2u);
    // The lane is a ring round c5 and d5, four squares wide and three high. Its outer bank is 2 *
    // (4 + 3) = 14 sides long and its inner one 2 * (2 + 1) = 6, and each line repeats its first
    // point to close. The sum is compared so that the order of the two banks does not matter.
    EXPECT_EQ(banks[0].size() + banks[1].size(), (14u + 1) + (6 + 1));
}

TEST_F(ConveyorTest, TheHeadAndTheJumpKeepTheirPlacesWhileTheCellsMove)
{
    Play(BoardWith("conveyor a5-f5"));
    const CellHandle rider = Cell("a5");
    Swap("c1", "d1");
    EXPECT_EQ(Cell("b5"), rider);
    // Head and jump are looked up by square again after the step: the head is whatever now stands
    // on a5, and only the last square, f5, may teleport.
    EXPECT_EQ(Group().ShuffleLoopInfos.at(0).Head, ShuffleAt("a5"));
    for (const auto& shuffle : Group().Shuffles) {
        EXPECT_EQ(shuffle->Teleport, shuffle == ShuffleAt("f5"));
    }
    const auto tile = rider->Owner().Find<CurrentShuffleVisualizationViewCellState>()->CurrentVisualization;
    EXPECT_EQ(tile->Owner().Position(), rider->Position());
}

TEST_F(ConveyorTest, AStepPlaysTheLanesOwnSoundAtAPitchOfItsOwn)
{
    Play(BoardWith("conveyor a5-f5"));
    int ripples = 0;
    // Other events are played during the move as well, so only this one is counted.
    const auto count = [&](const std::string& event, const auto&) { ripples += event == "PLAY_TILES_WATERMOVEMENT"; };
    EventPlayer::Instance().EventPlayed.Add(&Group(), count);
    Swap("c1", "d1");
    EXPECT_EQ(ripples, 1);
    const float pitch = Group().Owner().Find<AudioSource>()->Pitch();
    // The pitch has to vary, but by no more than a twentieth.
    EXPECT_NE(pitch, 1);
    EXPECT_NEAR(pitch, 1, 0.05);
}

TEST_F(ConveyorTest, WavesTurnEveryTileAndThenGo)
{
    Play(BoardWith("conveyor b4-e4-e6-b6-b5"));
    for (const auto direction : {ShuffleDirection::Reverse, ShuffleDirection::Forward}) {
        Board().ReverseShuffleDirectionCommand();
        // Waiting for a wave to appear proves that the turn was made by waves, before Settle lets
        // them run out.
        ASSERT_TRUE(StepUntil([] { return Stage().FindInChildren<TidalWave>() != nullptr; }));
        Settle();
        ExpectAllTilesToFlow(direction);
        EXPECT_FALSE(Stage().FindInChildren<TidalWave>());
    }
}

TEST_F(ConveyorTest, WavesRunTheWholeStretchWhereverTheCellsHaveMoved)
{
    Play(BoardWith("conveyor a4-f4 a6-f6"));
    const auto courses = [this] {
        return std::array{TidalWave::PathFrom(ShuffleAt("a4"), ShuffleDirection::Forward, 9),
                          TidalWave::PathFrom(ShuffleAt("f4"), ShuffleDirection::Reverse, 9),
                          TidalWave::PathFrom(ShuffleAt("a6"), ShuffleDirection::Forward, 9),
                          TidalWave::PathFrom(ShuffleAt("f6"), ShuffleDirection::Reverse, 9)};
    };
    const auto before = courses();
    for (const auto& course : before) {
        // Nine places are asked for on a lane of six, so every course goes on for three beyond the
        // end.
        EXPECT_EQ(course.size(), 6u + 3);
    }
    Swap("c1", "d1");
    // After the step other cells stand at the four starting squares, yet the courses must be the
    // same: they follow the places, not the cells.
    EXPECT_EQ(courses(), before);
}

TEST_F(ConveyorTest, WavesTurnEveryTileAfterACellOfTheLaneHasCrumbled)
{
    Play(R"(
        g y p o b
        b p r:CrumblingTile y g
        y o b g p
        conveyor a2-e2
    )");
    for (int blow = 0; blow < 2; ++blow) {
        Board().BoardHammerBoostCommand(Cell("c2"));
        Settle();
    }
    // Makes sure the gap is really there. On a whole lane the check below would not show that a
    // wave gets past it.
    ASSERT_FALSE(Cell("c2"));
    Board().ReverseShuffleDirectionCommand();
    Settle();
    for (const auto& tile : Stage().FindAllInChildren<CurrentTile>()) {
        EXPECT_EQ(tile->CurrentDirection(), ShuffleDirection::Reverse);
    }
}

TEST_F(ConveyorTest, AShotLandsInItsCellThoughTheConveyorMovesOn)
{
    Play(R"(
        r         g b y p
        GemCannon b y p GemCannon
        g         y p o b
        _         w o w _
        conveyor a3-e3
    )");
    // The expected end is one step on from the square below the cannon: a3 moves to b3, while e3
    // is the last of the lane and comes round to a3.
    for (const auto& [gem, cannon, end] : {std::array{"a1", "a2", "b3"}, {"e1", "e2", "a3"}}) {
        for (int turn = 0; turn < 2; ++turn) {
            Cell(cannon)->OnTouch();
            StepSeconds(1);
        }
        // Taken before the swap, because the shot will leave this cell.
        const PieceHandle shot = Cell(gem)->Piece;
        Swap(gem, cannon);
        EXPECT_EQ(Cell(end)->Piece, shot);
    }
}

TEST_F(ConveyorTest, SurvivesLinksThatAreNoRing)
{
    Play(BoardWith("conveyor a5-f5"));
    // The walk now goes from a5 to f5 and back to c5, never reaching its start again. It must stop
    // after the six it has seen.
    ShuffleAt("f5")->Next = ShuffleAt("c5");
    EXPECT_EQ(ShuffleGroup::VisitConnectedShuffles(ShuffleAt("a5")).size(), 6u) << "a tail that runs into a loop";

    for (const auto& shuffle : Group().Shuffles) {
        shuffle->NextVisualOverride = shuffle->PreviousVisualOverride = {};
    }
    // Opens the ring at both ends. Ending a step twice on such a lane must still leave a5 as its
    // head.
    ShuffleAt("f5")->Next = ShuffleAt("a5")->Prev = {};
    Group().EndShuffle();
    Group().EndShuffle();
    EXPECT_EQ(Group().ShuffleLoopInfos.at(0).Head, ShuffleAt("a5"));

    const IBoardEvent* reversal = Group().SetShuffleDirection(ShuffleDirection::Reverse);
    // The board waits for events such as this one, so a reversal on an open lane has to finish
    // too.
    EXPECT_TRUE(StepUntil([&] { return reversal->IsFinished(); }));
}

TEST_F(ConveyorTest, AGlacierRoundsItsCornersAndLaysItsIceAnewAfterAStep)
{
    Play(BoardWith("conveyor glacier b4-e4-e6-b6-b5"));
    const CellHandle rider = Cell("b4");
    // The numbers count half squares from 1: b4 spans rows 7 and 8 and columns 3 and 4. The ice at
    // r07_c03 is thus its outer corner, and the water at r08_c04 the corner towards the hole in
    // the middle.
    EXPECT_TRUE(rider->Owner().FindDescendant("Ice_r07_c03_ConvexSE"));
    EXPECT_TRUE(Group().Owner().FindChild("Water_r08_c04_ConcaveSE"));
    Swap("c1", "d1");
    EXPECT_EQ(Cell("c4"), rider);
    // The rounded corner belongs to the place, so the cell that left b4 gives it up and the one
    // that arrived there gets it.
    EXPECT_FALSE(rider->Owner().FindDescendant("Ice_r07_c03_ConvexSE"));
    EXPECT_TRUE(Cell("b4")->Owner().FindDescendant("Ice_r07_c03_ConvexSE"));
}

} // namespace
} // namespace Tessarine::View
