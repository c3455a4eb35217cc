/*
 * Carries a level from its result to what follows. The win and loss events record the outcome,
 * title and loss reason, while loot events add up in lootAwards. FinishLevelSequence then starts a
 * routine that offers more moves after a loss that allows it, or else leaves for a cinematic, the
 * map or the post-game dialog. An accepted offer reopens the game, so the same level can end
 * again; a refused one goes to the dialog. ShowGameOver hands over the collected loot and empties
 * it.
 */
#include "level/hud/LevelEnding.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/events/PlayerEvents.h"
#include "app/flow/IGameStateProvider.h"
#include "app/localization/LocalText.h"
#include "audio/AudioEventList.h"
#include "audio/SoundManager.h"
#include "board/view/BoardViewEvents.h"
#include "board/view/ViewBoard.h"
#include "content/levels/LossDescription.h"
#include "engine/animation/Animator.h"
#include "engine/reflect/Fields.h"
#include "level/LevelExit.h"
#include "level/dialogs/GameOverDialog.h"
#include "level/hud/LevelHUD.h"
#include "profile/IMetagame.h"
#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"
#include "profile/ProfileEvents.h"
#include "store/StoreEvents.h"
#include "store/offers/PointOfLossDialog.h"
#include "tutorial/DialogBubble.h"
#include "ui/BackButton.h"

namespace Tessarine {
namespace {

using Kestro::Audio::AudioEventList;
using Kestro::Audio::PlaySound;
using Meta::BackButtonMonitor;
using WinCanStart = Events::GameOverWinSequenceCanStart;
using LossCanStart = Events::GameOverLossSequenceCanStart;
using ObjectHandle = LevelEnding::ObjectHandle;

/// How long the post-game dialog waits for a game that does not yet call itself over.
constexpr float LATE_GAME_OVER_SECONDS = 0.25f;

bool HasPromotionLoot(bool isWin)
{
    bool hasLoot = false;
    // Listeners answer by calling this, perhaps several times; one statistic above 0 is enough. It
    // writes to a local by reference, so it may be called only while SendEvent runs.
    const auto takeAnswer = [&](Engine::Sprite*, const IStatistic* statistic) {
        hasLoot = hasLoot || Profile().GetStats().Value(statistic) > 0;
    };
    App::EventManager().SendEvent(Events::PromotionLootRequested{isWin, takeAnswer});
    return hasLoot;
}

} // namespace

void LevelEnding::Describe(Engine::Fields<LevelEnding>& fields)
{
    fields.Add("notices", &LevelEnding::notices);
    fields.Add("BonusLabel", &LevelEnding::BonusLabel);
    fields.Add("LastHurrahHurryAnim", &LevelEnding::LastHurrahHurryAnim);
    fields.Add("PointOfLossDialogPrefab", &LevelEnding::PointOfLossDialogPrefab);
    fields.Add("WinPostGameDialogPrefab", &LevelEnding::WinPostGameDialogPrefab);
    fields.Add("WinPostGameDialogPrefabNoRewards", &LevelEnding::WinPostGameDialogPrefabNoRewards);
    fields.Add("LosePostGameDialogPrefab", &LevelEnding::LosePostGameDialogPrefab);
    fields.Add("LosePostGameDialogPrefabNoRewards", &LevelEnding::LosePostGameDialogPrefabNoRewards);
    fields.Add("DailyChallengeWinPostGameDialogPrefab", &LevelEnding::DailyChallengeWinPostGameDialogPrefab);
    fields.Add("DailyChallengeWinPostGameDialogPrefabNoRewards",
               &LevelEnding::DailyChallengeWinPostGameDialogPrefabNoRewards);
}

void LevelEnding::OnEnable()
{
    level = App::SceneNavigator().CurrentLevel();
    GameIsOver = false;
    LastHurrahHurryAnim->SetActive(false);
    IEventManager& events = App::EventManager();
    events.RegisterListenerForEvent<Events::LootAwarded>(this, &LevelEnding::HandleOnInGameCurrencyReward);
    events.RegisterListenerForEvent<WinCanStart>(this, &LevelEnding::HandleGameOverWinSequenceCanStart);
    events.RegisterListenerForEvent<LossCanStart>(this, &LevelEnding::HandleGameOverLossSequenceCanStart);
}

void LevelEnding::OnDisable()
{
    IEventManager& events = App::EventManager();
    events.UnregisterListenerForEvent<Events::LootAwarded>(this, &LevelEnding::HandleOnInGameCurrencyReward);
    events.UnregisterListenerForEvent<WinCanStart>(this, &LevelEnding::HandleGameOverWinSequenceCanStart);
    events.UnregisterListenerForEvent<LossCanStart>(this, &LevelEnding::HandleGameOverLossSequenceCanStart);
}

void LevelEnding::HandleOnInGameCurrencyReward(const Events::LootAwarded& loot)
{
    // Sums up by currency: awards of 5 and then 10 of the same one reach the dialog as 15.
    lootAwards[loot.Currency] += loot.Award;
}

void LevelEnding::HandleGameOverWinSequenceCanStart(const Events::GameOverWinSequenceCanStart& win)
{
    notices->AnnounceWin(win.Level);
    // The exchange lets only the first ending set the title; a further win event still settles
    // GameIsWin. Accepting the offer of more moves clears GameIsOver, so that the next ending can
    // set a title again.
    if (!std::exchange(GameIsOver, true)) {
        GameOverTitle = Localized("GameOverTitleWin");
    }
    GameIsWin = true;
    // With no reason left, CanOfferMoreMoves gives false and the dialog gets no loss description.
    LossReasonDescription = nullptr;
}

void LevelEnding::HandleGameOverLossSequenceCanStart(const Events::GameOverLossSequenceCanStart& loss)
{
    notices->AnnounceLoss();
    if (!std::exchange(GameIsOver, true) && loss.LossDescription) {
        GameOverTitle = Localized(DoesLossResetCampaign() ? "Event_LossAversion_FinalLoss_Title" : "GameOverTitleLose");
        LossReasonDescription = loss.LossDescription;
    }
    GameIsWin = false;
}

void LevelEnding::LastHurrahSpeedUp(bool isOn)
{
    // Callers may repeat the same state freely: only a change goes further, so the start and stop
    // sounds alternate.
    if (std::exchange(isFastForwardShown, isOn) == isOn) {
        return;
    }
    LastHurrahHurryAnim->SetActive(isOn);
    LastHurrahHurryAnim->Find<Engine::Animator>()->SetTrigger(isOn ? "play" : "pause");
    PlaySound(isOn ? AudioEventList::START_LASTHURRAH_FASTFORWARD : AudioEventList::STOP_LASTHURRAH_FASTFORWARD);
}

void LevelEnding::FinishLevelSequence()
{
    StartRoutine(FinishLevelCoroutine());
}

Engine::Routine LevelEnding::FinishLevelCoroutine()
{
    View::ViewBoard::Instance()->AboutToShowGameOver();
    // Waits until the last tutorial bubble is gone, so that no dialog or scene change comes while
    // one is still up.
    co_await Engine::Until([] { return !DialogBubble::Any(); });
    if (!GameIsWin && CanOfferMoreMoves()) {
        OfferMoreMoves();
    } else {
        // A loss with no offer is final here. Where an offer is made, LossIsFinal waits for
        // HandlePOLDialogClosed, since the player may still play on.
        if (!GameIsWin) {
            App::EventManager().SendEvent<Events::LossIsFinal>();
        }
        co_await LeaveLevel();
    }
    // Undoes the pause that LevelHUD::LockControls set. It comes after the offer or the dialog has
    // been created, so the back key is dead until then.
    BackButtonMonitor::Pause(false);
    BonusLabel->SetActive(false);
}

bool LevelEnding::CanOfferMoreMoves() const
{
    // Both offers must be there; a reason with only one of them counts as none.
    return LossReasonDescription && LossReasonDescription->PointOfLossFiveMovesOffer &&
           LossReasonDescription->PointOfLossTenMovesOffer;
}

void LevelEnding::OfferMoreMoves()
{
    // The first call fetches the hook, the second asks it. No answer and an empty answer both lead
    // to the level's own prefab.
    const ObjectHandle promoted = LevelHUD::GetPromotionPointOfLossDialog()().value_or(nullptr);
    const auto dialog = PointOfLossDialog::CreatePointOfLossDialog(promoted ? promoted : PointOfLossDialogPrefab,
                                                                   *LossReasonDescription);
    dialog->OnDialogClosed.Add(this, &LevelEnding::HandlePOLDialogClosed);
}

void LevelEnding::HandlePOLDialogClosed(bool offerAccepted)
{
    if (!offerAccepted) {
        App::EventManager().SendEvent<Events::LossIsFinal>();
        ShowGameOver();
        return;
    }
    notices->TakeBackLoss();
    App::GameState().ResetFromPOLPurchase();
    // Lets the next win or loss count as a first ending again, with its own title.
    GameIsOver = false;
    App::EventManager().SendEvent<Events::PointOfLossOfferAccepted>();
    // Fired last, so that listeners such as LevelHUD, which unlocks its controls on it, find the
    // game already reset.
    OnPlayResumed();
}

Engine::Routine LevelEnding::LeaveLevel()
{
    // A cinematic goes before the map, and the map before the dialog. The exchange clears the
    // request that is used, so it works only once.
    if (CinematicToShow != Cinematic::None) {
        App::SceneNavigator().GoToCinematic(std::exchange(CinematicToShow, Cinematic::None));
    } else if (std::exchange(SkipToWorldMap, false)) {
        App::SceneNavigator().GoToMap();
    } else {
        // One short wait, not a loop: the dialog then opens whether or not the game calls itself
        // over by that time.
        if (!App::GameState().GameOver()) {
            co_await Engine::Seconds(LATE_GAME_OVER_SECONDS);
        }
        ShowGameOver();
    }
}

bool LevelEnding::HasAnyReward() const
{
    // The promotion is asked last, so its event goes out only if there are no ingredients and no
    // award of at least 1. An award that adds up to 0 is no reward.
    return !Metagame().CollectedIngredients().empty() ||
           std::ranges::any_of(lootAwards, [](const auto& award) { return award.second >= 1; }) ||
           HasPromotionLoot(GameIsWin);
}

ObjectHandle LevelEnding::SetupGameOverDialogPrefab(LevelType levelType, bool anyReward) const
{
    const auto promoted =
        LevelHUD::GetPromotionPostGameDialog()(levelType, GameIsWin, DoesLossResetCampaign(), anyReward);
    // An answer from a promotion goes before everything else, but an empty handle in it counts as
    // no answer.
    if (promoted && *promoted) {
        return *promoted;
    }
    // Losses are settled before the level type, so a lost daily challenge gets the ordinary lose
    // dialog.
    if (!GameIsWin) {
        return anyReward ? LosePostGameDialogPrefab : LosePostGameDialogPrefabNoRewards;
    }
    if (levelType == LevelType::DailyChallenge) {
        return anyReward ? DailyChallengeWinPostGameDialogPrefab : DailyChallengeWinPostGameDialogPrefabNoRewards;
    }
    // Reached only by wins outside the daily challenge. The level's own dialog is used with or
    // without rewards.
    if (level->VictoryDialogOverride) {
        return level->VictoryDialogOverride;
    }
    return anyReward ? WinPostGameDialogPrefab : WinPostGameDialogPrefabNoRewards;
}

void LevelEnding::ShowGameOver()
{
    App::EventManager().SendEvent<Events::PostGameDialogOpening>();
    // The rewards are examined while lootAwards is still full; it is cleared only after Create has
    // been given it, so that nothing is shown again after a later ending.
    const ObjectHandle prefab = SetupGameOverDialogPrefab(level->levelType, HasAnyReward());
    GameOverDialog::Create(prefab, GameOverTitle, App::GameState().FinalScore(), lootAwards, LossReasonDescription);
    lootAwards.clear();
}

} // namespace Tessarine
