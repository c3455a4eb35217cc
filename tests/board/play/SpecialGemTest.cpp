/*
 * Each test lays out a small TestBoard from a picture of words, sets gems off by a swap, a command
 * or a match already standing at the start, and compares what is left or destroyed with a second
 * picture. Positions are zero-based, column first, so {2, 3} is the third square of the fourth
 * row. Commands given straight to the board are followed by Settle before anything is read. The
 * table of blasts drives one parameterized test, and the tests after it cover pairs, cubes, chains
 * and bombs.
 */
#include "support/board/TestBoard.h"

#include <gtest/gtest.h>

namespace Testing {
namespace {

// The middle of the seven by seven board, with three squares on every side, so that a pattern
// shows whole before the edge cuts it.
constexpr Position CENTER{3, 3};

/// Seven by seven stones with some words put in.
BoardPicture Stones(std::initializer_list<std::pair<Position, std::string>> words)
{
    // Rows come first, so a word for {2, 3} lands in rows[3][2]. When a position is given twice,
    // the later word wins.
    BoardPicture::Words rows(7, std::vector<std::string>(7, "x"));
    for (const auto& [position, word] : words) {
        rows[position.Y][position.X] = word;
    }
    return BoardPicture(rows);
}

struct Blast {
    // Becomes the end of the test's name, so it must be unique in the table and hold only letters,
    // digits or underscores.
    const char* Name;
    const char* Gem;
    /// Swapped into the gem from its left; without one the gem is set off alone.
    const char* Partner;
    // Compared as text with the board's own picture of destroyed squares, where a star marks a
    // square that was hit.
    const char* Destroyed;
};

// The partner starts at {2, 3} and the gem at {3, 3}, and the swap exchanges them. A pattern may
// therefore centre on either square: the diagonals of PhoenixWithHypercube cross in column 2,
// where the cube ends up, and not in column 3.
const Blast Blasts[] = {
    {"Flame", "rF", nullptr, R"(
        . . . . . . .
        . . . . . . .
        . . * * * . .
        . . * * * . .
        . . * * * . .
        . . . . . . .
        . . . . . . .)"},
    {"Star", "rS", nullptr, R"(
        . . . * . . .
        . . . * . . .
        . . . * . . .
        * * * * * * *
        . . . * . . .
        . . . * . . .
        . . . * . . .)"},
    {"Phoenix", "rP", nullptr, R"(
        * . . . . . *
        . * . . . * .
        . . * . * . .
        . . . * . . .
        . . * . * . .
        . * . . . * .
        * . . . . . *)"},
    {"Rain", "bR", nullptr, R"(
        . . . . . . .
        . . . . . . .
        . . . . . . .
        . . . * . . .
        . . . * . . .
        . . . * . . .
        . . . * . . .)"},
    {"FlameWithFlame", "rF", "gF", R"(
        . . . . . . .
        . * * * * * .
        . * * * * * .
        . * * * * * .
        . * * * * * .
        . * * * * * .
        . . . . . . .)"},
    {"FlameWithStar", "rF", "gS", R"(
        . . * * * . .
        . . * * * . .
        * * * * * * *
        * * * * * * *
        * * * * * * *
        . . * * * . .
        . . * * * . .)"},
    {"StarWithStar", "rS", "gS", R"(
        * . . * . . *
        . * . * . * .
        . . * * * . .
        * * * * * * *
        . . * * * . .
        . * . * . * .
        * . . * . . *)"},
    {"PhoenixWithHypercube", "H", "rP", R"(
        . . . . . * .
        * . . . * . .
        . * . * . . .
        . . * * . . .
        . * . * . . .
        * . . . * . .
        . . . . . * .)"},
    {"RainWithDarkCube", "K", "bR", R"(
        . * * * . . .
        . * * * . . .
        . * * * * . .
        . * * * * * .
        . * * * * . .
        . * * * . . .
        . * * * . . .)"},
};

class SpecialGem : public testing::TestWithParam<Blast> {};

TEST_P(SpecialGem, HitsItsPattern)
{
    const Blast& blast = GetParam();
    TestBoard table(Stones({{CENTER, blast.Gem}, {{2, 3}, blast.Partner ? blast.Partner : "x"}}));
    if (blast.Partner) {
        table.Swap({2, 3}, CENTER);
    } else {
        table.Board.DeleteOneCommand(table.At(CENTER));
        table.Settle();
    }
    EXPECT_EQ(table.Destroyed(), blast.Destroyed);
}

// With an empty prefix the tests are called, for example, SpecialGem.HitsItsPattern/Flame.
INSTANTIATE_TEST_SUITE_P(, SpecialGem, testing::ValuesIn(Blasts), [](const auto& info) { return info.param.Name; });

// Runs all 36 ordered pairs of the six gems, each with itself included. A pair must go off as one
// joint detonation, count as one move, and leave neither piece on the board.
TEST(SpecialSwap, EveryPairOfSpecialGemsCombinesEitherWayRound)
{
    const std::string specials[] = {"rF", "gS", "yP", "bR", "H", "K"};
    for (const std::string& dragged : specials) {
        for (const std::string& partner : specials) {
            SCOPED_TRACE(dragged + " into " + partner);
            TestBoard table(Stones({{{2, 3}, dragged}, {CENTER, partner}}));
            // The pieces are taken before the swap, because afterwards these squares no longer
            // lead to them.
            const Model::PieceList pair{table.At(2, 3)->Piece, table.At(CENTER)->Piece};
            table.Swap({2, 3}, CENTER);
            EXPECT_EQ(table.CountRecorded("SwapDetonation"), 1);
            EXPECT_EQ(table.Board.LastMoveSubmitted(), 1);
            EXPECT_FALSE(pair[0]->Owner || pair[1]->Owner);
        }
    }
}

TEST(SpecialSwap, CubesTakeTheirPartnersColor)
{
    struct Case {
        const char* Before;
        const char* After;
    };
    // In the first case H is swapped with the red at 1, so the reds at 3 and 5 go as well and only
    // g and b stay. With rF the remaining reds at 4 and 6 turn into flame gems that do not go off,
    // while the g at 2 falls to the blast beside it.
    const Case cases[] = {
        {"H r g r b r", ". . g . b ."},        {"r H g r b r", ". . g . b ."}, {"K r g b r b", ". . . b . b"},
        {"H rF g b r g r", ". . . b rF g rF"}, {"H H g r b y", ". . . . . ."}, {"K H g r b y", ". . . . . ."},
    };
    for (const Case& swap : cases) {
        TestBoard table(swap.Before);
        table.Swap({0, 0}, {1, 0});
        EXPECT_EQ(table.Picture(), swap.After) << swap.Before;
    }
}

// The plain red gem shares neither row nor column with the star, so it survives to show its change
// into rS. The x in the star's row is hit across the gap.
TEST(SpecialSwap, AHypercubeWithAStarMakesStarsOfItsColor)
{
    TestBoard table(R"(
        H rS _ x
        _ _  _ r)");
    table.Swap({0, 0}, {1, 0});
    EXPECT_EQ(table.Picture(), R"(
        . . _ .
        _ _ _ rS)");
}

// No move is made, as the three reds already match. The flame at {2, 1} clears columns 1 to 3 of
// rows 0 to 2 and so reaches the star at {3, 2}, which clears its row and column. Squares such as
// {3, 1} lie in both blasts, yet just two detonations are recorded.
TEST(Detonation, SpreadsFromGemToGemAndTakesEachOnce)
{
    TestBoard table(R"(
        x x x  x
        r r rF x
        x x x  gS
        x x x  x)");
    EXPECT_EQ(table.Destroyed(), R"(
        . * * *
        * * * *
        * * * *
        . . . *)");
    EXPECT_EQ(table.CountRecorded("GemDetonation"), 2);
}

// The blue gem stands first but is a special one, so the cube takes green from square 1 and clears
// both greens.
TEST(Detonation, AHammeredCubeBorrowsTheFirstPlainColor)
{
    TestBoard table("bF g r H g r");
    table.Board.HammerBoostCommand(table.At(3, 0));
    table.Settle();
    EXPECT_EQ(table.Picture(), "bF . r . . r");
}

// Neither swap lines up three gems, yet each counts as a move: T2 becomes T1, and the swap back
// brings it to zero. The blast then covers the three by three squares around {3, 1}.
TEST(Bomb, CountsMovesAndThenGoesOff)
{
    TestBoard table(R"(
        r g:FreeSwapTile x x  x
        x x              x T2 x
        x x              x x  x)");
    table.Swap({0, 0}, {1, 0});
    EXPECT_EQ(table.Picture().Rows[1][3], "T1");
    table.Swap({0, 0}, {1, 0});
    EXPECT_EQ(table.Destroyed(), R"(
        . . * * *
        . . * * *
        . . * * *)");
}

// The star clears its row around the bomb, whose count stays at 5. Only the direct hammer blow
// removes it.
TEST(Bomb, WithstandsBlastsButNotTheHammer)
{
    TestBoard table("rS x T5 x");
    table.Board.HammerBoostCommand(table.At(0, 0));
    table.Settle();
    EXPECT_EQ(table.Picture(), ". . T5 .");
    table.Board.HammerBoostCommand(table.At(2, 0));
    table.Settle();
    EXPECT_EQ(table.Picture(), ". . . .");
}

} // namespace
} // namespace Testing
