#include "support/board/RandomLevel.h"
#include "support/engine/Environment.h"

#include <gtest/gtest.h>

namespace Testing {
namespace {

constexpr int MAX_FAILURES = 10;

// For a long run, or to replay one level: TESSARINE_RANDOM_MOVES=1000000 TESSARINE_RANDOM_SEED=1 board_tests ...
TEST(RandomPlay, AlwaysSettlesConsistently)
{
    const int wanted = FromEnvironment("TESSARINE_RANDOM_MOVES", 2000);
    int moves = 0;
    int levels = 0;
    int wins = 0;
    int failures = 0;
    for (int seed = FromEnvironment("TESSARINE_RANDOM_SEED", 1); moves < wanted; ++seed, ++levels) {
        try {
            RandomLevel level(seed);
            moves += level.Play();
            TestBoard& table = level.Table();
            wins += table.Game().Won();
            EXPECT_EQ(table.Feedback.Score, table.Game().CurrentScore()) << "seed " << seed;
            EXPECT_EQ(table.Feedback.FinalScore.has_value(), table.Game().Halted()) << "seed " << seed;
        } catch (const std::exception& error) {
            ADD_FAILURE() << "seed " << seed << ": " << error.what();
            ASSERT_LT(++failures, MAX_FAILURES);
        }
    }
    std::printf("%d moves in %d levels, %d of them won\n", moves, levels, wins);
}

// Pinned, so that every build type and every machine must agree. Only a change of the rules may change it.
TEST(RandomPlay, TheSameSeedGivesTheSameGame)
{
    RandomLevel level(7);
    level.Play();
    EXPECT_EQ(level.Table().Game().CurrentScore(), 19245);
    EXPECT_EQ(level.Table().Picture(), R"(
        v v v v v v v v v
        g b o:ToggleTileOn o y g:ToggleTileOff o .:ButtercupFlower b:Wall2
        y b r o b b o p g
        y o o g .:GemCannon^ r g y o
        p:Cage1 p y r y r .:GemSlingshotv b b:FreeSwapTile
        o:Wall1 g:FuseTile g b g p r g p
        r y b p y p p o r
        _ o g g p b .:GemSlingshot< o y
        .:GemSlingshot^ p b y b o r p r
        r b _ y g r b b g)");
}

} // namespace
} // namespace Testing
