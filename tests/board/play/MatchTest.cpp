/*
 * Checks which gem a match leaves behind, how the first deal avoids matches, and when a swap is
 * accepted. The shapes are a table run as one parameterized test that swaps two cells and compares
 * the settled board. The other tests build their own boards, and those that start with a match
 * have it cleared during construction.
 */
#include "support/board/TestBoard.h"

#include <gtest/gtest.h>

namespace Testing {
namespace {

struct SwapCase {
    // Becomes the last part of the test's name, so it must be unique and hold only letters, digits
    // and underscores.
    const char* Name;
    const char* Before;
    Position From;
    Position To;
    const char* After;
};

// The v cells refill with stones, which match nothing, so the new stones show how many cells each
// column lost. In the first case the bottom row becomes r r r and clears, g b y drop one row, and
// three stones follow.
const SwapCase Shapes[] = {
    {"Three",
     R"(
        v v v
        g b r
        r r y)",
     {2, 1},
     {2, 2},
     R"(
        v v v
        x x x
        g b y)"},
    {"FourAcross",
     R"(
        v v v v
        g b r g
        r r y r)",
     {2, 1},
     {2, 2},
     R"(
        v v v  v
        x x y  x
        g b rF g)"},
    {"FourDown",
     R"(
        v v
        r x
        y r
        r x
        r x)",
     {1, 2},
     {0, 2},
     R"(
        v  v
        x  x
        x  y
        x  x
        rF x)"},
    {"Square",
     R"(
        v v v
        r r x
        r y r)",
     {2, 2},
     {1, 2},
     R"(
        v v  v
        x x  x
        x rF y)"},
    {"Corner",
     R"(
        v v v v
        x r x x
        x r x x
        r y r r)",
     {0, 3},
     {1, 3},
     R"(
        v v  v v
        x x  x x
        x x  x x
        y rS x x)"},
    {"Tee",
     R"(
        v v v
        x r x
        r y r
        x r x
        x r x)",
     {1, 1},
     {1, 2},
     R"(
        v v  v
        x x  x
        x x  x
        x y  x
        x rS x)"},
    {"Five",
     R"(
        v v v v v
        x x r x x
        r r y r r)",
     {2, 1},
     {2, 2},
     R"(
        v v v v v
        x x y x x
        x x H x x)"},
    {"TwoAtOnce",
     R"(
        v v v
        g g r
        r r g)",
     {2, 1},
     {2, 2},
     R"(
        v v v
        x x x
        x x x)"},
    {"Cascade",
     R"(
        v v v v
        x x g x
        x g r x
        r r x g)",
     {2, 2},
     {2, 3},
     R"(
        v v v v
        x x x x
        x x g x
        x g x g)"},
    {"NoMatchSwapsBack",
     R"(
        v v v
        r g r)",
     {0, 1},
     {1, 1},
     R"(
        v v v
        r g r)"},
};

class MatchShape : public testing::TestWithParam<SwapCase> {};

TEST_P(MatchShape, LeavesItsGem)
{
    TestBoard table(GetParam().Before);
    table.Swap(GetParam().From, GetParam().To);
    EXPECT_EQ(table.Picture(), GetParam().After);
}

// The prefix is left empty, and the lambda replaces the running number with the name of the case.
INSTANTIATE_TEST_SUITE_P(, MatchShape, testing::ValuesIn(Shapes), [](const auto& info) { return info.param.Name; });

TEST(Match, SixInALineMakeADarkCube)
{
    TestBoard table(R"(
        v v v v v v
        r r r r r r)");
    // No swap marks a place for the cube here, and it appears in the first cell of the line.
    EXPECT_EQ(table.Picture(), R"(
        v v v v v v
        K x x x x x)");
}

TEST(Match, TheFirstDealAvoidsMatchesAndBlockedCells)
{
    // The third cell draws r twice and refuses it, as it would complete r r r, then takes the g.
    // The fourth gets the next r, and the empty cell draws nothing.
    TestBoard table("? ? ? ? .", {.Spawns = "r r r r g r"});
    EXPECT_EQ(table.Picture(), "r r g r .");
}

TEST(Match, ADealThatCannotAvoidMatchesKeepsItsLastDraw)
{
    // Every draw is r, so the deal has to give up trying, and the match it leaves is then cleared.
    TestBoard table("? ? ?", {.Spawns = "r"});
    EXPECT_EQ(table.Destroyed(), "* * *");
}

TEST(Swap, IsRefusedForDiagonalsAndBusyCells)
{
    TestBoard table(R"(
        r g
        b y)");
    EXPECT_FALSE(table.BeginSwap(table.At(0, 0), table.At(1, 1)));
    EXPECT_TRUE(table.BeginSwap(table.At(0, 0), table.At(1, 0)));
    // One update starts the accepted swap, which makes its cells busy and blocks the next one.
    table.Board.Update();
    EXPECT_FALSE(table.BeginSwap(table.At(0, 0), table.At(0, 1)));
}

TEST(Swap, FixturesBendTheRules)
{
    struct Case {
        const char* Before;
        const char* After;
        int MovesUsed;
    };
    // Without a match a swap is undone and costs nothing. A FreeSwapTile keeps it at the price of
    // a move, but needs a piece on both sides and no ice. Moving a gem into an empty GemPocket is
    // free.
    const Case cases[] = {
        {"r g", "r g", 0},
        {"r g:FreeSwapTile", "g r:FreeSwapTile", 1},
        {"r .:GemPocket", ". r:GemPocket", 0},
        {"r .:FreeSwapTile", "r .:FreeSwapTile", 0},
        {"r:Ice g:FreeSwapTile", "r:Ice g:FreeSwapTile", 0},
    };
    for (const Case& swap : cases) {
        TestBoard table(swap.Before);
        table.Swap({0, 0}, {1, 0});
        EXPECT_EQ(table.Picture(), swap.After);
        EXPECT_EQ(table.Board.LastMoveSubmitted(), swap.MovesUsed) << swap.Before;
    }
}

} // namespace
} // namespace Testing
