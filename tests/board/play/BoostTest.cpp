/*
 * Runs boost and scramble commands on small boards drawn as text and compares what is left with
 * another drawing. Most tests build a TestBoard, submit a command on its Board, let it settle and
 * then read the picture, the destroyed cells or a census. The animal tests hold the flight open
 * instead and move the animal by hand, so that the cells still waiting for their change can be
 * read between two arrivals. Chance is handled by fixed seeds, by loops over seeds, or by boards
 * that leave one possible outcome.
 */
#include "board/transitions/boosts/BoostTargets.h"
#include "engine/util/Random.h"
#include "support/board/TestBoard.h"

#include "board/model/GameElementParameters.h"
#include "board/model/spawning/FixtureDefinition.h"
#include "content/descriptors/Descriptors.h"
#include "support/board/RuleAssets.h"

#include <gtest/gtest.h>

namespace Testing {
namespace {

using Model::PowerUpRatio;

// The cast gives callers a signed number to compare with plain int literals.
int Count(const TestBoard& table, const Descriptor* descriptor)
{
    return static_cast<int>(table.Board.TakePieceCensus(descriptor).size());
}

/// Plays until the animal of a super boost hovers at its start.
void AwaitAnimal(TestBoard& table)
{
    // Must be set before the frames run, or the flight could finish by itself during them.
    table.Actions.HoldFlights = true;
    table.Frames(10);
}

/// Moves the animal there, and answers a star for each piece that has yet to show its change.
std::string WaitingAfter(TestBoard& table, int x, int y)
{
    table.Actions.Flight.OnArrived(x, y);
    // The board needs a frame to react to the arrival before the busy flags are read.
    table.Frame();
    std::string waiting;
    for (const Model::ModelCell* cell : table.Board.ActiveCells()) {
        // The marks follow the order of ActiveCells, row by row from the top, so a board two cells
        // wide gives two marks for each row.
        waiting += cell->IsBusy() ? '*' : '.';
    }
    return waiting;
}

TEST(Boost, TheHammersTakeOneCellOrNine)
{
    TestBoard table(R"(
        x x x x x
        x x x x x
        x x x x x)");
    // Positions are column, then row. The nine cells around (0, 1) are cut to six by the left
    // edge.
    table.Board.MegaHammerBoostCommand(table.At(0, 1));
    table.Board.HammerBoostCommand(table.At(4, 0));
    table.Settle();
    EXPECT_EQ(table.Destroyed(), R"(
        * * . . *
        * * . . .
        * * . . .)");
}

TEST(Boost, PiecesAndFixturesCanBePlacedAndPromoted)
{
    TestBoard table("r g b:Wall2");
    table.Board.AppendDescriptorCommand(table.At(0, 0), Descriptors::dStarGem());
    table.Board.PlaceCommand(table.At(1, 0), BoardPicture::PieceFor("H"));
    table.Board.PlaceFixturesCommand({table.At(2, 0)}, &Rule<Model::FixtureDefinition>("Crystal2"));
    table.Settle();
    EXPECT_EQ(table.Picture(), "rS H b:Crystal2");
}

TEST(Boost, SwappedCellsTakeAllTheyHoldAndMatchWhereTheyLand)
{
    TestBoard table("r r g:Crystal2 b r");
    // The crystal travels with its g to column 4, while the r from there lands in column 2 and
    // completes r r r.
    table.Board.SwapCellsCommand({table.At(2, 0), table.At(4, 0)});
    table.Settle();
    EXPECT_EQ(table.Picture(), ". . . b g:Crystal2");
}

TEST(Boost, FallingGemsOfOneColorGetMoustaches)
{
    const auto moustaches = [](TestBoard& board) {
        board.Board.DropAppendDescriptors = {{Descriptors::dRed(), Descriptors::dMoustache()}};
    };
    // The third spawn is red too, but it already carries a flame and gets no moustache.
    TestBoard table("v v v \n . . .", {.Spawns = "r g rF", .Prepare = moustaches});
    EXPECT_EQ(table.Picture(), "v v v \n rM g rF");
}

TEST(Boost, TheTimeMachineTicksWithoutSpendingAMove)
{
    TestBoard table("T3 x");
    table.Board.TimeMachineCommand();
    table.Settle();
    EXPECT_EQ(table.Picture(), "T2 x");
    EXPECT_EQ(table.Board.LastMoveSubmitted(), 0);
}

TEST(Boost, TheMagnetPullsButterfliesDownAndGroundsThoseStuckAtTheTop)
{
    TestBoard table(R"(
        v  v
        rB gB
        x  .:Bedrock
        x  _
        x  _
        x  _)");
    table.Board.ButterflyMagnetCommand(0);
    table.Settle();
    // The rB sinks from row 1 to row 4, one above the bottom. The gB has Bedrock right below it
    // and cannot sink, so it stays as a plain g.
    EXPECT_EQ(table.Picture(), R"(
        v  v
        x  g
        x  .:Bedrock
        x  _
        rB _
        x  _)");
}

TEST(Boost, TheDetonatorSetsOffTheStruckPowerGems)
{
    TestBoard table("x rF x g _ H _ r yP");
    table.Board.DetonatorCommand({Descriptors::dFlameGem(), Descriptors::dHyperCube()});
    table.Settle();
    // The flame takes the stones on both sides, and the H takes the r across a gap. The yP is of
    // neither listed kind, so it stays.
    EXPECT_EQ(table.Picture(), ". . . g _ . _ . yP");
    EXPECT_EQ(table.CountRecorded("ApplyEffect"), 2);
}

TEST(Scramble, AlwaysLeavesAMoveAndSparesWhatItMust)
{
    for (int seed = 0; seed < 20; ++seed) {
        TestBoard table(R"(
            r     g b  y
            p:Ice o wB r
            x     x r  x)",
                        {.Seed = seed});
        table.Board.ScrambleCommand({Descriptors::dButterfly()}, true);
        table.Settle();
        // Red is the only color with three gems here. A scramble that happens to line them up
        // clears them all, and then no move need be left.
        const bool matchedAlready = Count(table, Descriptors::dRed()) == 0;
        EXPECT_TRUE(matchedAlready || table.FindMove()) << table.Picture();
        EXPECT_EQ(table.Picture().Rows[1][0], "p:Ice");
        EXPECT_EQ(table.Picture().Rows[1][2], "wB");
    }
}

TEST(Scramble, BringsGemsFromOutOfSightIntoAMoveInSight)
{
    // In the last case the top r could drop into the center to make r r r, but the center is
    // hidden, so that move does not count and a scramble is due.
    const std::pair<const char*, std::vector<Position>> cases[] = {
        {"r _ r _ r \n g b y o p", {{0, 0}, {2, 0}, {4, 0}}},
        {"r g b g y \n r b r g r", {{0, 0}, {1, 0}, {2, 0}, {3, 0}, {4, 0}}},
        {"g r b \n r o r \n y p w", {{1, 1}}},
    };
    for (const auto& [picture, hidden] : cases) {
        const auto hide = [&hidden](TestBoard& board) {
            for (const Position position : hidden) {
                board.At(position)->OffScreen = true;
            }
        };
        // Nine reds are more than any of these boards holds, so the goal cannot be met before the
        // checks.
        TestBoard table(picture, {.Goals = {Goal("CollectRed", 9)}, .Prepare = hide});
        EXPECT_TRUE(table.FindMove()) << table.Picture();
        EXPECT_EQ(table.Host.AutomaticScrambles, 1) << picture;
    }
}

TEST(Scramble, SeedsAnLInALineAndPutsACubeBesideAColor)
{
    TestBoard line("r g r b r");
    line.Board.ScrambleCommand({}, true);
    line.Settle();
    EXPECT_EQ(line.Picture().Rows[0][0], "r");
    EXPECT_TRUE(line.FindMove());

    // Stones match nothing, so with one colored gem the only possible move is the cube next to it.
    TestBoard cube("x x r x H");
    cube.Board.ScrambleCommand({}, true);
    cube.Settle();
    EXPECT_EQ(cube.Picture(), "H r x x x");
}

TEST(Scramble, TheMicroScramblerShufflesItsSquareEvenWithoutAMoveToMake)
{
    TestBoard table("r g b y");
    table.Board.MicroScrambleCommand(table.At(0, 0), {});
    table.Settle();
    // The square around column 0 covers only columns 0 and 1, so b and y keep their places.
    EXPECT_EQ(table.Picture(), "g r b y");
}

TEST(Scramble, AMatchThatItMakesCountsOnlyOnceItHasBeenSeen)
{
    TestBoard table("r r g r r g r r", {.Goals = {Goal("CollectRed", 99)}});
    // Lives outside the handler, so the test can keep the cell held until it chooses to finish.
    GetBoardFinishActionDelegate letItBeSeen;
    table.Board.GetBoardIdleCommand({table.At(0, 0)}, [&](IViewAction*, GetBoardFinishActionDelegate onFinish) {
        letItBeSeen = std::move(onFinish);
        return true;
    });
    table.Board.ScrambleCommand({}, true);
    table.Frames(100);
    EXPECT_EQ(table.CountRecorded("CombineGroup"), 1) << "four in a row, which start to merge at once";
    EXPECT_EQ(table.Feedback.GoalProgress, 0);

    letItBeSeen();
    table.Settle();
    EXPECT_GT(table.Feedback.GoalProgress, 0);
}

TEST(SuperBoost, TheSteedLightsTheBottomRowsColumnByColumn)
{
    TestBoard table(R"(
        r g
        b y
        g:Ice rB
        y b)");
    table.Board.BlazingSteedCommand(nullptr, {Descriptors::dButterfly()}, true);
    AwaitAnimal(table);
    // The three bottom rows are lit, except for the iced g and the butterfly named in the list.
    // The model already shows the flames while the animal still hovers at its start.
    EXPECT_EQ(table.Picture(), R"(
        r     g
        bF    yF
        g:Ice rB
        yF    bF)");
    EXPECT_EQ(table.Actions.Flight.SpawnPos, glm::vec3(-5, -2, 0));
    // At column -1 all four lit cells still wait. At column 0 those of the left column are done
    // and only the right column waits.
    EXPECT_EQ(WaitingAfter(table, -1, 2), "..**..**");
    EXPECT_EQ(WaitingAfter(table, 0, 2), "...*...*");

    table.Actions.FlightAction->FinishAction();
    table.Settle();
}

TEST(SuperBoost, TheStarwhalConvertsAsManyAsItMayRowByRow)
{
    TestBoard few("r g b y p");
    few.Board.StarwhalCommand(nullptr, {{}, 3, Descriptors::dStarGem()});
    few.Settle();
    EXPECT_EQ(Count(few, Descriptors::dStarGem()), 3);

    TestBoard all("r \n g \n b");
    // Nine are asked for but three cells exist, so all convert. With the animal at row 1 only the
    // top cell still waits, which shows that it works upward.
    all.Board.StarwhalCommand(nullptr, {{}, 9, Descriptors::dStarGem()});
    AwaitAnimal(all);
    EXPECT_EQ(WaitingAfter(all, 0, 1), "*..");
}

TEST(SuperBoost, TheStarwhalMayChooseAnyCell)
{
    TestBoard table("r g b");
    // Seeded after the board is built, so the draws do not depend on what the setup used. Fifty
    // fair draws would miss one of three cells about five times in a billion.
    Engine::Random::Seed(1);
    Model::CellSet chosen;
    for (int draw = 0; draw < 50; ++draw) {
        chosen.AddRange(Model::SelectNRandomCellsFromSet(table.Board.ActiveCells(), 1, {}));
    }
    EXPECT_EQ(chosen.size(), 3u);
}

TEST(SuperBoost, TheDeersRainReachesTheBlueGemsOnASlant)
{
    TestBoard table(R"(
        b r  b
        r bB r
        b r  b)");
    table.Board.RainDeerCommand(nullptr, {Descriptors::dButterfly()}, true);
    AwaitAnimal(table);
    // Only the four corner gems are marked, as the blue butterfly in the center is spared.
    EXPECT_EQ(Count(table, Descriptors::dRaindeerDamage()), 4);
    EXPECT_EQ(WaitingAfter(table, 4, 0), "*.*...*.*");
    // The rain trails the animal: column 0 is reached only when the animal is at column 5, past
    // the edge of the board.
    EXPECT_EQ(WaitingAfter(table, 5, 0), "..*.....*");
}

TEST(SuperBoost, ThePhoenixPrefersAColorWithEnoughGems)
{
    for (int seed = 0; seed < 5; ++seed) {
        // Four reds against two greens, one yellow and one blue: only red can supply three,
        // whatever the seed.
        TestBoard table("g r y r g r b r", {.Seed = seed});
        table.Board.PhoenixGemCommand(nullptr, 3);
        table.Settle();
        EXPECT_EQ(std::ranges::count(table.Picture().Rows[0], "rP"), 3);
        EXPECT_EQ(Count(table, Descriptors::dDiagonalDetonator()), 3);
    }
}

TEST(SuperBoost, TheMysteryGemFollowsItsWeightsAndNeedsAnEligiblePiece)
{
    // A weight of zero must never be drawn, which leaves the dark cube as the one outcome.
    const std::vector<PowerUpRatio> darkCubeOnly{{PowerUpRatio::BoostEnum::StarGem, 0},
                                                 {PowerUpRatio::BoostEnum::DarkCube, 2}};
    // Iced pieces are not eligible. In the second board nothing else is there, so the command must
    // end without a change.
    for (const auto& [before, after] : {std::pair{"r:Ice g", "r:Ice K"}, std::pair{"r:Ice .", "r:Ice ."}}) {
        TestBoard table(before);
        table.Board.MysteryGemCommand(nullptr, {}, darkCubeOnly);
        table.Settle();
        EXPECT_EQ(table.Picture(), after);
    }
}

TEST(SuperBoost, TheBullTramplesThreeRowsButNoDarkCube)
{
    TestBoard table(R"(
        g x x  x x
        x x x  x x
        x x bF x x
        x K x  x H
        x x x  x x
        x x x  x g)");
    table.Board.WildBullCommand(nullptr, table.At(0, 3));
    table.Settle();
    // Rows 2 to 4 are trampled and the bF adds three cells of row 1. The g in two corners lie
    // outside both and go through the cubes' reach for a color.
    EXPECT_EQ(table.Destroyed(), R"(
        * . . . .
        . * * * .
        * * * * *
        * * * * *
        * * * * *
        . . . . *)");

    TestBoard dark("x K x");
    dark.Board.WildBullCommand(nullptr, dark.At(0, 0));
    dark.Settle();
    EXPECT_EQ(dark.Picture(), ". K .");
}

TEST(SuperBoost, WaitsForItsAnimalAndActsEvenWhenThatFailsToLoad)
{
    TestBoard table("r g");
    // Must be set before the command, so that its request is kept instead of answered.
    table.Host.HoldDownloads = true;
    table.Board.BlazingSteedCommand(nullptr, {}, true);
    table.Settle();
    EXPECT_EQ(table.Picture(), "r g");

    // A null result stands for a failed load, and the gems are lit all the same.
    table.Host.Downloads.at(0)(nullptr);
    table.Settle();
    EXPECT_EQ(table.Picture(), "rF gF");
}

TEST(SuperBoost, ADownloadMayOutlastTheLevel)
{
    auto table = std::make_unique<TestBoard>("r g");
    table->Host.HoldDownloads = true;
    table->Board.BlazingSteedCommand(nullptr, {}, true);
    table->Settle();
    // Copied out first, since nothing may be read through table after the reset. The callback then
    // has to notice by itself that its board is gone.
    const StandInHost::LoadCallback finish = table->Host.Downloads.at(0);
    table.reset();
    EXPECT_NO_FATAL_FAILURE(finish(nullptr));
}

} // namespace
} // namespace Testing
