/*
 * Plays small boards to rest and compares them with a picture of the expected end. Building a
 * TestBoard already plays it: Prepare adds portals or changes fixtures first, then matches, blasts
 * and falls run their course. Later commands need Settle or a number of Frames before the board is
 * read. The first half deals with damage to fixtures, the second with gravity, spawning and
 * portals.
 */
#include "support/board/TestBoard.h"

#include "content/descriptors/Descriptors.h"

#include <gtest/gtest.h>

#include <bit>

namespace Testing {
namespace {

struct BlockerCase {
    // Becomes part of the test's name, so it must be unique and made of letters and digits only.
    const char* Name;
    /// A match that resolves as the board starts.
    const char* Before;
    // The board once it has come to rest.
    const char* After;
};

// The digit after a fixture is its remaining layers, and one hit takes one. In the dirt case Dirt2
// drops to Dirt1 and the Dirt1 on the right vanishes, while the one on the far left does not touch
// the match and stays.
const BlockerCase Blockers[] = {
    {"CrystalLosesALayer", "r:Crystal2 r:Crystal1 r g:Crystal1", ".:Crystal1 . . g:Crystal1"},
    {"WallIgnoresMatches", "r:Wall1 r r", ".:Wall1 . ."},
    {"WallFallsToBlasts", "g:Wall2 rF r r", ".:Wall1 . . ."},
    {"DirtCrumblesBesideAMatch", ".:Dirt1 .:Dirt2 r r r .:Dirt1", ".:Dirt1 .:Dirt1 . . . ."},
    {"BoulderNeedsABlast", ".:Boulder1 r r rF .:Boulder1", ".:Boulder1 . . . ."},
    {"IceGoesWithItsGem", "r:Ice r r", ". . ."},
    {"CageSavesItsGem", "r:Cage2 r r", "r:Cage1 . ."},
    {"FogHidesItsGem", "r:Fog r r", "r:Fog r r"},
    {"FogLiftsBesideAMatch", "g:Fog r r r", "g . . ."},
    {"GlassNeedsItsColor", "r:RedGlass r:BlueGlass r", ". .:BlueGlass ."},
    {"CrumblingTileTakesItsCell", "g:CrumblingTile rS r r x x g g gS", "_ . . . . . . . ."},
    {"GemLeavesACrystal", "bC b b", ".:Crystal1 . ."},
};

class Blocker : public testing::TestWithParam<BlockerCase> {};

TEST_P(Blocker, TakesItsDamage)
{
    EXPECT_EQ(TestBoard(GetParam().Before).Picture(), GetParam().After);
}

INSTANTIATE_TEST_SUITE_P(, Blocker, testing::ValuesIn(Blockers), [](const auto& info) { return info.param.Name; });

TEST(Fixture, AGoalToggleFlipsWithEveryHitUntilItIsTurnedOff)
{
    TestBoard table("r:ToggleTileOn r:ToggleTileOff r");
    EXPECT_FALSE(table.At(0, 0)->Fixture->IsGoal);
    EXPECT_TRUE(table.At(1, 0)->Fixture->IsGoal);

    table.Board.TurnOffGoalTogglesCommand();
    table.Settle();
    // The match had left this tile as no goal. Turning toggles off makes it a goal again and stops
    // it from flipping.
    EXPECT_TRUE(table.At(0, 0)->Fixture->IsGoal);
    EXPECT_FALSE(table.At(0, 0)->Fixture->TogglesGoal);
}

TEST(Fixture, AMatchUnderCoversThatItDoesNotOpenComesToRest)
{
    const char* pictures[] = {
        "r:Bubble r:Bubble r:Bubble",
        "r:Bubble r:Bubble r:Bubble r:Bubble",
        "r r:Bubble r:Bubble r:Bubble",
        "r:ToggleTileOn r:ToggleTileOn r:ToggleTileOn r:ToggleTileOn",
        "r:Bubble r:Bubble r:Bubble r:Bubble r:Bubble",
        "r:Bubble r:Bubble r:Bubble \n r:Bubble g g \n r:Bubble g b",
    };
    // Makes every cover keep damage from its gem and ignore blasts. Only toggles still take match
    // damage, so the gems below stay matched after each hit and could go off again without end.
    const auto armored = [](TestBoard& board) {
        for (const Model::ModelCell* cell : board.Board.ActiveCells()) {
            if (cell->Fixture) {
                cell->Fixture->IsDamageBlocker = true;
                cell->Fixture->TakesMatchDamage = cell->Fixture->TogglesGoal;
                cell->Fixture->TakesDetonationDamage = false;
            }
        }
    };
    for (const char* picture : pictures) {
        EXPECT_NO_THROW(TestBoard(picture, {.Prepare = armored})) << picture;
    }
}

TEST(Fixture, AFlameGemMadeBesideCoversBlastsThemOpen)
{
    // Leaves blasts as the only damage that can open these covers, so a missing cover proves that
    // a blast reached it.
    const auto blastOnly = [](TestBoard& board) {
        for (int x = 1; x < 4; ++x) {
            board.At(x, 0)->Fixture->TakesMatchDamage = false;
        }
    };
    TestBoard table("r r:Bubble r:Bubble r:Bubble", {.Prepare = blastOnly});
    EXPECT_FALSE(table.At(1, 0)->Fixture) << table.Picture();
}

TEST(Fixture, AFuseSetsOffThePowerGemOnItAfterAMove)
{
    TestBoard table("r g:FreeSwapTile x bF:FuseTile x b:FuseTile");
    table.Swap({0, 0}, {1, 0});
    // The fuse sets off only the power gem, which clears the cells on both sides of it. The plain
    // b keeps its place on its own fuse.
    EXPECT_EQ(table.Picture(), "g r:FreeSwapTile . .:FuseTile . b:FuseTile");
}

TEST(Fixture, CanBeDestroyedByDescriptor)
{
    TestBoard table(".:Dirt3 r:Crystal1 .:Dirt1");
    table.Board.DestroyFixturesByDescriptorCommand(Descriptors::dDirt());
    table.Settle();
    // The dirt goes whatever its number of layers, and other fixtures are left alone.
    EXPECT_EQ(table.Picture(), ". r:Crystal1 .");
}

TEST(Gravity, PiecesStopFallingThroughACellThatHasCrumbled)
{
    TestBoard table(R"(
        v
        r:CrumblingTile
        x)");
    // Two blows wear out the tile and the third clears the cell below it, which must then stay
    // empty although the spawner above still works.
    for (const int row : {1, 1, 2}) {
        table.Board.HammerBoostCommand(table.At(0, row));
        table.Settle();
    }
    EXPECT_EQ(table.Picture(), R"(
        v
        _
        .)");
}

TEST(Gravity, NothingComesThroughAPortalWhoseEntranceHasCrumbled)
{
    const auto portal = [](TestBoard& board) { board.AddPortal({0, 2}, {1, 1}); };
    TestBoard table(R"(
        v               g
        r               .
        b:CrumblingTile _)",
                    {.Prepare = portal});
    // Two blows use up the tile at the portal's entrance; the blow after them empties the exit.
    for (int blow = 0; blow < 2; ++blow) {
        table.Board.HammerBoostCommand(table.At(0, 2));
        table.Settle();
    }
    table.Board.HammerBoostCommand(table.At(1, 1));
    table.Settle();
    // The third row is missing because none of its cells is left. The g does not drop into the
    // empty exit either.
    EXPECT_EQ(table.Picture(), R"(
        v g
        x .)");
}

TEST(Gravity, StraightFallsComeBeforeDiagonalOnes)
{
    TestBoard table(R"(
        v _         _
        r .:Bedrock _
        . .         _
        . .         .)",
                    {.Spawns = "g b y p o w"});
    // The first spawned g stays in the left column on top of r. Then b, y and p slip sideways
    // below the bedrock, o rests on top, and w is never needed.
    EXPECT_EQ(table.Picture(), R"(
        v _         _
        o .:Bedrock _
        g p         _
        r b         y)");
}

TEST(Gravity, DiagonalsTakeTurns)
{
    TestBoard table(R"(
        v _ v
        r _ g
        _ . _
        _ . _)");
    // The g lies below the r, so the right side went first and the left side had the next turn.
    EXPECT_EQ(table.Picture(), R"(
        v _ v
        x _ x
        _ r _
        _ g _)");
}

TEST(Gravity, NothingFallsIntoAFrozenCell)
{
    EXPECT_EQ(TestBoard("v \n r \n .:Ice").Picture(), "v \n r \n .:Ice");
}

TEST(Gravity, ASpawnerThatRunsDryLeavesItsCellsEmpty)
{
    // The dot in the spawn list deals no piece, so one r has to do for two cells.
    TestBoard table("v \n . \n .", {.Spawns = "r ."});
    EXPECT_EQ(table.Picture(), "v \n . \n r");
}

TEST(Gravity, PortalsCarryPiecesAcrossTheBoard)
{
    const auto portal = [](TestBoard& board) { board.AddPortal({0, 2}, {2, 1}); };
    TestBoard table(R"(
        v _ _
        g _ .
        r _ .)",
                    {.Spawns = "b y", .Prepare = portal});
    // The r goes through first and falls to the bottom, g follows it, and the spawned b and y fill
    // up behind them.
    EXPECT_EQ(table.Picture(), R"(
        v _ _
        y _ g
        b _ r)");
}

TEST(Gravity, ALoopOfPortalsComesToRestWhereverItsGapsAre)
{
    constexpr int HEIGHT = 5;
    const auto loop = [](TestBoard& board) { board.AddPortal({0, HEIGHT - 1}, {0, 0}); };
    // Tries all 32 fillings of the column, one bit for each row: 5 is binary 101 and puts pieces
    // in rows 0 and 2.
    for (unsigned filled = 0; filled < 1u << HEIGHT; ++filled) {
        BoardPicture::Words column;
        for (int y = 0; y < HEIGHT; ++y) {
            column.push_back({filled >> y & 1 ? "x" : "."});
        }
        TestBoard table(BoardPicture(column), {.Prepare = loop});
        table.Frames(200);

        // Counted only after a long run, since pieces may circle for a while before the loop is
        // stopped. From here on no fall may be added.
        const int falls = table.CountRecorded("Fall");
        table.Frames(50);
        EXPECT_EQ(table.CountRecorded("Fall"), falls) << filled;
        // Stopping the loop must neither lose nor add a piece.
        EXPECT_EQ(std::ranges::count_if(table.Board.ActiveCells(), &Model::ModelCell::Piece), std::popcount(filled));
    }
}

TEST(Gravity, ALoopOfPortalsAndSlopesComesToRest)
{
    // Closes a circle for the single gem: it slides down left to the entrance, comes out at the
    // top right and slides back to the middle.
    const auto portal = [](TestBoard& board) { board.AddPortal({0, 2}, {2, 0}); };
    EXPECT_NO_THROW(TestBoard(R"(
        . _ .
        . r _
        . _ _)",
                              {.Prepare = portal}));
}

TEST(Gravity, APortalThatWasClosedToEndALoopOpensAgainAfterTheNextCommand)
{
    // Two pieces in three linked cells always leave a gap to fall into, so the loop only rests
    // once its portal is closed.
    TestBoard table(". \n r \n g", {.Prepare = [](TestBoard& board) { board.AddPortal({0, 2}, {0, 0}); }});
    const auto playOn = [&table] { table.Frames(200); };
    playOn();
    const int falls = table.CountRecorded("Fall");

    table.Board.ReverseShuffleDirectionCommand();
    playOn();
    // New falls show that the portal is open again.
    EXPECT_GT(table.CountRecorded("Fall"), falls);
}

} // namespace
} // namespace Testing
