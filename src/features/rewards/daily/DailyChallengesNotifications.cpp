/*
 * Reschedules the daily challenge reminders after each finished level, won or lost. A finalized
 * score leads to HandleGamePlayed, which notes a challenge's attempt, cancels both reminders and,
 * if the player's setting allows, builds them afresh: one for the next midnight and one for a
 * longer absence. Both depend on how many wins are missing for the grand prize.
 */
#include "features/rewards/daily/DailyChallengesNotifications.h"

#include "app/flow/IGameStateProvider.h"
#include "app/localization/ILocalizer.h"
#include "app/localization/LocalText.h"
#include "content/levels/LevelDescription.h"
#include "engine/time/Clock.h"
#include "features/Reminders.h"
#include "features/rewards/daily/DailyChallengesManager.h"
#include "profile/IPlayerProfile.h"
#include "profile/LevelProgress.h"
#include "profile/LocalRecords.h"

namespace Tessarine {

using Notifications = DailyChallengesNotifications;

namespace {

// Counted in midnights: a level finished on the 1st sets the reminder for 00:00 on the 9th, and
// finishing another before then cancels it.
constexpr int RETENTION_DAYS = 8;

std::string_view MessageID(int remaining, int levelsForGrandPrize)
{
    // Tested first because with a goal of 2 one remaining win fits both cases. With a goal of 7, 6
    // gives the day-one text and 2 to 5 the one for in progress.
    if (remaining == 1) {
        return "DailyChallengeNotificationLastDay";
    }
    return remaining + 1 == levelsForGrandPrize ? "DailyChallengeNotificationDayOne"
                                                : "DailyChallengeNotificationInProgress";
}

void ScheduleAtMidnight(const Content::NotificationCategory* category, int daysFromToday, std::string body)
{
    const Reminders::Wording wording{
        .title = Localized(Notifications::DAILY_CHALLENGE_DIALOG_TITLE),
        .body = std::move(body),
        .action = Localized("DailyChallengeNotificationAction"),
    };
    const Engine::DateTime due = Engine::Clock::LocalNow().Date().AddDays(daysFromToday);
    Reminders::Schedule(Reminders::Build(category, Notifications::DAILY_CHALLENGES_NOTIFICATION_TYPE, wording, due));
}

} // namespace

bool Notifications::IsDailyChallengeNotification(const Platform::OSNotification& notification)
{
    return notification.category == NotificationCategories::DailyChallenge()->ID_Number ||
           notification.category == NotificationCategories::DailyChallengeReEngage()->ID_Number;
}

DailyChallengesNotifications::DailyChallengesNotifications()
{
    App::GameState().OnScoreFinalized.Add(this, &Notifications::HandleOnScoreFinalized);
}

void Notifications::HandleOnScoreFinalized(bool /*won*/, int /*score*/, int /*stars*/)
{
    if (const LevelDescription* level = App::GameState().Level()) {
        HandleGamePlayed(*level);
    }
}

void Notifications::HandleGamePlayed(const LevelDescription& level)
{
    if (level.levelType == LevelType::DailyChallenge) {
        Progress().SetLastDailyChallengePlayDate();
    }
    // Cancelling comes before building, since it works by category and would take the new
    // reminders too. It happens even when the setting is off, so that old ones go.
    DeleteAllLocalNotifications();
    CreateLocalNotifications(level);
}

void Notifications::DeleteAllLocalNotifications()
{
    Reminders::Cancel(NotificationCategories::DailyChallenge());
    Reminders::Cancel(NotificationCategories::DailyChallengeReEngage());
}

void Notifications::CreateLocalNotifications(const LevelDescription& level)
{
    if (Profile().GetDailyChallengesNote()) {
        BuildLevelNotification(level);
    }
}

void Notifications::BuildLevelNotification(const LevelDescription& level)
{
    const int goal = DailyChallengesManager::DailyChallenges().levelsForGrandPrize;
    const bool isStillToWin =
        level.levelType == LevelType::DailyChallenge && !Progress().HasWonLevel(level.SceneFilename);
    // A challenge not yet won is counted as if it will be. With a goal of 7 and progress 3, losing
    // today's level leaves 7 - 3 - 1 = 3.
    const int remaining = goal - Progress().GetDailyChallengeGrandPrizeProgress() - (isStillToWin ? 1 : 0);
    // No reminder is set when no win would remain, or when nothing counts yet: progress 0 after an
    // ordinary level leaves 7 of 7. The retention reminder is then left out too.
    if (remaining < 1 || remaining >= goal) {
        return;
    }
    const std::string message =
        Localized(MessageID(remaining, goal), {{ILocalizer::DAYSLEFT, std::to_string(remaining)}});
    ScheduleAtMidnight(NotificationCategories::DailyChallenge(), 1, " " + message);
    BuildRetentionNotification();
}

void Notifications::BuildRetentionNotification()
{
    ScheduleAtMidnight(NotificationCategories::DailyChallengeReEngage(), RETENTION_DAYS,
                       Localized("DailyChallengeNotificationPrefix"));
}

} // namespace Tessarine
