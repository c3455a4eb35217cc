/*
 * Runs goals and limits against a fake game and compares what they tell it. A test attaches a rule
 * to the game, raises events such as a destroyed piece or a new move count, and the rule answers
 * through the game's callbacks, which are written down as short strings in order. Goals that count
 * the board also need EvaluateInitialTarget once the board is filled, since their target comes
 * from a census. The order of the strings matters: a win is told before the goal's update, a loss
 * after the limit's.
 */
#include "board/model/ModelCell.h"
#include "board/model/game/IModelGame.h"
#include "content/descriptors/DescriptorSet.h"
#include "content/descriptors/Descriptors.h"
#include "content/levels/GoalDescription.h"
#include "content/levels/LimitDescription.h"
#include "content/maps/LossDescriptions.h"
#include "support/ContentTest.h"

using namespace Tessarine;
using namespace Tessarine::Model;
using testing::ElementsAre;

namespace {

/// Writes down what its goals and limits tell it.
class RecordingGame : public IModelGame {
public:
    // The exchange leaves the list empty, so each check sees only what was reported since the one
    // before.
    std::vector<std::string> TakeReports() { return std::exchange(reports, {}); }
    void Destroy(const Descriptor* kind) { OnDestroyPieceDescriptors(nullptr, DescriptorSet(kind), nullptr, nullptr); }

    const LevelDescription* Level() const override { return nullptr; }
    void ResetFromPOLPurchase() override {}
    FixtureList TakeFixtureCensus(const Descriptor*) const override { return FixtureList(onBoard); }
    PieceList TakePieceCensus(const Descriptor*) const override { return PieceList(onBoard); }

    CellList TakeAlchemyCensus(const std::vector<AlchemyStateDescription>& states) const override
    {
        // Each Gold in the query adds the golden cells to the base count: with 5 on board and 2
        // golden, a query with Gold gives 7 and one without gives 5.
        return CellList(onBoard + std::ranges::count(states, AlchemyStateDescription::Gold) * goldCells);
    }

    void BeginGoal(GoalDescription*, int, int) override {}
    void BeginLimit(LimitDescription*, int, int) override {}
    void UpdateGoal(GoalDescription*, int delta, IBoardEvent*, bool met) override { Report("goal", delta, met); }
    void UpdateLimit(LimitDescription*, int delta, IBoardEvent*, bool warn) override { Report("used", delta, warn); }
    void UpdateLimitTarget(LimitDescription*, int delta, IBoardEvent*, bool) override { Report("allowed", delta); }
    void HoldForWin() override {}
    void WinGame(GoalDescription*, IBoardEvent*, CellSpan) override { reports.push_back("win"); }
    void PendingWinGame(GoalDescription*, IBoardEvent*, CellSpan) override { reports.push_back("pending"); }
    void LoseGame(const LossDescription* loss, bool, IBoardEvent*) override { reports.push_back(loss->Key()); }
    void IncrementScore(int points, IBoardEvent*, CellSpan) override { Report("score", points); }
    int GetLimitRemaining() const override { return 0; }
    int ScoreForMovesLeft() const override { return 500; }
    int ScoreForSecondsLeft() const override { return 50; }

    // One number answers the censuses of fixtures, pieces and cells. Destroy doesn't lower it, so
    // a test sets it before raising the event.
    std::size_t onBoard = 0;
    std::size_t goldCells = 0;

private:
    void Report(std::string_view what, int delta, bool flag = false)
    {
        // The sign is printed even for zero, as in "used +0". The mark "!" means met for a goal
        // and warning for a limit; changes of the allowance drop their flag.
        reports.push_back(fmt::format("{} {:+}{}", what, delta, flag ? "!" : ""));
    }

    std::vector<std::string> reports;
};

class RulesTest : public Testing::ContentTest {
protected:
    template <class Rule>
    Rule& Attach(std::string_view name, int value)
    {
        Rule& rule = Get<Rule>(name);
        // The value is the target of a goal or the size of a limit. Goals that count the board
        // pass 0 here and get their target later.
        rule.AttachToGame(game, value);
        return rule;
    }

    RecordingGame game;
};

TEST_F(RulesTest, ACollectingGoalWinsOnceAndStartsAfreshInTheNextGame)
{
    auto& goal = Attach<GoalDescription>("CollectRed", 2);
    for (const Descriptor* colour :
         {Descriptors::dRed(), Descriptors::dBlue(), Descriptors::dRed(), Descriptors::dRed()}) {
        game.Destroy(colour);
    }
    // The blue piece leaves no trace. The second red reaches the target of 2 and wins; the third
    // is still counted and marked as met, but brings no second win.
    EXPECT_THAT(game.TakeReports(), ElementsAre("goal +1", "win", "goal +1!", "goal +1!"));

    RecordingGame next;
    // Attaching again must clear both the count and the win, or the single red piece below could
    // not win this game.
    goal.AttachToGame(next, 1);
    next.Destroy(Descriptors::dRed());
    EXPECT_THAT(next.TakeReports(), ElementsAre("win", "goal +1!"));
}

TEST_F(RulesTest, ACensusGoalCountsDownFromTheBoardItFinds)
{
    auto& goal = Attach<GoalDescription>("ClearButterflies", 0);
    game.Destroy(Descriptors::dButterfly()); // The board is still being filled.
    game.onBoard = 12;
    // The target becomes 12 and is reported as such. The piece destroyed earlier left no report,
    // because counting starts only here.
    goal.EvaluateInitialTarget();
    game.onBoard = 3;
    // The goal takes a new census instead of subtracting one piece: a single event moves it from
    // 12 to 3, reported as -9. Completed is then 12 - 3 = 9, and 9 of 12 is 0.75.
    game.Destroy(Descriptors::dButterfly());
    EXPECT_EQ(goal.GetDisplayString(3, 0), "3");
    EXPECT_EQ(goal.GetCompletedCounter(), 9);
    EXPECT_FLOAT_EQ(goal.GetPercentComplete(3, 0), 0.75f);
    game.onBoard = 0;
    game.Destroy(Descriptors::dButterfly());
    EXPECT_THAT(game.TakeReports(), ElementsAre("goal +12", "goal -9", "win", "goal -3!"));
}

TEST_F(RulesTest, ABeaconThatIsLitTakesBackNothingThatWasDone)
{
    auto& goal = Attach<GoalDescription>("DimBeacons", 0);
    game.onBoard = 1;
    goal.EvaluateInitialTarget();
    // Two are lit against a target of 1, which would make the completed count 1 - 2 = -1; it is
    // held at 0.
    goal.SetCounter(2, nullptr, {});
    EXPECT_EQ(goal.GetCompletedCounter(), 0);
    goal.SetCounter(0, nullptr, {});
    goal.SetCounter(1, nullptr, {});
    EXPECT_EQ(goal.GetCompletedCounter(), 1) << "once met, it stays met";
}

TEST_F(RulesTest, ACensusGoalWithNothingToClearIsMetAtOnce)
{
    auto& goal = Attach<GoalDescription>("ClearCrystals", 0);
    goal.EvaluateInitialTarget();
    EXPECT_THAT(game.TakeReports(), ElementsAre("win", "goal +0!"));
    // Nothing done out of nothing counts as complete, so no division by the zero target may show
    // through.
    EXPECT_EQ(goal.GetPercentComplete(0, 0), 1.0f);
}

TEST_F(RulesTest, WhatIsGoldFromTheStartIsNotAskedFor)
{
    auto& goal = Attach<GoalDescription>("TurnToGold", 0);
    game.onBoard = 5;
    game.goldCells = 2;
    goal.EvaluateInitialTarget();
    // The two golden cells stay out of the target, which is 5 and not 7. The event below changes
    // no census, hence the +0.
    EXPECT_EQ(goal.InitialTarget, 5);
    game.Destroy(Descriptors::dBlue());
    EXPECT_THAT(game.TakeReports(), ElementsAre("goal +5", "goal +0"));
}

TEST_F(RulesTest, TheScoreGoalLetsPlayGoOn)
{
    auto& goal = Attach<GoalDescription>("ReachScore", 1000);
    game.OnModelScoreChanged(1200, nullptr, {});
    // A score goal reports a pending win where other goals win outright. The surplus over 1000 is
    // still counted.
    EXPECT_THAT(game.TakeReports(), ElementsAre("pending", "goal +1200!"));
    EXPECT_EQ(goal.GetDisplayValue(300, 1000), 1000);
}

TEST_F(RulesTest, AMovesLimitWarnsLosesAndCanBeExtended)
{
    auto& moves = Attach<LimitDescription>("Moves", 20);
    // Events carry totals and reports carry differences. With 20 allowed, the warning begins at
    // 16, not at 15, and using the last move loses right after the update.
    for (const int move : {14, 15, 16, 20}) {
        game.OnMovesChanged(move, nullptr);
    }
    EXPECT_THAT(game.TakeReports(), ElementsAre("used +14", "used +1", "used +1!", "used +4!", "OutOfMoves"));

    // Five moves left warn here, with 20 of 25 used (80 percent), though five left gave no warning
    // at 15 of 20 (75 percent).
    moves.AddToLimit(5);
    EXPECT_EQ(moves.LimitRemaining(), 5);
    // Takes back just the 5 unused moves, so the allowance equals the 20 used and the game is lost
    // again.
    moves.RemoveAllLimits();
    EXPECT_THAT(game.TakeReports(), ElementsAre("allowed +5", "used +0!", "allowed -5", "used +0!", "OutOfMoves"));
}

TEST_F(RulesTest, ASecondsLimitWarnsInItsLastTenSeconds)
{
    Attach<LimitDescription>("Seconds", 60);
    // With 60 allowed, 50 leaves exactly ten seconds and doesn't warn; 51 leaves nine and does.
    for (const int second : {49, 50, 51, 60}) {
        game.OnTimeChanged(second);
    }
    EXPECT_THAT(game.TakeReports(), ElementsAre("used +49", "used +1", "used +1!", "used +9!", "OutOfTime"));
}

TEST_F(RulesTest, APiecesLimitNeverWarnsNorPays)
{
    auto& butterflies = Attach<LimitDescription>("Butterflies", 1);
    EXPECT_FALSE(butterflies.ExchangeLimitForScoreOnWin(nullptr));
    game.Destroy(Descriptors::dButterfly());
    game.Destroy(Descriptors::dDeadButterfly());
    // Two pieces were destroyed, but only one kind uses up this limit. It loses at once, without
    // the "!" of a warning.
    EXPECT_THAT(game.TakeReports(), ElementsAre("used +1", "ButterfliesEscaped"));
}

TEST_F(RulesTest, EachMoveLeftIsExchangedOnce)
{
    auto& moves = Attach<LimitDescription>("Moves", 2);
    EXPECT_TRUE(moves.ExchangeLimitForScoreOnWin(nullptr));
    // The result tells whether more moves are left to exchange, not whether this call paid: the
    // second call scores 500 and returns false, the third does nothing.
    EXPECT_FALSE(moves.ExchangeLimitForScoreOnWin(nullptr));
    EXPECT_FALSE(moves.ExchangeLimitForScoreOnWin(nullptr));
    EXPECT_THAT(game.TakeReports(), ElementsAre("score +500", "used +1", "score +500", "used +1"));
}

TEST_F(RulesTest, NoTunableOrPurchaseLeavesMoreThanAWinCanExchange)
{
    constexpr int LARGEST = std::numeric_limits<int>::max();
    auto& seconds = Attach<LimitDescription>("Seconds", LARGEST);
    EXPECT_EQ(seconds.LimitRemaining(), 9999);
    auto& moves = Attach<LimitDescription>("Moves", 20);
    // The sum of 20 and the largest int would overflow, so the growth is cut to 9979, which brings
    // the allowance to the cap of 9999.
    moves.AddToLimit(LARGEST);
    EXPECT_EQ(moves.LimitRemaining(), 9999);
    EXPECT_THAT(game.TakeReports(), ElementsAre("allowed +9979", "used +0"));
}

TEST_F(RulesTest, ALimitThatOutlivesItsGameThrowsInsteadOfTouchingIt)
{
    auto& moves = Get<LimitDescription>("Moves");
    {
        RecordingGame ended;
        moves.AttachToGame(ended, 10);
    }
    EXPECT_ANY_THROW(moves.AddToLimit(5));
}

} // namespace
