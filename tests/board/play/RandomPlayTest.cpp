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

// Pinned, so that every build type and every machine must agree. Only a change of the rules or a new fixture may change
// it.
TEST(RandomPlay, TheSameSeedGivesTheSameGame)
{
    RandomLevel level(7);
    level.Play();
    EXPECT_EQ(level.Table().Game().CurrentScore(), 18075);
    EXPECT_EQ(level.Table().Picture(), R"(
        v v v v v v v v v
        b o p:WhiteGlass p r b:WhiteGlass g r o:Cage2
        y r r b g g o p b
        o p p y .:GemCannon^ p p y r:CrumblingTile
        g:ToggleTileOff g:ToggleTileOn y o b g .:GemSlingshotv y o:Cage2
        p:GreenGlass y o g p r o p p:YellowGlass
        y p g g o r b b r
        _ b o o p g .:GemSlingshot< b p
        .:GemSlingshot^ y g p y o b g b
        b r _ p r b r p r)");
}

} // namespace
} // namespace Testing
