/*
 * Runs the daily challenge page of the hub, from its locked state to the collecting of prizes.
 * Refresh is the centre: it shows the locked or unlocked parts, draws or drops the grand prize to
 * match the stamp card, then lays out today's level. The play button leads first to a waiting
 * grand prize, then to a daily one, and only then to the level. Both kinds of prize share the one
 * prizeDialog handle, which blocks further clicks while a dialog is open. Timer, prize reset and
 * loaded network data all come back to Refresh.
 */
#include "features/rewards/screens/challenge/DailyChallengesLiveHubWidget.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/events/PlayerEvents.h"
#include "app/localization/ILocalizer.h"
#include "content/levels/LevelDescription.h"
#include "features/constellations/ConstellationUnlockables.h"
#include "features/rewards/daily/DailyChallengesManager.h"
#include "features/rewards/daily/DailyTimer.h"
#include "features/rewards/loot/SurpriseLootTableDescription.h"
#include "features/rewards/screens/DailyFeatures.h"
#include "features/rewards/screens/hub/LiveHub.h"
#include "features/rewards/screens/prizes/EggPrizeDialog.h"
#include "features/rewards/screens/prizes/GiftboxController.h"
#include "features/rewards/screens/prizes/PotentialLootWidget.h"
#include "level/dialogs/ObjectiveBanner.h"
#include "profile/LevelProgress.h"
#include "profile/LocalRecords.h"
#include "profile/save/SaveTogether.h"
#include "shell/hud/Hud.h"
#include "ui/widgets/UIUtils.h"

namespace Tessarine {

using namespace DailyFeatures;
using Page = DailyChallengesLiveHubWidget;

namespace {

/// For the grand prize too.
constexpr const char* PRIZE_LOCATION = "DailyChallenge";
// Time between a grand prize click and the gift box going back to its closed state.
constexpr float BOX_RESET_SECONDS = 0.1f;

int UnlockAfterLevel()
{
    return DailyChallengesManager::DailyChallenges().unlockAfterLevel;
}

} // namespace

bool DailyChallengeProgressWidget::HasAlreadyEarnedStamp() const
{
    // A day without a challenge counts as earned, since there is no stamp left to win.
    return !TodaysLevel() || HasWonTodaysLevel();
}

int DailyChallengeProgressWidget::GetUnlockedCount() const
{
    return ChallengeStamps();
}

int DailyChallengeProgressWidget::GetStampsRequired() const
{
    return ChallengeStampsForGrandPrize();
}

void Page::Describe(Engine::Fields<Page>& fields)
{
    fields.Add("lockedDescriptionGO", &Page::lockedDescriptionGO);
    fields.Add("unlockedDescriptionGO", &Page::unlockedDescriptionGO);
    fields.Add("unlockedAreaGO", &Page::unlockedAreaGO);
    fields.Add("lockedGameObjects", &Page::lockedGameObjects);
    fields.Add("unlockedGameObjects", &Page::unlockedGameObjects);
    fields.Add("prizesAreaGO", &Page::prizesAreaGO);
    fields.Add("replayAreaGO", &Page::replayAreaGO);
    fields.Add("noChallengeGO", &Page::noChallengeGO);
    fields.Add("prizeReadyGO", &Page::prizeReadyGO);
    fields.Add("playButtonGO", &Page::playButtonGO);
    fields.Add("playOrReplayText", &Page::playOrReplayText);
    fields.Add("timerText", &Page::timerText);
    fields.Add("earnedStars", &Page::earnedStars);
    fields.Add("giftboxController", &Page::giftboxController);
    fields.Add("stampWidget", &Page::stampWidget);
    fields.Add("prizeDialogPrefab", &Page::prizeDialogPrefab);
    fields.Add("grandPrizeDialogPrefab", &Page::grandPrizeDialogPrefab);
    fields.Add("rewardEggPrefab", &Page::rewardEggPrefab);
    fields.Add("grandPrizeRewardEggPrefab", &Page::grandPrizeRewardEggPrefab);
    fields.Method("HandlePlayClick", &Page::HandlePlayClick);
    fields.Method("HandleCollectPrizeClick", &Page::HandleCollectPrizeClick);
}

void Page::OnFirstRun()
{
    // This has to precede Refresh, or a player who has just earned the feature would still see the
    // locked page.
    UnlockIfEarned(ConstellationUnlockables::DailyChallengesFeatureUnlock(), UnlockAfterLevel());
    giftboxController->LoadContent();
    Refresh(false);
    DailyTimer::OnTimerComplete().Add(this, &Page::HandleOnTimerComplete);
    DailyChallengesManager::OnResetPrize().Add(this, &Page::HandleOnTimerComplete);
    App::EventManager().RegisterListenerForEvent<Events::NetworkDataLoaded>(this, [this](auto&) { FollowRecord(); });
}

void Page::HandleOnTimerComplete()
{
    // Passing true brings the prizes back even if the level still reads as won at this moment.
    Refresh(true);
    stampWidget->Refresh();
}

/// The cloud may have brought a win or a collected card.
void Page::FollowRecord()
{
    Refresh(false);
    stampWidget->Refresh();
}

void Page::Refresh(bool resetPrizeInProgress)
{
    const bool isUnlocked = IsChallengeUnlocked();
    lockedDescriptionGO->SetActive(!isUnlocked);
    unlockedAreaGO->SetActive(isUnlocked);
    UIUtils::SetActiveGameObjectList(lockedGameObjects, !isUnlocked);
    UIUtils::SetActiveGameObjectList(unlockedGameObjects, isUnlocked);
    timerText->SetEnabled(isUnlocked);
    // A locked page neither draws a grand prize nor touches today's areas; it only fills in its
    // locked text.
    if (isUnlocked) {
        CheckStampProgress();
        ShowToday(resetPrizeInProgress);
    } else {
        ShowText(*lockedDescriptionGO, "DailyChallengesLiveHubLocked");
    }
}

void Page::ShowToday(bool resetPrizeInProgress)
{
    const bool hasLevel = TodaysLevel() != nullptr;
    // HasWonTodaysLevel is false without a level, so exactly one area shows. A won level shows the
    // replay area, or the prizes during a reset; no level shows only noChallengeGO.
    const bool showsResult = HasWonTodaysLevel() && !resetPrizeInProgress;
    noChallengeGO->SetActive(!hasLevel);
    prizesAreaGO->SetActive(hasLevel && !showsResult);
    replayAreaGO->SetActive(showsResult);
    unlockedDescriptionGO->SetActive(showsResult);
    if (showsResult) {
        ShowText(*unlockedDescriptionGO, "DailyChallengesLiveHubUnlocked");
        // A shown result implies that today has a level, which UpdateStars relies on when it
        // dereferences TodaysLevel.
        UpdateStars();
    }
    // The button stays on a day without a level if a prize is still to be collected.
    playButtonGO->SetActive(hasLevel || IsChallengePrizeWaiting());
    UpdatePlayButtonText(HasWonTodaysLevel());
}

void Page::ShowText(Engine::SceneObject& description, std::string_view stringID) const
{
    const Replacements replacements{
        {ILocalizer::COUNT, std::to_string(ChallengeStampsForGrandPrize())},
        {ILocalizer::LEVELNUMBER, std::to_string(UnlockAfterLevel() + 1LL)},
    };
    App::Localizer().UpdateTextWithLocalizedString(*description.Find<Engine::Label>(), stringID, replacements);
}

void Page::CheckStampProgress()
{
    // The draw happens once per full card: the pending reward stops later refreshes from choosing
    // another.
    if (IsGrandPrizeDue() && !GrandPrizes().HasPendingReward()) {
        GrandPrizes().SetPendingReward(*GrandPrizes().ChooseRewardFromAvailableLoot(true));
    } else if (!IsGrandPrizeDue() && GrandPrizes().HasPendingReward()) {
        // It was drawn for a card that another device has collected since.
        GrandPrizes().ClearPendingReward();
        giftboxController->SetState(GiftboxState::IdleClosed);
    }
    // An open prize dialog, daily or grand, hides the ready sign although the grand reward may
    // still be pending until its reveal.
    const bool isReady = GrandPrizes().HasPendingReward() && !prizeDialog;
    prizeReadyGO->SetActive(isReady);
    if (isReady) {
        giftboxController->SetState(GiftboxState::ReadyToCollect);
    }
}

void Page::UpdateStars()
{
    const int stars = Progress().GetStarsEarnedForLevel(TodaysLevel()->SceneFilename);
    for (int index = 0; const ObjectHandle& star : earnedStars) {
        // With 2 stars, the objects at index 0 and 1 are on and the rest are off.
        star->SetActive(index < stars);
        ++index;
    }
}

void Page::UpdatePlayButtonText(bool hasAlreadyWon)
{
    const char* playID = hasAlreadyWon ? "ButtonReplay" : "ButtonPlay";
    App::Localizer().UpdateTextWithLocalizedString(*playOrReplayText,
                                                   IsChallengePrizeWaiting() ? "ButtonCollect" : playID);
}

void Page::HandlePlayClick()
{
    // The level starts only if no dialog was open and none was opened by this click.
    if (!prizeDialog && !CheckForCurrentRewardsAndCreate()) {
        LaunchLevel();
    }
}

bool Page::CheckForCurrentRewardsAndCreate()
{
    if (GrandPrizes().HasPendingReward()) {
        HandleCollectPrizeClick();
    } else if (DailyPrizes().HasPendingReward()) {
        RewardDailyPrize();
    }
    return static_cast<bool>(prizeDialog);
}

void Page::LaunchLevel()
{
    if (LevelDescription* level = TodaysLevel()) {
        const auto banner = Hud::Instance()->ShowPregameDialog(level)->Find<ObjectiveBanner>();
        // The hub stays open behind the pregame dialog and closes only when play is clicked there.
        banner->onPlayClickCallback.Add(this, &Page::HandlePregameDialogPlayClick);
    }
    App::EventManager().SendEvent(Events::UIBehavior{"LiveHub", "DailyChallengeIntro", "", "Open"});
}

void Page::HandlePregameDialogPlayClick()
{
    Owner().FindInParents<LiveHub>()->Close();
}

void Page::HandleCollectPrizeClick()
{
    // The collect button can call this directly, without the checks made in HandlePlayClick, so
    // they are repeated here.
    if (prizeDialog || !GrandPrizes().HasPendingReward()) {
        return;
    }
    // Only the picture of the card is emptied here; the saved stamps are reset at the reveal.
    stampWidget->ClearAllStampsVisually();
    RewardGrandPrize();
    // Comes after the dialog has been created, so that CheckStampProgress sees it and hides the
    // ready sign.
    Refresh(false);
    CallAfter(BOX_RESET_SECONDS, [this] { giftboxController->SetState(GiftboxState::IdleClosed); });
}

void Page::RewardDailyPrize()
{
    prizeDialog = EggPrizeDialog::Show(prizeDialogPrefab, DailyPrizes(), rewardEggPrefab, false);
    prizeDialog->OnPrizeRevealed.Add(this, &Page::HandleOnPrizeRevealed);
    // The click that opened the prize was on the play button, so closing the prize carries on to
    // the level.
    prizeDialog->OnClosed.Add(this, [this](auto&) { LaunchLevel(); });
}

void Page::RewardGrandPrize()
{
    prizeDialog = EggPrizeDialog::Show(grandPrizeDialogPrefab, GrandPrizes(), grandPrizeRewardEggPrefab, false);
    prizeDialog->OnPrizeRevealed.Add(this, &Page::HandleOnGrandPrizeRevealed);
}

void Page::HandleOnPrizeRevealed()
{
    prizeDialog->GrantPrize(PRIZE_LOCATION);
    DailyPrizes().ResetVisibleLoot();
    // The loot is reset first, so this widget redraws from the new selection.
    prizesAreaGO->FindInChildren<PotentialLootWidget>()->Refresh();
    Refresh(false);
}

void Page::HandleOnGrandPrizeRevealed()
{
    // Emptying the card and granting the prize belong in one save, so that neither is stored
    // without the other.
    Persistence::SaveTogether([this] {
        Progress().ResetDailyChallengeProgress();
        prizeDialog->GrantPrize(PRIZE_LOCATION);
        GrandPrizes().ResetVisibleLoot();
    });
    stampWidget->Refresh();
    // Must follow the reset: while the card still counted as full, CheckStampProgress could draw
    // another grand prize.
    Refresh(false);
}

} // namespace Tessarine
