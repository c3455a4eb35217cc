/*
 * Checks the goal cells and the star meter by feeding them progress directly, without matching any
 * gems. UpdateGoal adds an amount to a goal and TriggerOnScoreUpdated sets the total score; the
 * widgets then catch up over the following frames. For this reason the tests step before they
 * read, or collect the texts frame by frame.
 */
#include "BoostTest.h"

#include "app/flow/IGameStateProvider.h"
#include "board/view/GameStateProxy.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "level/widgets/LimitCell.h"
#include "level/widgets/StarMeter.h"
#include "tutorial/CellHighlightController.h"

using namespace Tessarine;
using namespace Testing;

namespace {

class LevelWidgetsTest : public BoostTest {
protected:
    static LimitCell& GoalCell() { return *Engine::FindObject("OneGoal")->FindInChildren<LimitCell>(); }

    template <class Part>
    static Part& OfMeter(std::string_view path)
    {
        return *StarMeter::Instance()->Owner().FindChild(path)->Find<Part>();
    }
};

TEST_F(LevelWidgetsTest, AGoalCellCountsDownOneByOneAndEndsInACheckmark)
{
    SetRules({"CollectRed:3"}, {"Moves:9"});
    PlayWithBoosts(PLAIN_BOARD);
    // Four updates of 1 go to a goal of 3, and the last two carry the flag for a finished goal.
    // The surplus one must not take the number to -1.
    for (int update = 1; update <= 4; ++update) {
        Board().GameStateProxy().UpdateGoal(Level().Goals[0].Goal, 1, update >= 3);
    }
    std::vector<std::string> shown;
    for (int frame = 0; frame < 60; ++frame, Step()) {
        if (shown.empty() || shown.back() != GoalCell().Quantity->Text()) {
            shown.push_back(GoalCell().Quantity->Text());
        }
    }
    EXPECT_THAT(shown, testing::ElementsAre("3", "2", "1", "0"));
    EXPECT_TRUE(GoalCell().Owner().FindChild("Checkmark")->IsActiveSelf());
    EXPECT_FALSE(GoalCell().Quantity->Owner().IsActiveSelf());
}

TEST_F(LevelWidgetsTest, HoldingAGoalPointsOutItsCells)
{
    SetRules({"CollectRed:30"}, {"Moves:9"});
    PlayWithBoosts(PLAIN_BOARD);
    Press(Engine::ScreenCenterOf(GoalCell().Owner()));
    StepSeconds(1);
    EXPECT_TRUE(CellHighlightController::Instance()->IsShowingHighlights());
    Screenshot("goal-held");
    Release();
    Step();
    EXPECT_FALSE(CellHighlightController::Instance()->IsShowingHighlights());
}

TEST_F(LevelWidgetsTest, HoldingAGoalThatCountsNoKindOfCellStillExplainsIt)
{
    SetRules({"ReachScore:9000"}, {"Moves:9"});
    PlayWithBoosts(PLAIN_BOARD);
    // The 60 points are there to show that the text keeps to the full 9000 and does not turn into
    // 8940.
    Board().GameStateProxy().UpdateGoal(Level().Goals[0].Goal, 60, false);
    StepSeconds(1);
    Press(Engine::ScreenCenterOf(*Engine::FindObject("ScoreGoal/Goal1")));
    StepSeconds(1);
    Screenshot("goal-held-score");
    EXPECT_EQ(TextOf("BoardText"), "Score 9000 points") << "as the cell says, whatever has been made of it";

    Board().GameStateProxy().UpdateGoal(Level().Goals[0].Goal, 60, false);
    StepSeconds(0.2);
    EXPECT_EQ(Engine::FindObject("BoardText")->LocalScale().x, 1) << "and stays, though more is made meanwhile";
}

TEST_F(LevelWidgetsTest, AHeldGoalSpeaksOnceItsNumberHasCounted)
{
    SetRules({"CollectRed:30"}, {"Moves:9"});
    PlayWithBoosts(PLAIN_BOARD);
    // Twelve updates arrive at once while the cell counts them off singly. The hold has to wait
    // for that, so the text says 30 - 12 = 18.
    for (int update = 0; update < 12; ++update) {
        Board().GameStateProxy().UpdateGoal(Level().Goals[0].Goal, 1, false);
    }
    Press(Engine::ScreenCenterOf(GoalCell().Owner()));
    ASSERT_TRUE(StepUntil([] { return CellHighlightController::Instance()->IsShowingHighlights(); }, 3));
    EXPECT_EQ(TextOf("BoardText"), "Collect 18 red gems");
}

TEST_F(LevelWidgetsTest, TheMeterEarnsEachStarAtItsThreshold)
{
    Level().ScoreBreaks = {1000, 2000, 4000};
    PlayWithBoosts(PLAIN_BOARD);
    // The rows stand on both sides of the thresholds: 999 earns nothing and 1000 the first star,
    // 3999 still has two, and 9000 is past the last one with the fill stopping at 1. Scores are
    // totals, not additions.
    for (const auto& [score, stars, fill] :
         {std::tuple(999, 0, 0.28), {1000, 1, 0.28}, {3999, 2, 0.94}, {9000, 3, 1.0}}) {
        App::GameState().TriggerOnScoreUpdated(score);
        StepSeconds(3);
        Screenshot(fmt::format("meter-{}", score));
        EXPECT_NEAR(OfMeter<Engine::Image>("Fill").FillAmount(), fill, 0.001);
        for (int star = 1; star <= 3; ++star) {
            EXPECT_EQ(OfMeter<Engine::Image>(fmt::format("Star{}/Gold", star)).IsEnabled(), star <= stars) << score;
        }
    }
}

} // namespace
