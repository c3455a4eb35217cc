/*
 * Checks the shipped campaigns as a player would meet them. One suite enters the levels of a
 * campaign in turn and looks at each start: no match yet, a possible move, goals within reach and
 * rising rewards. The other suites open no board. They read the descriptions and level pictures to
 * see that lessons come one at a time and that side campaigns show nothing the main islands have
 * yet to introduce.
 */
#include "LevelPicture.h"
#include "app/localization/ILocalizer.h"
#include "board/model/ModelBoard.h"
#include "board/model/game/ModelGame.h"
#include "board/model/moves/MoveFinder.h"
#include "content/levels/CampaignDescription.h"
#include "content/levels/GoalDescription.h"
#include "engine/assets/Resources.h"
#include "engine/core/Json.h"
#include "engine/io/Files.h"
#include "launcher/LevelShortcut.h"
#include "shell/hud/Hud.h"
#include "support/ContentTest.h"
#include "support/LevelTest.h"
#include "support/engine/Screenshot.h"
#include "tutorial/DialogSequence.h"

#include <algorithm>
#include <functional>
#include <ranges>
#include <set>

namespace Tessarine {
namespace {

/// Enters each level of one island, from its bundle and with its own goals.
class ShippedLevelsTest : public Testing::LevelTest, public testing::WithParamInterface<std::string> {
protected:
    // Must return void, because ASSERT_TRUE leaves the function with a bare return; the caller
    // turns such a failure into its own. The level passed in is changed: its tutorials and its
    // need for lives are removed, since either could keep the board from starting.
    static void Enter(LevelDescription& level)
    {
        constexpr double SECONDS_FOR_THE_BANNERS = 7;
        level.FUETriggers.clear();
        level.RequiresLives = false;
        EnterLevelDirectly(level);
        ASSERT_TRUE(WaitUntil([&] {
            const auto board = View::ViewBoard::Instance();
            // The board of the level before may still be there and at rest, so the wait also
            // compares the level that the board was made for.
            return board && board->TheLevelDescription == &level && board->IsAtRest();
        }));
        // A hint would nudge two gems out of their places.
        Board().DisableHint();
        StepSeconds(SECONDS_FOR_THE_BANNERS);
        Settle();
    }

    static void ExpectAFairStart()
    {
        // The board has had time to settle without a move, so a score above 0 can only come from
        // gems that matched by themselves.
        EXPECT_EQ(Board().Game().CurrentScore(), 0) << "the picture holds a match";
        EXPECT_GT(Board().Model().MoveFinder().EvaluateBoard(Board().Model().CellCollection()).PossibleMoves, 0);
    }

    static void ExpectWithinReach(const GoalItem& item)
    {
        SCOPED_TRACE(item.Goal->Name());
        EXPECT_FALSE(item.Goal->HasWon) << "there is nothing to clear";
        // Only fixtures are counted. Gems can keep falling in, so their number at the start says
        // nothing about whether a goal can be reached.
        if (item.Goal->Variable == GoalDescription::GoalVariable::CollectFixtures) {
            EXPECT_GE(std::ssize(Board().Game().TakeFixtureCensus(item.Goal->VariableDescriptor)), item.Value);
        }
    }

    static void ExpectThreeStars(const LevelDescription& level)
    {
        ASSERT_EQ(level.ScoreBreaks.size(), 3u);
        // Finds the first neighbours where the left one is not smaller, so reaching the end proves
        // a strict rise. Breaks of 1000, 2000, 2000 would fail.
        EXPECT_EQ(std::ranges::adjacent_find(level.ScoreBreaks, std::greater_equal{}), level.ScoreBreaks.end());
        for (int stars = 1; stars <= 3; ++stars) {
            // Starts by comparing one star with none, so even the first star has to add coins.
            EXPECT_GT(level.GetTotalCoinPayout(stars), level.GetTotalCoinPayout(stars - 1));
        }
        for (const GoalItem& item : level.Goals) {
            if (item.Goal->IsScoreGoal()) {
                // Exactly one star means that the winning score has reached the first break and
                // lies below the second.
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
        // A level that cannot be entered ends the test for its whole campaign, since the checks
        // below would read the wrong board. The other checks let the loop go on, and the trace
        // names the level.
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
            // The last level carries over from one island to the next, so two lessons on the same
            // level fail, and so does an island whose lessons start too early.
            EXPECT_GT(trigger.Level, previous) << trigger.Sequence->Name();
            previous = trigger.Level;
        }
    }
}

/// The kinds of fixtures and mechanisms in a level file.
void AddKinds(const Engine::Json& node, std::set<std::string>& kinds)
{
    for (const auto& [key, value] : node.items()) {
        if (value.is_structured()) {
            // items() names the elements of an array by their position, which is not a kind, so
            // only keys of objects are taken. For example, {"Lock": {"FixtureType": "Ice"}} yields
            // both Lock and Ice.
            kinds.insert(node.is_object() ? key : std::string());
            AddKinds(value, kinds);
        } else if (key == "FixtureType") {
            kinds.insert(value.get<std::string>());
        }
    }
}

std::set<std::string> KindsOn(const LevelDescription& level, std::string_view bundle)
{
    const std::string path = fmt::format("../assets/content/campaign/{}.bundle/{}{}", bundle, level.Name(),
                                         LevelPictures::PICTURE_EXTENSION);
    // The pictures are read from the asset folder, relative to the program and not to the working
    // directory. Calling value() throws if a picture cannot be read, so a wrong path cannot pass
    // for a level without kinds.
    const auto picture = Engine::Files::Read(Engine::Files::Combine(Engine::Files::ProgramDirectory(), path));
    std::set<std::string> kinds;
    AddKinds(Engine::ParseJson(LevelPictures::Expand(picture.value())), kinds);
    return kinds;
}

using LevelPicturesTest = Testing::ContentTest;

TEST_F(LevelPicturesTest, TheFestivalAndTheDailyLevelsHoldNothingThatTheSagaHasYetToBringIn)
{
    std::vector<LevelDescription*> saga;
    for (const char* island : {"Island01", "Island02"}) {
        std::ranges::copy(Get<CampaignDescription>(island).LevelDescriptions, std::back_inserter(saga));
    }
    struct Outing {
        const char* campaign;
        const char* bundle;
        int opensAfter;
    };
    for (const Outing& outing :
         {Outing{"EventIsland", "eventLevels", 26}, Outing{"FirstDailyCampaign", "dailyLevels", 24},
          Outing{"DailyCampaign", "dailyLevels", 24}}) {
        std::set<std::string> known;
        // opensAfter is an index counted from 0, so 26 takes the first 27 levels. The set is built
        // afresh for each outing, as they open at different points.
        for (const LevelDescription* level : saga | std::views::take(outing.opensAfter + 1)) {
            known.merge(KindsOn(*level, "levels"));
        }
        for (const LevelDescription* level : Get<CampaignDescription>(outing.campaign).LevelDescriptions) {
            std::vector<std::string> unknown;
            // Needs both ranges sorted, which std::set guarantees. What remains is the kinds that
            // a player would first meet here.
            std::ranges::set_difference(KindsOn(*level, outing.bundle), known, std::back_inserter(unknown));
            EXPECT_THAT(unknown, testing::IsEmpty()) << level->Name();
        }
    }
}

} // namespace
} // namespace Tessarine
