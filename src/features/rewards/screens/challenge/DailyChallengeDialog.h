#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/controls/Button.h"

namespace Tessarine {

class DailyTimerText;
class EggPrizeDialog;
class GiftboxController;
class RewardEgg;

enum class DailyChallengeDialogType { PreGame, PostGame };

/// Sits beside the pregame or the win dialog of a daily challenge. Until the day's prize is won it shows the prizes, or
/// offers the one just earned; after that, the progress and the time to the next challenge.
class DailyChallengeDialog : public Engine::Component {
public:
    static void Describe(Engine::Fields<DailyChallengeDialog>& fields);

    void Refresh(bool forceHasAlreadyWon);

    void HandleClaimButtonClicked();
    void HandleReplayButtonClicked();
    void HandleContinueButtonClicked() { HandleClose(); }
    void HandleClose();

private:
    using ButtonHandle = Engine::Handle<Engine::Button>;

    void OnFirstRun() override { Refresh(false); }

    void ShowCountdown(bool isShown);
    void RefreshPostGame(bool alreadyWon);
    void HandleOnPrizeRevealed();
    void HandleOnTimerComplete();

    DailyChallengeDialogType type = DailyChallengeDialogType::PreGame;
    ObjectHandle progressAreaGO;
    ObjectHandle prizesAreaGO;
    ButtonHandle claimPrizeButton;
    ButtonHandle replayButton;
    ButtonHandle backButton;
    ButtonHandle continueButton;
    Engine::Handle<Engine::Label> playOrReplayText;
    Engine::Handle<Engine::Label> progressDescriptionText;
    ObjectHandle prizeDialogPrefab;
    Engine::Handle<RewardEgg> rewardEggPrefab;
    Engine::Handle<DailyTimerText> timerText;
    Engine::Handle<GiftboxController> giftBox;

    Engine::Handle<EggPrizeDialog> prizeDialog;
};

} // namespace Tessarine
