#pragma once

#include "features/rewards/screens/prizes/StampProgressWidget.h"

namespace Tessarine {

class DailyTimerText;
class EggPrizeDialog;
class GiftboxController;
class RewardEgg;

/// The stamp card of first wins, which leads to the grand prize.
class DailyChallengeProgressWidget : public StampProgressWidget {
public:
    bool HasAlreadyEarnedStamp() const override;
    int GetUnlockedCount() const override;
    int GetStampsRequired() const override;
};

/// The daily challenge's page: today's prizes or stars, the stamp card, and one button to play, replay or collect.
class DailyChallengesLiveHubWidget : public Engine::Component {
public:
    static void Describe(Engine::Fields<DailyChallengesLiveHubWidget>& fields);

    /// While the prize is being reset, the prizes show even over a level that is won.
    void Refresh(bool resetPrizeInProgress);

    /// Waiting prizes come before the level, the grand one first.
    void HandlePlayClick();
    void HandleCollectPrizeClick();

private:
    void OnFirstRun() override;

    void ShowToday(bool resetPrizeInProgress);
    void ShowText(Engine::SceneObject& description, std::string_view stringID) const;
    void CheckStampProgress();
    void UpdateStars();
    void UpdatePlayButtonText(bool hasAlreadyWon);

    bool CheckForCurrentRewardsAndCreate();
    void LaunchLevel();
    void HandlePregameDialogPlayClick();

    void RewardDailyPrize();
    void RewardGrandPrize();
    void HandleOnPrizeRevealed();
    void HandleOnGrandPrizeRevealed();
    void HandleOnTimerComplete();
    void FollowRecord();

    ObjectHandle lockedDescriptionGO;
    ObjectHandle unlockedDescriptionGO;
    ObjectHandle unlockedAreaGO;
    std::vector<ObjectHandle> lockedGameObjects;
    std::vector<ObjectHandle> unlockedGameObjects;

    /// One of these three shows: before today's win, after it, or on a day without a level.
    ObjectHandle prizesAreaGO;
    ObjectHandle replayAreaGO;
    ObjectHandle noChallengeGO;

    ObjectHandle prizeReadyGO;
    ObjectHandle playButtonGO;
    Engine::Handle<Engine::Label> playOrReplayText;
    Engine::Handle<DailyTimerText> timerText;
    std::vector<ObjectHandle> earnedStars;
    Engine::Handle<GiftboxController> giftboxController;
    Engine::Handle<DailyChallengeProgressWidget> stampWidget;

    ObjectHandle prizeDialogPrefab;
    ObjectHandle grandPrizeDialogPrefab;
    Engine::Handle<RewardEgg> rewardEggPrefab;
    Engine::Handle<RewardEgg> grandPrizeRewardEggPrefab;

    Engine::Handle<EggPrizeDialog> prizeDialog;
};

} // namespace Tessarine
