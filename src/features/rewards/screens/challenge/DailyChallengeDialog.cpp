/*
 * Fills the panel beside the pregame or win dialog of a daily challenge and handles its buttons.
 * Refresh decides whether the day's prize was already won, then switches between the prizes and
 * the progress area; after a game it also sets the buttons, the stamp message and the prize draw.
 * Claiming opens an egg dialog, whose reveal grants the prize and whose closing leaves the win
 * dialog. The end of the daily timer also closes the surrounding dialog, whichever kind it is.
 */
#include "features/rewards/screens/challenge/DailyChallengeDialog.h"

#include "app/App.h"
#include "app/flow/ISceneNavigator.h"
#include "app/localization/ILocalizer.h"
#include "features/rewards/daily/DailyChallengesManager.h"
#include "features/rewards/daily/DailyTimer.h"
#include "features/rewards/loot/SurpriseLootTableDescription.h"
#include "features/rewards/screens/DailyFeatures.h"
#include "features/rewards/screens/prizes/EggPrizeDialog.h"
#include "features/rewards/screens/prizes/GiftboxController.h"
#include "level/dialogs/ObjectiveBanner.h"
#include "level/dialogs/WinPostGameDialog.h"
#include "profile/IMetagame.h"
#include "profile/LevelProgress.h"
#include "profile/LocalRecords.h"
#include "ui/widgets/UIUtils.h"

namespace Tessarine {

using namespace DailyFeatures;

// The member prizeDialog is left out because it is filled only at run time, by
// HandleClaimButtonClicked.
void DailyChallengeDialog::Describe(Engine::Fields<DailyChallengeDialog>& fields)
{
    fields.Add("type", &DailyChallengeDialog::type);
    fields.Add("progressAreaGO", &DailyChallengeDialog::progressAreaGO);
    fields.Add("prizesAreaGO", &DailyChallengeDialog::prizesAreaGO);
    fields.Add("claimPrizeButton", &DailyChallengeDialog::claimPrizeButton);
    fields.Add("replayButton", &DailyChallengeDialog::replayButton);
    fields.Add("backButton", &DailyChallengeDialog::backButton);
    fields.Add("continueButton", &DailyChallengeDialog::continueButton);
    fields.Add("playOrReplayText", &DailyChallengeDialog::playOrReplayText);
    fields.Add("progressDescriptionText", &DailyChallengeDialog::progressDescriptionText);
    fields.Add("prizeDialogPrefab", &DailyChallengeDialog::prizeDialogPrefab);
    fields.Add("rewardEggPrefab", &DailyChallengeDialog::rewardEggPrefab);
    fields.Add("timerText", &DailyChallengeDialog::timerText);
    fields.Add("giftBox", &DailyChallengeDialog::giftBox);
    fields.Method("HandleClaimButtonClicked", &DailyChallengeDialog::HandleClaimButtonClicked);
    fields.Method("HandleReplayButtonClicked", &DailyChallengeDialog::HandleReplayButtonClicked);
    fields.Method("HandleContinueButtonClicked", &DailyChallengeDialog::HandleContinueButtonClicked);
    fields.Method("HandleClose", &DailyChallengeDialog::HandleClose);
}

void DailyChallengeDialog::Refresh(bool forceHasAlreadyWon)
{
    const bool isPostGame = type == DailyChallengeDialogType::PostGame;
    const bool wasRepeat = !Progress().lastWinWasFirstTimeWin;
    // After a game the level may already count as won because of the win just made, so
    // HasWonTodaysLevel could not tell a first win from a repeat. The post-game panel therefore
    // asks whether the last win was a first one.
    const bool alreadyWon = forceHasAlreadyWon || (isPostGame ? wasRepeat : HasWonTodaysLevel());
    progressAreaGO->SetActive(alreadyWon);
    prizesAreaGO->SetActive(!alreadyWon);
    ShowCountdown(alreadyWon);
    if (isPostGame) {
        RefreshPostGame(alreadyWon);
    } else {
        App::Localizer().UpdateTextWithLocalizedString(*playOrReplayText, alreadyWon ? "ButtonReplay" : "ButtonPlay");
    }
}

void DailyChallengeDialog::ShowCountdown(bool isShown)
{
    if (!timerText) {
        return;
    }
    // This test has to read the old enabled state, before the line that changes it. A further
    // Refresh while the text stays enabled then adds no second listener.
    if (isShown && !timerText->IsEnabled()) {
        DailyTimer::OnTimerComplete().Add(this, &DailyChallengeDialog::HandleOnTimerComplete);
    }
    timerText->SetEnabled(isShown);
}

void DailyChallengeDialog::RefreshPostGame(bool alreadyWon)
{
    // If the day has rolled over since the level was started, the current level is no longer
    // today's, and only the back button is left.
    const bool canReplay = alreadyWon && App::SceneNavigator().CurrentLevel() == TodaysLevel();
    UIUtils::SafeSetActive(claimPrizeButton, !alreadyWon);
    UIUtils::SafeSetActive(backButton, alreadyWon);
    UIUtils::SafeSetActive(replayButton, canReplay);
    UIUtils::SafeSetActive(continueButton, canReplay);

    const int stamps = ChallengeStamps();
    const Replacements replacements{
        {ILocalizer::COUNT, std::to_string(stamps)},
        {ILocalizer::TOTAL, std::to_string(std::max(0, ChallengeStampsForGrandPrize() - stamps))},
    };
    const char* messageID = stamps > 1 ? "DailyChallengeWinMessagePlural" : "DailyChallengeWinMessageSingular";
    App::Localizer().UpdateTextWithLocalizedString(*progressDescriptionText, messageID, replacements);
    // A repeat win reaches this point without drawing a prize.
    if (!alreadyWon) {
        DailyChallengesManager::DrawPrizeUnlessPending();
    }
}

void DailyChallengeDialog::HandleClaimButtonClicked()
{
    // The first claim fills prizeDialog, so a second click stops here, as does a click while the
    // win dialog is closing.
    if (prizeDialog.WasGiven() || Owner().Find<WinPostGameDialog>()->IsClosing()) {
        return;
    }
    if (giftBox) {
        giftBox->SetState(GiftboxState::Remove);
    }
    claimPrizeButton->SetEnabled(false);
    prizeDialog = EggPrizeDialog::Show(prizeDialogPrefab, DailyPrizes(), rewardEggPrefab, false);
    prizeDialog->OnPrizeRevealed.Add(this, &DailyChallengeDialog::HandleOnPrizeRevealed);
    prizeDialog->OnClosed.Add(this, [this](auto&) { HandleClose(); });
}

void DailyChallengeDialog::HandleOnPrizeRevealed()
{
    // The grant is tied to the reveal, so it does not wait for the player to close the egg dialog.
    prizeDialog->GrantPrize("DailyChallenge");
    DailyPrizes().ResetVisibleLoot();
}

void DailyChallengeDialog::HandleClose()
{
    Owner().Find<WinPostGameDialog>()->HandleBackButtonClicked();
}

void DailyChallengeDialog::HandleReplayButtonClicked()
{
    const auto winDialog = Owner().Find<WinPostGameDialog>();
    // The win is checked again at the click: if a new, unwon challenge has begun since the button
    // was shown, the dialog just closes.
    if (!HasWonTodaysLevel()) {
        HandleClose();
    } else if (!winDialog->IsClosing()) {
        // The level is looked up now and kept in the callback, so a change of day during the
        // closing does not alter what is retried.
        winDialog->CloseThenCallback([level = TodaysLevel()] { Metagame().RetryLevel(level); });
    }
}

void DailyChallengeDialog::HandleOnTimerComplete()
{
    // An ObjectiveBanner marks the pregame case, which is left by its own back action; otherwise
    // the win dialog is closed.
    if (const auto banner = Owner().Find<ObjectiveBanner>()) {
        banner->OnBackClick();
    } else {
        HandleClose();
    }
}

} // namespace Tessarine
