/*
 * Checks the calendar rules behind the daily challenge, the question and the chicken by moving a
 * clock that the tests control. Tests set or advance the time, step some seconds so that the
 * managers can react, and then read the state. Schedules are edited in place through references,
 * so a changed start date or loop flag affects the next lookup.
 */
#include "FeaturesTest.h"

#include "content/levels/CampaignDescription.h"
#include "content/levels/LevelDescription.h"
#include "engine/scene/Time.h"
#include "engine/time/Clock.h"
#include "engine/ui/Label.h"
#include "features/constellations/ConstellationUnlockables.h"
#include "features/rewards/chicken/SurpriseChickenManager.h"
#include "features/rewards/daily/DailyChallengesManager.h"
#include "features/rewards/daily/DailyChallengesNotifications.h"
#include "features/rewards/daily/DailyTimer.h"
#include "features/rewards/daily/QuestionOfTheDayManager.h"
#include "features/rewards/loot/SurpriseLootTableItems.h"
#include "features/rewards/loot/SurpriseLootTablesData.h"
#include "support/PlayerTest.h"

namespace {

using namespace Tessarine;
using Engine::Clock;
using Engine::DateTime;
using Engine::TimeSpan;

class DailyTest : public Testing::FeaturesTest {
protected:
    // With local time five hours behind UTC, the two midnights differ, so a rule that used the UTC
    // date would show up. The offset is set before the boot.
    DailyTest()
    {
        Clock::SetZoneOffset(TimeSpan::FromHours(-5));
        BootToTitle();
    }

    static void SetLocalTime(DateTime local) { Clock::SetUtcNow(Clock::ToUtc(local)); }
    static DailyChallengesManager& Challenges() { return *DailyChallengesManager::Instance(); }
    static QuestionOfTheDayManager& Questions() { return *QuestionOfTheDayManager::Instance(); }
    std::size_t ReminderCount() { return Phone().Notifications().Scheduled().size(); }
};

TEST_F(DailyTest, LocalMidnightRenewsTheDailyFeaturesOnce)
{
    int resets = 0;
    Testing::Listener listener;
    DailyChallengesManager::OnResetPrize().Add(&listener, [&] { ++resets; });
    const SurpriseLootTableDescription& prizes = *SurpriseLootTableItems::DailyChallengeLootTable();
    // Stores a visible selection now, so that finding it empty later proves that the reset cleared
    // it.
    prizes.GetPersistedVisibleLoot(true);
    Questions().SetQuestionAnswered();
    Profile().GetLevelProgress().SetLastDailyChallengePlayDate();
    const QuestionDescription* question = Questions().GetCurrentQuestion();
    const LevelDescription* level = Challenges().GetCurrentLevel();

    // Starts five seconds before midnight. Three seconds later it is still two seconds to go; the
    // six after that end four seconds into the new day.
    Clock::Advance(DailyTimer::GetLocalTimeToTomorrow() - TimeSpan::FromSeconds(5));
    StepSeconds(3);
    EXPECT_EQ(resets, 0);
    EXPECT_TRUE(Questions().HasAnsweredQuestionToday());
    EXPECT_EQ(Profile().GetLevelProgress().GetDailyChallengeAttempts(), 1);

    StepSeconds(6);
    EXPECT_EQ(resets, 1);
    EXPECT_FALSE(Questions().HasAnsweredQuestionToday());
    EXPECT_NE(Questions().GetCurrentQuestion(), question);
    EXPECT_NE(Challenges().GetCurrentLevel(), level);
    EXPECT_EQ(Profile().GetLevelProgress().GetDailyChallengeAttempts(), 0);
    EXPECT_THAT(prizes.GetPersistedTableData().visibleLootKeys, testing::IsEmpty());

    // While game time stands still the new date must go unnoticed, and the reset follows once it
    // runs again. Adding a month keeps the day's number, so comparing that number alone would miss
    // the change.
    Engine::Time::SetScale(0);
    Clock::SetUtcNow(Clock::UtcNow().AddMonths(1));
    StepSeconds(3);
    EXPECT_EQ(resets, 1);
    Engine::Time::SetScale(1);
    StepSeconds(3);
    EXPECT_EQ(resets, 2) << "the same day of another month is another day";
}

TEST_F(DailyTest, AWonChallengeIsNewWhenItsDayComesRoundAgain)
{
    const LevelDescription* level = Challenges().GetCurrentLevel();
    Profile().GetLevelProgress().OnWonLevel(level->SceneFilename, 0, 9000, 3, LevelType::DailyChallenge);
    // The day advances before the first comparison, because the level is still the current one at
    // the start. The loop ends when the schedule comes round to it, and the three seconds let each
    // day's reset run.
    do {
        Clock::Advance(TimeSpan::FromDays(1));
        StepSeconds(3);
    } while (Challenges().GetCurrentLevel() != level);
    EXPECT_FALSE(Profile().GetLevelProgress().HasWonLevel(level->SceneFilename));
}

TEST_F(DailyTest, TheCountdownShowsTheTimeToMidnight)
{
    // Five seconds, one minute and one hour remain until midnight.
    SetLocalTime(DateTime(2031, 3, 1, 22, 58, 55));
    const auto label = Build(R"({"Label": {}, "DailyTimerText": {"timerText": "."}})")->Find<Engine::Label>();
    EXPECT_EQ(label->Text(), "01:01:05");
}

TEST_F(DailyTest, TheFirstDaysComeFromTheFirstUseCampaignUnlessADatedOneHasPriority)
{
    DailyChallengesDescription& schedule = DailyChallengesManager::DailyChallenges();
    DailyChallengeCampaignDescription& dated = schedule.CampaignDescriptions.at(0);
    const auto& levels = dated.campaign->LevelDescriptions;
    const auto& firstLevels = schedule.FUECampaignDescription.campaign->LevelDescriptions;
    // Uses 23:00 local time, which is 04:00 UTC on the next day, so counting days in UTC would
    // pick the wrong level. The clock stays at the chosen day after the call.
    const auto levelOn = [](int day) {
        SetLocalTime(DateTime(2031, 3, 1, 23, 0, 0).AddDays(day));
        return Challenges().GetCurrentLevel();
    };
    const int count = static_cast<int>(levels.size());
    dated.startDate = {1, 3, 2031};
    // The day before the start has no level. While the campaign loops, day count + 2 wraps round
    // to index 2; without the loop, day count is the first with nothing left.
    EXPECT_EQ(levelOn(-1), nullptr);
    EXPECT_EQ(levelOn(count + 2), levels[2]);
    dated.loop = false;
    EXPECT_EQ(levelOn(count), nullptr);
    EXPECT_EQ(levelOn(0), levels[0]);

    // The clock still shows day 0 from the last lookup, so the first-use campaign begins on that
    // day.
    Inventory().Unlock(ConstellationUnlockables::DailyChallengesFeatureUnlock());
    EXPECT_EQ(levelOn(0), firstLevels[0]);
    EXPECT_EQ(firstLevels[0]->levelType, LevelType::DailyChallenge);
    // After the first-use levels the dated campaign takes over at the index for that date, not at
    // its beginning.
    EXPECT_EQ(levelOn(static_cast<int>(firstLevels.size())), levels.at(firstLevels.size()));
    dated.hasPriorityOverFUE = true;
    EXPECT_EQ(levelOn(0), levels[0]);

    // A level's place in the dated campaign is added to 10000, so index 2 gives 10002. A first-use
    // level gives -1.
    EXPECT_EQ(DailyChallengesManager::GetEventLevelIndex(levels[2]), 10002);
    EXPECT_EQ(DailyChallengesManager::GetEventLevelIndex(firstLevels[0]), -1);
}

TEST_F(DailyTest, OnlyAPlayerOnTheWayToTheGrandPrizeIsReminded)
{
    // Other reminders may already be scheduled, so the counts are compared with this number.
    const std::size_t others = ReminderCount();
    const LevelDescription& ordinary = *Metagame().DescriptionFromIndex(1);
    DailyChallengesNotifications::HandleGamePlayed(ordinary);
    EXPECT_EQ(ReminderCount(), others);

    DailyChallengesNotifications::HandleGamePlayed(*Challenges().GetCurrentLevel());
    EXPECT_EQ(ReminderCount(), others + 2);
    EXPECT_EQ(Profile().GetLevelProgress().GetDailyChallengeAttempts(), 1);

    // Fills the progress up to the grand prize. Even an ordinary game then withdraws the two
    // reminders.
    for (int win = 0; win < DailyChallengesManager::DailyChallenges().levelsForGrandPrize; ++win) {
        Profile().GetLevelProgress().AddDailyChallengeProgress();
    }
    DailyChallengesNotifications::HandleGamePlayed(ordinary);
    EXPECT_EQ(ReminderCount(), others);
}

TEST_F(DailyTest, AQuestionCampaignAsksOnItsStartDateButPaysFromTheDayAfter)
{
    QuestionCampaignDescription& campaign = QuestionOfTheDayManager::QuestionSchedule().CampaignDescriptions.at(0);
    // Day, month, year: the same date as DateTime(2031, 3, 1).
    campaign.startDate = {1, 3, 2031};
    campaign.loop = false;
    SetLocalTime(DateTime(2031, 3, 1, 0, 0, 0));
    EXPECT_EQ(Questions().GetCurrentQuestion(), campaign.campaign->QuestionDescriptions[0]);
    // On the start date there is a question but no loot table; the table appears at the next local
    // midnight.
    EXPECT_EQ(Questions().GetCurrentCampaign().lootTable, nullptr);
    SetLocalTime(DateTime(2031, 3, 2, 0, 0, 0));
    EXPECT_EQ(Questions().GetCurrentCampaign().lootTable, SurpriseLootTableItems::QuestionOfTheDayLootTable());
    // Ten months on, the campaign has run out and does not loop, so there is no question.
    SetLocalTime(DateTime(2032, 1, 1));
    EXPECT_EQ(Questions().GetCurrentQuestion(), nullptr);

    int prizes = 0;
    Testing::Listener listener;
    QuestionOfTheDayManager::OnPrizeReady().Add(&listener, [&] { ++prizes; });
    // Four stamps stay silent and the fifth announces the prize once.
    Questions().AddStamp(4);
    EXPECT_EQ(prizes, 0);
    Questions().AddStamp(1);
    EXPECT_EQ(prizes, 1);
    Questions().ResetStampProgress();
    EXPECT_FALSE(Questions().IsStampGoalComplete());
}

TEST_F(DailyTest, TheChickensCapIsLiftedOnlyAPeriodAfterItsFreeTreatWasUsed)
{
    SurpriseChickenManager& chicken = SurpriseChickenManager::Instance();
    ASSERT_TRUE(chicken.HasFreeTreats());
    EXPECT_FALSE(chicken.WantsBadge());
    // Two days with the treat unused leave the feeding count at its limit, which shows that time
    // alone does not reset it.
    chicken.CheatSetChickenFedLevelToMax();
    Clock::Advance(TimeSpan::FromDays(2));
    StepSeconds(2);
    EXPECT_EQ(chicken.GetTimesFed(), SurpriseChickenManager::maxFeedLimit);

    const std::size_t others = ReminderCount();
    chicken.UseFreeTreat();
    EXPECT_FALSE(chicken.HasFreeTreats());
    EXPECT_EQ(ReminderCount(), others + 1);
    EXPECT_NEAR(chicken.GetTimeToNextFreeTreat().TotalHours(), 20, 0.001);

    // The twenty hours run from the use of the treat. Their end brings a new treat, sets the count
    // to zero and takes away the reminder.
    Clock::Advance(TimeSpan::FromHours(20));
    StepSeconds(2);
    EXPECT_TRUE(chicken.HasFreeTreats());
    EXPECT_EQ(chicken.GetTimesFed(), 0);
    EXPECT_EQ(ReminderCount(), others);
}

} // namespace
