#pragma once

#include "engine/core/Handle.h"

namespace Tessarine {

class LevelDescription;

namespace Platform {
struct OSNotification;
}

/// After each level, counts a daily challenge's attempt, and reminds a player who is on the way to the grand prize.
class DailyChallengesNotifications : public Engine::Tracked {
public:
    static constexpr const char* DAILY_CHALLENGES_NOTIFICATION_TYPE = "DailyChallenges";
    static constexpr const char* DAILY_CHALLENGE_DIALOG_TITLE = "DailyChallenge";

    static bool IsDailyChallengeNotification(const Platform::OSNotification& notification);
    static void HandleGamePlayed(const LevelDescription& level);

    DailyChallengesNotifications();

private:
    static void DeleteAllLocalNotifications();
    static void CreateLocalNotifications(const LevelDescription& level);
    static void BuildLevelNotification(const LevelDescription& level);
    static void BuildRetentionNotification();

    void HandleOnScoreFinalized(bool won, int score, int stars);
};

} // namespace Tessarine
