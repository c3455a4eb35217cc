/*
 * Plays whole games on small boards: winning, losing, buying moves back, automatic scrambles, the
 * last hurrah and the finale. Goals and limits are passed to the TestBoard, swaps drive the game,
 * and the outcome is read from Feedback or Game. The last hurrah tests need no goal, as they start
 * the command directly and check that it always comes to an end.
 */
#include "support/board/TestBoard.h"

#include "content/descriptors/Descriptors.h"
#include "content/levels/LimitDescription.h"
#include "content/maps/LossDescriptions.h"

#include <gtest/gtest.h>

namespace Testing {
namespace {

BoardPicture AfterLastHurrah(const char* before)
{
    TestBoard table(before);
    table.Board.LastHurrahCommand();
    // A single update has to carry the whole last hurrah through, however many passes it needs.
    table.Board.Update();
    EXPECT_TRUE(table.Board.LastHurrah.IsCompleted()) << "within one update";
    table.Settle();
    return table.Picture();
}

TEST(LastHurrah, SetsOffEverySpecialGem)
{
    // The flame clears columns 0 to 2 and the T5 clears 4 to 6, which leaves the stone in column 3
    // and the last g.
    EXPECT_EQ(AfterLastHurrah("x rF x x x T5 x g"), ". . . x . . . g");
    // The two cubes take different colors, r and g, so only b remains.
    EXPECT_EQ(AfterLastHurrah("H H r g b r g b"), ". . . . b . . b");
    EXPECT_EQ(AfterLastHurrah("K _ _ r g r b"), ". _ _ . g . b");
    EXPECT_EQ(AfterLastHurrah("H x H x"), ". . . .");
}

TEST(LastHurrah, WearsBlockersDownButEndsWhenAPassChangesNothing)
{
    // The cage is worn down over several passes until the rF can go off. A GemPocket does not
    // wear, and a K with no colored gem has no target, so those boards stay as they are.
    EXPECT_EQ(AfterLastHurrah("rF:Cage2 x g"), ". . g");
    EXPECT_EQ(AfterLastHurrah("rF:GemPocket x g"), "rF:GemPocket x g");
    EXPECT_EQ(AfterLastHurrah("K x"), "K x");
}

TEST(LastHurrah, EndsEvenWhenSpecialGemsKeepFallingIn)
{
    // The one spawn is repeated for every refill, so waiting until no special gem is left would
    // never end.
    TestBoard table("v _ _ \n rF _ g", {.Spawns = "rF"});
    table.Board.LastHurrahCommand();
    table.Settle();
    EXPECT_TRUE(table.Board.LastHurrah.IsCompleted());
}

TEST(LastHurrah, EndsEvenWhenEveryRefillMatches)
{
    // Once the flame has cleared the three columns, each refill is r r r and matches again.
    TestBoard table("v v v _ _ \n rF g b _ g", {.Spawns = "r"});
    table.Board.LastHurrahCommand();
    table.Board.Update();
    EXPECT_TRUE(table.Board.LastHurrah.IsCompleted());
}

// Three groups kept apart by gaps, so each can be matched without disturbing the others. Moving
// the last gem of a group one cell left completes it.
constexpr const char* THREE_MOVES = "r r g r _ b b g b _ y y g y";

TEST(Game, IsWonWithItsGoalAndPaysForTheMovesLeft)
{
    TestBoard table(THREE_MOVES, {.Goals = {Goal("CollectRed", 3)}, .Limits = {Limit("Moves", 5)}});
    table.Swap({3, 0}, {2, 0});
    EXPECT_TRUE(table.Feedback.Won);
    // One match of three pays 60, and the four moves left of five pay 250 each, 1060 in all.
    EXPECT_EQ(table.Feedback.FinalScore, 60 + 4 * 250);
    EXPECT_EQ(table.Feedback.Score, table.Feedback.FinalScore);
    EXPECT_FALSE(table.BeginSwap(table.At(8, 0), table.At(7, 0)));
}

TEST(Game, GoesOnAfterALastHurrahAndALossAsIfNeitherHadBeen)
{
    TestBoard table("r r g r _ bM b g b _ y y g y",
                    {.Goals = {Goal("ReachScore", 200)}, .Limits = {Limit("Moves", 1)}});
    table.Swap({3, 0}, {2, 0});
    // Stops the test here if the game is not lost, as buying back makes sense only after a loss.
    // The first match gives 60 of the 200 needed.
    ASSERT_TRUE(table.Game().Lost());

    table.Game().Limits()[0].Limit->AddToLimit(1);
    table.Game().ResetFromPOLPurchase();
    EXPECT_FALSE(table.Board.LastHurrah.HasStarted());
    table.Swap({8, 0}, {7, 0});
    EXPECT_TRUE(table.Feedback.Won);
    // The second match adds 60 and the moustache 150, so 270 passes the goal. The bought move is
    // used up and pays nothing.
    EXPECT_EQ(table.Feedback.FinalScore, 2 * 60 + 150) << "with the moustache's bonus";
}

TEST(Game, TheLastMoveCanStillWin)
{
    TestBoard table(THREE_MOVES, {.Goals = {Goal("CollectRed", 3)}, .Limits = {Limit("Moves", 1)}});
    table.Swap({3, 0}, {2, 0});
    EXPECT_TRUE(table.Feedback.Won);
}

TEST(Game, IsLostOutOfMovesAndCanBeBoughtBack)
{
    TestBoard table(THREE_MOVES, {.Goals = {Goal("CollectBlue", 3)}, .Limits = {Limit("Moves", 1)}});
    // This gives r g r r, which is no match, so the only move is still there for the next swap.
    table.Swap({1, 0}, {2, 0});
    EXPECT_FALSE(table.Game().Lost()) << "a swap that matches nothing is free";
    table.Swap({3, 0}, {2, 0});
    EXPECT_EQ(table.Feedback.Loss, LossDescriptions::OutOfMoves());

    table.Game().Limits()[0].Limit->AddToLimit(5);
    table.Game().ResetFromPOLPurchase();
    table.Swap({8, 0}, {7, 0});
    EXPECT_TRUE(table.Feedback.Won);
}

TEST(Game, AScoreGoalPlaysOnUntilTheLimit)
{
    TestBoard table(THREE_MOVES, {.Goals = {Goal("ReachScore", 10)}, .Limits = {Limit("Moves", 2)}});
    table.Swap({3, 0}, {2, 0});
    // The first match already scores 60 against a goal of 10, but play goes on until both moves
    // are spent.
    EXPECT_FALSE(table.Game().Halted());
    table.Swap({8, 0}, {7, 0});
    EXPECT_TRUE(table.Feedback.Won);
}

TEST(Game, TimeRunsOutOnAnIdleBoard)
{
    TestBoard table(THREE_MOVES, {.Goals = {Goal("CollectRed", 3)}, .Limits = {Limit("Seconds", 1)}});
    table.Frames(70);
    EXPECT_EQ(table.Feedback.Loss, LossDescriptions::OutOfTime());
}

TEST(Game, CanEndWithoutAnyLimit)
{
    TestBoard table(THREE_MOVES, {.Goals = {Goal("CollectRed", 3)}});
    table.Swap({3, 0}, {2, 0});
    EXPECT_EQ(table.Feedback.FinalScore, 60);
}

TEST(Game, ScramblesABoardWithoutMovesAndIsLostWhenThatCannotHelp)
{
    // Three reds are enough to arrange a move. The hopeless board below has only two of them and
    // no three of any other color, so no order of its gems can help.
    TestBoard stuck("r g b r y p r", {.Goals = {Goal("CollectRed", 9)}});
    EXPECT_TRUE(stuck.FindMove());
    EXPECT_EQ(stuck.Host.AutomaticScrambles, 1);

    TestBoard hopeless("r g b r y p", {.Goals = {Goal("CollectRed", 9)}});
    EXPECT_FALSE(hopeless.FindMove());
    hopeless.Settle();
    EXPECT_EQ(hopeless.Feedback.Loss, LossDescriptions::NoMoreScrambles());
}

TEST(Game, AScrambledBoardRestsThoughALoopOfPortalsCouldTurnOn)
{
    // Gems leaving the foot of column 0 reappear at the top of column 1, so a scramble can set
    // them falling again.
    const auto loop = [](TestBoard& board) { board.AddPortal({0, 3}, {1, 0}); };
    TestBoard table("r b \n r r \n . b \n . .", {.Spawns = ".", .Goals = {Goal("CollectRed", 9)}, .Prepare = loop});
    EXPECT_TRUE(table.FindMove());
    EXPECT_LT(table.Host.AutomaticScrambles, 3);
}

TEST(Game, TheLastSuperBoostPlaysOnceMoreAfterTheWin)
{
    TestBoard table("r r g r _ y _ p", {.Goals = {Goal("CollectRed", 3)}});
    table.Board.RainDeerCommand(&table.Game(), {}, true);
    table.Board.BlazingSteedCommand(&table.Game(), {Descriptors::dBaseGem()}, true);
    table.Settle();
    table.Swap({3, 0}, {2, 0});
    EXPECT_EQ(table.CountRecorded("RainDeer"), 1);
    // Both boosts play once when used. Only the one used last is repeated after the win.
    EXPECT_EQ(table.CountRecorded("BlazingSteed"), 2);
    EXPECT_TRUE(table.Feedback.FinalScore);
}

TEST(Game, TheFinaleClearsTheBoardAndPausesIt)
{
    TestBoard table("r g:Cage2 T5 .:Bedrock");
    table.Board.DoASlamDunk(nullptr);
    table.Settle();
    // Cage, T5 and Bedrock go as well, so nothing is left in any cell.
    EXPECT_EQ(table.Picture(), ". . . .");
    EXPECT_TRUE(table.Board.IsPaused());
}

} // namespace
} // namespace Testing
