#include "app/localization/ILocalizer.h"
#include "board/model/ModelBoard.h"
#include "board/model/game/ModelGame.h"
#include "board/model/moves/MoveFinder.h"
#include "content/levels/CampaignDescription.h"
#include "content/levels/GoalDescription.h"
#include "engine/assets/Resources.h"
#include "launcher/LevelShortcut.h"
#include "shell/hud/Hud.h"
#include "support/ContentTest.h"
#include "support/LevelTest.h"
#include "support/engine/Screenshot.h"
#include "tutorial/DialogSequence.h"

#include <algorithm>
#include <functional>

namespace Tessarine {
namespace {

/// Enters each level of one island, from its bundle and with its own goals.
class ShippedLevelsTest : public Testing::LevelTest, public testing::WithParamInterface<std::string> {
protected:
    static void Enter(LevelDescription& level)
    {
        constexpr double SECONDS_FOR_THE_BANNERS = 7;
        level.FUETriggers.clear();
        level.RequiresLives = false;
        EnterLevelDirectly(level);
        ASSERT_TRUE(WaitUntil([&] {
            const auto board = View::ViewBoard::Instance();
            return board && board->TheLevelDescription == &level && board->IsAtRest();
        }));
        // A hint would nudge two gems out of their places.
        Board().DisableHint();
        StepSeconds(SECONDS_FOR_THE_BANNERS);
        Settle();
    }

    static void ExpectAFairStart()
    {
        EXPECT_EQ(Board().Game().CurrentScore(), 0) << "the picture holds a match";
        EXPECT_GT(Board().Model().MoveFinder().EvaluateBoard(Board().Model().CellCollection()).PossibleMoves, 0);
    }

    static void ExpectWithinReach(const GoalItem& item)
    {
        SCOPED_TRACE(item.Goal->Name());
        EXPECT_FALSE(item.Goal->HasWon) << "there is nothing to clear";
        if (item.Goal->Variable == GoalDescription::GoalVariable::CollectFixtures) {
            EXPECT_GE(std::ssize(Board().Game().TakeFixtureCensus(item.Goal->VariableDescriptor)), item.Value);
        }
    }

    static void ExpectThreeStars(const LevelDescription& level)
    {
        ASSERT_EQ(level.ScoreBreaks.size(), 3u);
        EXPECT_EQ(std::ranges::adjacent_find(level.ScoreBreaks, std::greater_equal{}), level.ScoreBreaks.end());
        for (int stars = 1; stars <= 3; ++stars) {
            EXPECT_GT(level.GetTotalCoinPayout(stars), level.GetTotalCoinPayout(stars - 1));
        }
        for (const GoalItem& item : level.Goals) {
            if (item.Goal->IsScoreGoal()) {
                EXPECT_EQ(level.GetStarsEarned(item.Value), 1) << "the score that wins must earn the first star";
            }
        }
    }
};

TEST_P(ShippedLevelsTest, LoadAndStart)
{
    BootToTitle();
    ASSERT_TRUE(WaitUntil([] { return Hud::Instance()->FinishedLoadingTitleScreenSequence(); }));
    const auto& levels = Engine::Resources::Get<CampaignDescription>(GetParam()).LevelDescriptions;
    ASSERT_FALSE(levels.empty());

    for (LevelDescription* level : levels) {
        SCOPED_TRACE(level->Name());
        ASSERT_NO_FATAL_FAILURE(Enter(*level));
        Testing::Screenshot(level->Name());

        ExpectAFairStart();
        std::ranges::for_each(level->Goals, ExpectWithinReach);
        ExpectThreeStars(*level);
        EXPECT_THAT(level->Title(), testing::Not(testing::HasSubstr(ILocalizer::MISSING_PREFIX)));
    }
}

INSTANTIATE_TEST_SUITE_P(Campaigns, ShippedLevelsTest,
                         testing::Values("Island01", "Island02", "Island03", "Island04", "EventIsland",
                                         "FirstDailyCampaign", "DailyCampaign"),
                         [](const auto& info) { return info.param; });

using SagaLessonsTest = Testing::ContentTest;

TEST_F(SagaLessonsTest, AWinBringsOneAtMost)
{
    int previous = 0;
    for (const char* island : {"Island01", "Island02", "Island03", "Island04"}) {
        for (const FUETrigger& trigger : Get<CampaignDescription>(island).GetFueTriggerList()) {
            EXPECT_GT(trigger.Level, previous) << trigger.Sequence->Name();
            previous = trigger.Level;
        }
    }
}

} // namespace
} // namespace Tessarine
