#include "level/hud/LevelHUD.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/events/SceneEvents.h"
#include "app/flow/IGameStateProvider.h"
#include "board/model/ModelBoard.h"
#include "board/view/BoardViewEvents.h"
#include "board/view/ViewBoard.h"
#include "engine/reflect/Fields.h"
#include "engine/ui/Label.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/layout/GridLayout.h"
#include "features/crafting/CraftingEvents.h"
#include "features/crafting/screens/panel/SelectARecipe.h"
#include "level/boosts/BoostDescription.h"
#include "level/dialogs/SettingsLevelDialog.h"
#include "level/input/BoardTouchControl.h"
#include "level/wheel/BoostWheelBase.h"
#include "profile/ProfileEvents.h"
#include "shell/hud/Hud.h"
#include "tutorial/TutorialEvents.h"
#include "ui/BackButton.h"
#include "ui/dialogs/DialogManager.h"
#include "ui/widgets/UIUtils.h"
#include "ui/widgets/motion/UITween.h"

namespace Tessarine {
namespace {

using Meta::BackButtonMonitor;
using View::ViewBoard;
using WinCanStart = Events::GameOverWinSequenceCanStart;
using LossCanStart = Events::GameOverLossSequenceCanStart;

/// The back key waits for the level to be uncovered.
constexpr float BACK_KEY_DELAY_SECONDS = 1;

} // namespace

void LevelHUD::Praise::Describe(Engine::Fields<Praise>& fields)
{
    fields.Add("minimumCascadeCount", &Praise::minimumCascadeCount);
    fields.Add("Probability", &Praise::Probability);
    fields.Add("PraiseText", &Praise::PraiseText);
    fields.Add("fancyPrefab", &Praise::fancyPrefab);
}

void LevelHUD::Describe(Engine::Fields<LevelHUD>& fields)
{
    fields.Add("HammerLabel", &LevelHUD::HammerLabel);
    fields.Add("BonusLabel", &LevelHUD::BonusLabel);
    fields.Add("PraiseLabel", &LevelHUD::PraiseLabel);
    fields.Add("ScoreLabel", &LevelHUD::ScoreLabel);
    fields.Add("MovesLabel", &LevelHUD::MovesLabel);
    fields.Add("ScrambleLabel", &LevelHUD::ScrambleLabel);
    fields.Add("NameWatermarkLabel", &LevelHUD::NameWatermarkLabel);
    fields.Add("LastHurrahHurryAnim", &LevelHUD::LastHurrahHurryAnim);
    fields.Add("GoalGridsByNumber", &LevelHUD::GoalGridsByNumber);
    fields.Add("ScoreOnlyGoalGrid", &LevelHUD::ScoreOnlyGoalGrid);
    fields.Add("SettingsButton", &LevelHUD::SettingsButton);
    fields.Add("LowMovesTween", &LevelHUD::LowMovesTween);
    fields.Add("LowMovesScaleTween", &LevelHUD::LowMovesScaleTween);
    fields.Add("HUDPulseAnimation", &LevelHUD::HUDPulseAnimation);
    fields.Add("HUDHeader", &LevelHUD::HUDHeader);
    fields.Add("HUDFooter", &LevelHUD::HUDFooter);
    fields.Add("HUDHeaderNotch", &LevelHUD::HUDHeaderNotch);
    fields.Add("HUDFooterNotch", &LevelHUD::HUDFooterNotch);

    fields.Add("Praises", &LevelHUD::Praises);
    fields.Add("useFancyPraises", &LevelHUD::useFancyPraises);
    fields.Add("scorePulse", &LevelHUD::scorePulse);
    fields.Add("objectivePulse", &LevelHUD::objectivePulse);
    fields.Add("movesPanicColor", &LevelHUD::movesPanicColor);
    fields.Add("movesWarningColor", &LevelHUD::movesWarningColor);
    fields.Add("movesCashInColor", &LevelHUD::movesCashInColor);
    fields.Add("goalFXScaleByNumber", &LevelHUD::goalFXScaleByNumber);
    fields.Add("goalFXScaleScoreOnly", &LevelHUD::goalFXScaleScoreOnly);
    fields.Add("goalHintPosition", &LevelHUD::goalHintPosition);

    fields.Add("IngredientInventoryPrefab", &LevelHUD::IngredientInventoryPrefab);
    fields.Add("NoMoreMovesPrefab", &LevelHUD::NoMoreMovesPrefab);
    fields.Add("LevelCompletePrefab", &LevelHUD::LevelCompletePrefab);
    fields.Add("GameOverPrefab", &LevelHUD::GameOverPrefab);
    fields.Add("BoostWheelPrefab", &LevelHUD::BoostWheelPrefab);
    fields.Add("WorldSpaceCanvasPrefab", &LevelHUD::WorldSpaceCanvasPrefab);
    fields.Add("goalSummaryChangedFXPrefab", &LevelHUD::goalSummaryChangedFXPrefab);
    fields.Add("SettingsDialogPrefab", &LevelHUD::SettingsDialogPrefab);
    fields.Add("PointOfLossDialogPrefab", &LevelHUD::PointOfLossDialogPrefab);
    fields.Add("WinPostGameDialogPrefab", &LevelHUD::WinPostGameDialogPrefab);
    fields.Add("WinPostGameDialogPrefabNoRewards", &LevelHUD::WinPostGameDialogPrefabNoRewards);
    fields.Add("LosePostGameDialogPrefab", &LevelHUD::LosePostGameDialogPrefab);
    fields.Add("LosePostGameDialogPrefabNoRewards", &LevelHUD::LosePostGameDialogPrefabNoRewards);
    fields.Add("DailyChallengeWinPostGameDialogPrefab", &LevelHUD::DailyChallengeWinPostGameDialogPrefab);
    fields.Add("DailyChallengeWinPostGameDialogPrefabNoRewards",
               &LevelHUD::DailyChallengeWinPostGameDialogPrefabNoRewards);

    fields.Method("OnSettingsClick", &LevelHUD::OnSettingsClick);
    fields.Method("OnInventoryClick", &LevelHUD::OnInventoryClick);
    fields.Method("SetSkipToWorldMap", &LevelHUD::SetSkipToWorldMap);
}

void LevelHUD::OnCreate()
{
    originalScoreScale = ScoreLabel->Owner().LocalScale();
    level = App::SceneNavigator().CurrentLevel();
}

void LevelHUD::OnEnable()
{
    AdoptBoard();
    ResetNotices();
    SetupGoalGrid();
    FinalMoveInput = false;
    GameIsOver = false;
    HurrahStarted = false;
    ListenToGame();
    ShowStateOfGame();
    ListenToEvents();
    TakeBackKey();
    UpdateSettingsButtonInteractability();
    RequestCraftingPanel();
    if (level->extraMovesAvailable > 0) {
        StartRoutine(AddExtraMoves());
    }
    UIUtils::FitAroundNotches({HUDHeader, HUDHeaderNotch}, {HUDFooter, HUDFooterNotch});
}

void LevelHUD::OnFirstRun()
{
    for (Praise& praise : Praises) {
        if (useFancyPraises && praise.fancyPrefab) {
            praise.fancyObject = InstantiateInactive(praise.fancyPrefab, Owner());
        }
    }
    if (IngredientInventoryPrefab) {
        IngredientInventoryObject = InstantiateInactive(IngredientInventoryPrefab, Owner());
    }
    boostWheel = BoostWheelParent->FindInChildren<BoostWheelBase>();
    if (!boostWheel) {
        boostWheel = Instantiate(BoostWheelPrefab, BoostWheelParent)->FindInChildren<BoostWheelBase>();
    }
}

void LevelHUD::OnDisable()
{
    level->extraMovesAvailable = 0;
    StopListening();
    Destroy(std::exchange(WorldSpaceCanvas, {}));
    Destroy(LevelCompleteObjectOverride);
    DisableBackButton(false);
    BackButtonMonitor::Unregister(Owner().Find<Meta::BackButton>());
    if (const auto hud = Hud::Instance()) {
        hud->EnableCrafting(false);
    }
}

void LevelHUD::AdoptBoard()
{
    WorldSpaceCanvas = Instantiate(WorldSpaceCanvasPrefab);
    ViewBoard::Instance()->Owner().SetParent(WorldSpaceCanvas, Engine::Keep::World);
}

void LevelHUD::ResetNotices()
{
    if (!LevelCompleteObject) {
        LevelCompleteObject = InstantiateInactive(LevelCompletePrefab, Owner());
        NoMoreMovesObject = InstantiateInactive(NoMoreMovesPrefab, Owner());
        GameOverObject = InstantiateInactive(GameOverPrefab, Owner());
    }
    for (const ObjectHandle& notice :
         {LevelCompleteObject, NoMoreMovesObject, GameOverObject, LastHurrahHurryAnim, HUDPulseAnimation}) {
        UIUtils::SafeSetActive(notice, false);
    }
    ScrambleLabel->Owner().SetActive(false);
    PraiseLabel->Owner().SetActive(false);
    PraiseLabel->Owner().SetLocalScale(0);
}

void LevelHUD::ListenToGame()
{
    ViewBoard::Instance()->Model().OnIdle.Add(this, &LevelHUD::HandleOnIdle);

    IGameStateProvider& hub = App::GameState();
    hub.OnScrambleBegin.Add(this, &LevelHUD::HandleOnNoMovesRemaining);
    hub.OnScrambleFailed.Add(this, &LevelHUD::HandleOnScrambleFailed);
    hub.OnScoreChanged.Add(this, &LevelHUD::OnScoreChange);
    hub.OnGameplayLimitUpdated.Add(this, &LevelHUD::OnLimitSummaryChanged);
    hub.OnGameplayGoalUpdated.Add(this, &LevelHUD::HandleOnGoalSummaryChanged);
    hub.OnGameWon.Add(this, &LevelHUD::HandleOnGameWon);
    hub.OnGameLost.Add(this, [this](LossDescription*) { LockControls(); });
    hub.OnScoreFinalized.Add(this, [this](bool, int, int) { StopScoreRunUp(); });
    hub.OnScoreWillBecomeFinal.Add(this, &LevelHUD::HandleScoreWillBecomeFinal);

    BoardTouchControl::Instance()->OnModeChange.Add(this, [this](auto mode, const BoostDescription* boost) {
        if (mode == BoardTouchControl::Mode::Hammer) {
            ShowBoardText(boost->UsePrompt(), {boost->PromptLocation, 0});
        } else {
            HideBoardText();
        }
    });
}

void LevelHUD::ListenToEvents()
{
    IEventManager& events = App::EventManager();
    events.RegisterListenerForEvent<Events::DialogSequenceStarted>(this, &LevelHUD::HandleDialogSequenceStarted);
    events.RegisterListenerForEvent<Events::DialogSequenceEnded>(this, &LevelHUD::HandleDialogSequenceEnded);
    events.RegisterListenerForEvent<Events::CraftingDeeplink>(this, &LevelHUD::HandleCraftingDeeplink);
    events.RegisterListenerForEvent<Events::LootAwarded>(this, &LevelHUD::HandleOnInGameCurrencyReward);
    events.RegisterListenerForEvent<WinCanStart>(this, &LevelHUD::HandleGameOverWinSequenceCanStart);
    events.RegisterListenerForEvent<LossCanStart>(this, &LevelHUD::HandleGameOverLossSequenceCanStart);
}

void LevelHUD::StopListening()
{
    if (const auto touchControl = BoardTouchControl::InstanceOrNull()) {
        touchControl->OnModeChange.RemoveAll(this);
    }
    if (const auto board = ViewBoard::InstanceOrNull(); board && board->IsInitialized()) {
        board->Model().OnIdle.RemoveAll(this);
    }
    IGameStateProvider& hub = App::GameState();
    for (Engine::Subscriptions* notification : std::initializer_list<Engine::Subscriptions*>{
             &hub.OnScrambleBegin, &hub.OnScrambleFailed, &hub.OnScoreChanged, &hub.OnGameplayLimitUpdated,
             &hub.OnGameplayGoalUpdated, &hub.OnGameWon, &hub.OnGameLost, &hub.OnScoreFinalized,
             &hub.OnScoreWillBecomeFinal}) {
        notification->RemoveAll(this);
    }
    IEventManager& events = App::EventManager();
    events.UnregisterListenerForEvent<Events::DialogSequenceStarted>(this, &LevelHUD::HandleDialogSequenceStarted);
    events.UnregisterListenerForEvent<Events::DialogSequenceEnded>(this, &LevelHUD::HandleDialogSequenceEnded);
    events.UnregisterListenerForEvent<Events::CraftingDeeplink>(this, &LevelHUD::HandleCraftingDeeplink);
    events.UnregisterListenerForEvent<Events::LootAwarded>(this, &LevelHUD::HandleOnInGameCurrencyReward);
    events.UnregisterListenerForEvent<WinCanStart>(this, &LevelHUD::HandleGameOverWinSequenceCanStart);
    events.UnregisterListenerForEvent<LossCanStart>(this, &LevelHUD::HandleGameOverLossSequenceCanStart);
}

void LevelHUD::HandleOnInGameCurrencyReward(const Events::LootAwarded& loot)
{
    lootAwards[loot.Currency] += loot.Award;
}

void LevelHUD::ShowStateOfGame()
{
    const IGameStateProvider& hub = App::GameState();
    ScoreLabel->Owner().SetLocalScale(originalScoreScale);
    CurrentScoreDisplay = 0;
    DisplayScore();
    OnScoreChange(hub.CurrentScore());
    for (ILimitState* limit : hub.Limits()) {
        OnLimitSummaryChanged(*limit);
    }
    for (IGoalState* goal : hub.Goals()) {
        HandleOnGoalSummaryChanged(*goal);
    }
    NameWatermarkLabel->SetText(level->SceneFilename);
}

void LevelHUD::TakeBackKey()
{
    DisableBackButton(false);
    BackButtonMonitor::Register(Owner().Find<Meta::BackButton>());
    BackButtonMonitor::Pause(true);
    // In real time: the settings, opened at once, stop the game's clock.
    Engine::Tween::After(Owner(), BACK_KEY_DELAY_SECONDS, [] { BackButtonMonitor::Pause(false); }).Unscaled();
}

void LevelHUD::DisableBackButton(bool disable)
{
    if (const auto backButton = Owner().Find<Meta::BackButton>()) {
        backButton->SetEnabled(!disable);
    }
}

Engine::Handle<RecipeIcon> LevelHUD::GetIconForBoost(const BoostDescription* boost) const
{
    return boostWheel->GetIconForBoost(boost);
}

void LevelHUD::SetDialogSequenceShowing(bool isShowing)
{
    DialogSequenceShowing = isShowing;
    UpdateSettingsButtonInteractability();
}

void LevelHUD::UpdateSettingsButtonInteractability()
{
    if (SettingsButton) {
        SettingsButton->SetInteractable(!DialogSequenceShowing && !FinalMoveInput);
    }
}

void LevelHUD::OnSettingsClick()
{
    // The back key comes here too, and must not get past a button that is switched off.
    if (DialogSequenceShowing || FinalMoveInput) {
        return;
    }
    if (const auto panel = Ui::SelectARecipe::Current()) {
        // Without its input it stays open behind the settings.
        panel->EnableInput(false);
        panel->ForceClose();
        App::EventManager().RegisterListenerForEvent<Events::LastDialogClosed>(this, &LevelHUD::HandleLastDialogClosed);
    }
    const auto dialog = DialogManager::Instance()->ShowDialog<SettingsLevelDialog>(SettingsDialogPrefab);
    dialog->levelDescription = ViewBoard::Instance()->TheLevelDescription;
}

void LevelHUD::HandleLastDialogClosed(const Events::LastDialogClosed&)
{
    App::EventManager().UnregisterListenerForEvent<Events::LastDialogClosed>(this, &LevelHUD::HandleLastDialogClosed);
    EnableCraftingInput(!App::GameState().GameOver());
}

void LevelHUD::RequestCraftingPanel()
{
    if (Crafting::IsUnlocked()) {
        Hud::Instance()->GetOrCreateCrafting([](auto) { EnableCraftingInput(true); });
    }
}

void LevelHUD::EnableCraftingInput(bool enable)
{
    if (const auto panel = Ui::SelectARecipe::Current()) {
        panel->EnableInput(enable);
    }
}

void LevelHUD::OnInventoryClick()
{
    IngredientInventoryObject->SetActive(!IngredientInventoryObject->IsActiveSelf());
}

} // namespace Tessarine
