// From the moment a game is won or lost to the dialog, or the scene, that follows it.

#include "level/hud/LevelHUD.h"

#include "app/App.h"
#include "app/IPlayer.h"
#include "app/events/EventManager.h"
#include "app/events/PlayerEvents.h"
#include "app/flow/IGameStateProvider.h"
#include "app/localization/ILocalizer.h"
#include "audio/AudioEventList.h"
#include "audio/SoundManager.h"
#include "board/view/BoardViewEvents.h"
#include "board/view/ViewBoard.h"
#include "content/levels/LossDescription.h"
#include "engine/animation/Animator.h"
#include "engine/ui/Label.h"
#include "level/LevelExit.h"
#include "level/dialogs/GameOverDialog.h"
#include "profile/IMetagame.h"
#include "profile/IPlayerProfile.h"
#include "store/StoreEvents.h"
#include "store/offers/PointOfLossDialog.h"
#include "tutorial/DialogBubble.h"
#include "ui/BackButton.h"

namespace Tessarine {
namespace {

using Kestro::Audio::AudioEventList;
using Kestro::Audio::PlaySound;
using Meta::BackButtonMonitor;
using ObjectHandle = LevelHUD::ObjectHandle;

/// How long the post-game dialog waits for a game that does not yet call itself over.
constexpr float LATE_GAME_OVER_SECONDS = 0.25f;

bool HasPromotionLoot(bool isWin)
{
    bool hasLoot = false;
    const auto takeAnswer = [&](Engine::Sprite*, const IStatistic* statistic) {
        // Listeners have to call back before SendEvent returns, since this writes to a local
        // variable. One statistic above zero is enough, and with no answer the result stays false.
        hasLoot = hasLoot || App::LocalPlayer().Profile().GetStats().Value(statistic) > 0;
    };
    App::EventManager().SendEvent(Events::PromotionLootRequested{isWin, takeAnswer});
    return hasLoot;
}

} // namespace

Engine::Query<ObjectHandle>& LevelHUD::GetPromotionPointOfLossDialog()
{
    static Engine::Query<ObjectHandle> hook;
    return hook;
}

Engine::Query<ObjectHandle, LevelType, bool, bool, bool>& LevelHUD::GetPromotionPostGameDialog()
{
    static Engine::Query<ObjectHandle, LevelType, bool, bool, bool> hook;
    return hook;
}

void LevelHUD::HandleScoreWillBecomeFinal(bool, int, int)
{
    // Set first, so that it already holds when LockControls refreshes the settings button.
    FinalMoveInput = true;
    LockControls();
}

void LevelHUD::HandleOnGameWon()
{
    LockControls();
    StartScoreRunUp();
}

// What this takes away comes back in two places: FinishLevelCoroutine ends the pause of the
// BackButtonMonitor, and HandlePOLDialogClosed restores the rest when more moves are bought.
void LevelHUD::LockControls()
{
    UpdateSettingsButtonInteractability();
    DisableBackButton(true);
    BackButtonMonitor::Pause(true);
    EnableCraftingInput(false);
}

void LevelHUD::HandleGameOverWinSequenceCanStart(const Events::GameOverWinSequenceCanStart& win)
{
    if (win.Level && win.Level->LevelCompleteAknowledgementOverridePrefab) {
        LevelCompleteObjectOverride = Instantiate(win.Level->LevelCompleteAknowledgementOverridePrefab, Owner());
        LevelCompleteObjectOverride->SetActive(true);
    } else {
        LevelCompleteObject->SetActive(true);
    }
    if (!std::exchange(GameIsOver, true)) {
        GameOverTitle = App::Localizer().GetLocalizedString("GameOverTitleWin");
    }
    HidePraise();
    GameIsWin = true;
    // Without a reason CanOfferMoreMoves is false, and the post-game dialog is given none.
    LossReasonDescription = nullptr;
}

void LevelHUD::HandleGameOverLossSequenceCanStart(const Events::GameOverLossSequenceCanStart& loss)
{
    GameOverObject->SetActive(true);
    // The exchange comes first, so the game counts as over even without a description; title and
    // reason then stay as they were. HandlePOLDialogClosed clears the flag, so a later loss gets
    // its title again.
    if (!std::exchange(GameIsOver, true) && loss.LossDescription) {
        GameOverTitle = App::Localizer().GetLocalizedString(
            DoesLossResetCampaign() ? "Event_LossAversion_FinalLoss_Title" : "GameOverTitleLose");
        LossReasonDescription = loss.LossDescription;
    }
    HidePraise();
    GameIsWin = false;
}

void LevelHUD::LastHurrahSpeedUp(bool isOn)
{
    // A repeated call with the same value ends here, which keeps the start and stop sounds in
    // pairs.
    if (std::exchange(isFastForwardShown, isOn) == isOn) {
        return;
    }
    LastHurrahHurryAnim->SetActive(isOn);
    LastHurrahHurryAnim->Find<Engine::Animator>()->SetTrigger(isOn ? "play" : "pause");
    PlaySound(isOn ? AudioEventList::START_LASTHURRAH_FASTFORWARD : AudioEventList::STOP_LASTHURRAH_FASTFORWARD);
}

void LevelHUD::FinishLevelSequence()
{
    StartRoutine(FinishLevelCoroutine());
}

Engine::Routine LevelHUD::FinishLevelCoroutine()
{
    View::ViewBoard::Instance()->AboutToShowGameOver();
    // Neither the offer nor the way out of the level begins while a tutorial bubble is up.
    co_await Engine::Until([] { return !DialogBubble::Any(); });
    if (!GameIsWin && CanOfferMoreMoves()) {
        // This opens the dialog and does not wait for it. The BackButtonMonitor is therefore
        // released below while the offer may still be open, and the answer goes to
        // HandlePOLDialogClosed.
        OfferMoreMoves();
    } else {
        if (!GameIsWin) {
            // Nothing can be offered, so the loss is final now. Where there is an offer, this
            // event waits for a refusal.
            App::EventManager().SendEvent<Events::LossIsFinal>();
        }
        co_await LeaveLevel();
    }
    BackButtonMonitor::Pause(false);
    BonusLabel->Owner().SetActive(false);
}

bool LevelHUD::CanOfferMoreMoves() const
{
    // One offer alone is not enough. OfferMoreMoves relies on this check, since it dereferences
    // the reason without asking again.
    return LossReasonDescription && LossReasonDescription->PointOfLossFiveMovesOffer &&
           LossReasonDescription->PointOfLossTenMovesOffer;
}

void LevelHUD::OfferMoreMoves()
{
    // No answer and an empty answer both come out as null and lead to the usual dialog.
    const ObjectHandle promoted = GetPromotionPointOfLossDialog()().value_or(nullptr);
    const auto dialog = PointOfLossDialog::CreatePointOfLossDialog(promoted ? promoted : PointOfLossDialogPrefab,
                                                                   *LossReasonDescription);
    dialog->OnDialogClosed.Add(this, &LevelHUD::HandlePOLDialogClosed);
}

void LevelHUD::HandlePOLDialogClosed(bool offerAccepted)
{
    // A refusal goes straight to the post-game dialog and does not pass through LeaveLevel, so a
    // cinematic or map request is not looked at.
    if (!offerAccepted) {
        App::EventManager().SendEvent<Events::LossIsFinal>();
        ShowGameOver();
        return;
    }
    GameOverObject->SetActive(false);
    App::GameState().ResetFromPOLPurchase();
    GameIsOver = false;
    FinalMoveInput = false;
    EnableCraftingInput(true);
    App::EventManager().SendEvent<Events::PointOfLossOfferAccepted>();
    UpdateSettingsButtonInteractability();
    DisableBackButton(false);
}

Engine::Routine LevelHUD::LeaveLevel()
{
    // A cinematic comes before the map, and each request is cleared as it is used. If both are
    // set, the map request stays set.
    if (CinematicToShow != Cinematic::None) {
        App::SceneNavigator().GoToCinematic(std::exchange(CinematicToShow, Cinematic::None));
    } else if (std::exchange(SkipToWorldMap, false)) {
        App::SceneNavigator().GoToMap();
    } else {
        // This is a single wait, not a loop: the dialog opens afterwards whatever the game state
        // then says.
        if (!App::GameState().GameOver()) {
            co_await Engine::Seconds(LATE_GAME_OVER_SECONDS);
        }
        ShowGameOver();
    }
}

bool LevelHUD::HasAnyReward() const
{
    // Promotions are asked last, and only when neither ingredients nor loot have settled the
    // matter.
    return !App::LocalPlayer().Metagame().CollectedIngredients().empty() ||
           std::ranges::any_of(lootAwards, [](const auto& award) { return award.second >= 1; }) ||
           HasPromotionLoot(GameIsWin);
}

ObjectHandle LevelHUD::SetupGameOverDialogPrefab(LevelType levelType, bool anyReward) const
{
    // The order decides. A promotion's template beats the rest, and a daily challenge is settled
    // before VictoryDialogOverride is looked at, so a level's own dialog is not used there. That
    // override serves with or without rewards.
    const auto promoted = GetPromotionPostGameDialog()(levelType, GameIsWin, DoesLossResetCampaign(), anyReward);
    if (promoted && *promoted) {
        return *promoted;
    }
    if (!GameIsWin) {
        return anyReward ? LosePostGameDialogPrefab : LosePostGameDialogPrefabNoRewards;
    }
    if (levelType == LevelType::DailyChallenge) {
        return anyReward ? DailyChallengeWinPostGameDialogPrefab : DailyChallengeWinPostGameDialogPrefabNoRewards;
    }
    if (level->VictoryDialogOverride) {
        return level->VictoryDialogOverride;
    }
    return anyReward ? WinPostGameDialogPrefab : WinPostGameDialogPrefabNoRewards;
}

void LevelHUD::ShowGameOver()
{
    App::EventManager().SendEvent<Events::PostGameDialogOpening>();
    // The rewards are counted and handed to the dialog before lootAwards is cleared; cleared
    // sooner, a win with loot could get the template without rewards.
    const ObjectHandle prefab = SetupGameOverDialogPrefab(level->levelType, HasAnyReward());
    GameOverDialog::Create(prefab, GameOverTitle, App::GameState().FinalScore(), lootAwards, LossReasonDescription);
    lootAwards.clear();
}

} // namespace Tessarine
