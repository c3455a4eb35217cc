/*
 * Plays whole levels on small boards and checks when a game is won or lost and what its final
 * score is. Each test builds its own TestBoard with goals and limits, makes swaps or moves the
 * clock, then reads the game and the recorded feedback. The fixture serves for its constructor,
 * which registers the game types before a board is built.
 */
#include "board/model/ModelTest.h"

#include "content/levels/LimitDescription.h"
#include "content/maps/LossDescriptions.h"

namespace Testing {
namespace {

using GameOfALevel = ModelTest;

/// A red, a green and a blue match, each one swap away.
constexpr const char* THREE_MOVES = "r r y r _ g g y g _ b b y b";

// Puts the red from 3 into the y's place at 2, which completes cells 0 to 2.
void MatchRed(TestBoard& table)
{
    table.Swap({3, 0}, {2, 0});
}

void MatchGreen(TestBoard& table)
{
    table.Swap({8, 0}, {7, 0});
}

TEST_F(GameOfALevel, IsWonWithItsLastGoalAndPaysForTheMovesLeft)
{
    TestBoard table(THREE_MOVES,
                    {.Goals = {Goal("CollectRed", 3), Goal("CollectGreen", 3)}, .Limits = {Limit("Moves", 5)}});
    // Swapping two reds matches nothing, so it must not use up a move.
    table.Swap({0, 0}, {1, 0});
    EXPECT_EQ(table.Game().PlayerMove(), 0);
    MatchRed(table);
    EXPECT_FALSE(table.Game().Won());
    const int perMatch = table.Game().CurrentScore();

    MatchGreen(table);
    EXPECT_TRUE(table.Feedback.Won);
    // Both matches score alike, and two of the five moves are used, which leaves three to pay for.
    EXPECT_EQ(table.Feedback.FinalScore, 2 * perMatch + 3 * table.Game().ScoreForMovesLeft());
    EXPECT_EQ(table.Game().Limits().front().Limit->FinalCounter, 2);

    // Once the game is won, neither score nor board may change any more.
    table.Game().IncrementScore(1, nullptr, {});
    EXPECT_EQ(table.Game().CurrentScore(), table.Feedback.FinalScore);
    EXPECT_FALSE(table.Game().BoardHammerBoostCommand(table.At(10, 0)));
}

TEST_F(GameOfALevel, TimeThatRunsOutOnAnIdleBoardEndsItAtOnce)
{
    TestBoard table(THREE_MOVES, {.Goals = {Goal("CollectRed", 3)}, .Limits = {Limit("Seconds", 100)}});
    table.Host.OnGameTimeChanged(100);
    EXPECT_TRUE(table.Game().Lost());
    table.Settle();
    EXPECT_EQ(table.Feedback.Loss, LossDescriptions::OutOfTime());
}

TEST_F(GameOfALevel, TimeThatRunsOutBehindASwapThatDoesNothingStillEndsIt)
{
    TestBoard table("r r y r:Ice _ g g y g", {.Goals = {Goal("CollectRed", 3)}, .Limits = {Limit("Seconds", 100)}});
    ASSERT_TRUE(table.BeginSwap(table.At(3, 0), table.At(2, 0)));
    table.Host.OnGameTimeChanged(100);
    // This swap would match the greens, but it comes after the time is up and is refused, though
    // the game is not yet marked as lost.
    EXPECT_FALSE(table.BeginSwap(table.At(8, 0), table.At(7, 0)));
    table.Frames(30);
    EXPECT_TRUE(table.Game().Lost());
}

TEST_F(GameOfALevel, AScoreGoalPlaysToTheLimitAndItsScoreBecomesFinal)
{
    TestBoard table(THREE_MOVES, {.Goals = {Goal("ReachScore", 1)}, .Limits = {Limit("Moves", 2)}});
    Model::CellList where;
    table.Game().OnWinGame.Add(&table, [&](const Model::IModelGame::Outcome& win) {
        where.assign(win.Participants.begin(), win.Participants.end());
    });
    MatchRed(table);
    // The first match does not end the level although the goal is only one point: a score goal
    // waits for the last move.
    EXPECT_FALSE(table.Game().Won());
    MatchGreen(table);
    table.Frames(30);
    EXPECT_TRUE(table.Feedback.Won);
    EXPECT_EQ(table.Feedback.FinalScore, table.Game().CurrentScore());
    EXPECT_THAT(where, testing::ElementsAre(table.At(8, 0), table.At(7, 0))) << "the last move, not the goal's";
}

TEST_F(GameOfALevel, BoughtMovesTurnALossIntoAWin)
{
    TestBoard table(THREE_MOVES, {.Goals = {Goal("CollectGreen", 3)}, .Limits = {Limit("Moves", 1)}});
    MatchRed(table);
    EXPECT_EQ(table.Feedback.Loss, LossDescriptions::OutOfMoves());
    EXPECT_TRUE(table.Game().ScoreFinalized());

    // The limit grows before the game resumes, so the green match has moves to draw on.
    table.Game().Limits().front().Limit->AddToLimit(5);
    table.Game().ResetFromPOLPurchase();
    MatchGreen(table);
    EXPECT_TRUE(table.Feedback.Won);
    EXPECT_FALSE(table.Game().Lost());
    EXPECT_EQ(table.Feedback.FinalScore, table.Game().CurrentScore());
}

} // namespace
} // namespace Testing
