#pragma once

#include "features/rewards/screens/hub/LiveHubCheckers.h"

// The badges and locks of the daily hub's three pages.
namespace Tessarine {

/// Asks again after what can change any of the three: an unlock, a prize, the end of a lesson.
class DailyFeatureBadgeChecker : public LiveHubBadgeChecker {
protected:
    void OnFirstRun() override;
};

/// The free treat is waiting.
class SurpriseChickenLiveHubBadgeChecker : public DailyFeatureBadgeChecker {
public:
    bool CheckBadge() const override;

private:
    void OnFirstRun() override;
};

/// Today's question has no answer yet.
class QuestionOfTheDayLiveHubBadgeChecker : public DailyFeatureBadgeChecker {
public:
    bool CheckBadge() const override;

private:
    void OnFirstRun() override;
};

/// There is a challenge to win or a prize to collect.
class DailyChallengeLiveHubBadgeChecker : public DailyFeatureBadgeChecker {
public:
    bool CheckBadge() const override;

private:
    void OnFirstRun() override;
};

class SurpriseChickenNavButtonLockChecker : public LiveHubNavButtonLockChecker {
public:
    bool IsLocked() const override;
};

class QuestionOfTheDayNavButtonLockChecker : public LiveHubNavButtonLockChecker {
public:
    bool IsLocked() const override;
};

class DailyChallengeNavButtonLockChecker : public LiveHubNavButtonLockChecker {
public:
    bool IsLocked() const override;
};

} // namespace Tessarine
