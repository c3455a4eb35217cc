/*
 * Runs the HUD of a level and decides when its controls may be used. OnEnable takes in the board,
 * subscribes to the game and then feeds the current score, limits and goals through the same
 * handlers that later changes use; OnDisable undoes the subscriptions. The end of a game locks the
 * settings, back key and crafting, and LevelEnding's OnPlayResumed unlocks them when more moves
 * are bought. Tutorial sequences and the final move block the settings separately, through two
 * flags that are read together.
 */
#include "level/hud/LevelHUD.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/events/SceneEvents.h"
#include "app/flow/IGameStateProvider.h"
#include "board/view/ViewBoard.h"
#include "engine/input/Input.h"
#include "engine/reflect/Fields.h"
#include "engine/ui/Label.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/layout/GridLayout.h"
#include "features/crafting/screens/panel/SelectARecipe.h"
#include "level/boosts/BoostDescription.h"
#include "level/dialogs/SettingsLevelDialog.h"
#include "level/input/BoardTouchControl.h"
#include "level/wheel/BoostWheelBase.h"
#include "shell/hud/Hud.h"
#include "tutorial/TutorialEvents.h"
#include "ui/BackButton.h"
#include "ui/dialogs/DialogManager.h"
#include "ui/dialogs/LeavingPicture.h"
#include "ui/widgets/UIUtils.h"
#include "ui/widgets/motion/UITween.h"

namespace Tessarine {
namespace {

using Meta::BackButtonMonitor;
using View::ViewBoard;

/// The back key waits for the level to be uncovered.
constexpr float BACK_KEY_DELAY_SECONDS = 1;

} // namespace

void LevelHUD::Describe(Engine::Fields<LevelHUD>& fields)
{
    fields.Add("notices", &LevelHUD::notices);
    fields.Add("ending", &LevelHUD::ending);
    fields.Add("ScoreLabel", &LevelHUD::ScoreLabel);
    fields.Add("MovesLabel", &LevelHUD::MovesLabel);
    fields.Add("NameWatermarkLabel", &LevelHUD::NameWatermarkLabel);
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

    fields.Add("scorePulse", &LevelHUD::scorePulse);
    fields.Add("objectivePulse", &LevelHUD::objectivePulse);
    fields.Add("movesPanicColor", &LevelHUD::movesPanicColor);
    fields.Add("movesWarningColor", &LevelHUD::movesWarningColor);
    fields.Add("movesCashInColor", &LevelHUD::movesCashInColor);
    fields.Add("goalFXScaleByNumber", &LevelHUD::goalFXScaleByNumber);
    fields.Add("goalFXScaleScoreOnly", &LevelHUD::goalFXScaleScoreOnly);
    fields.Add("goalHintPosition", &LevelHUD::goalHintPosition);

    fields.Add("IngredientInventoryPrefab", &LevelHUD::IngredientInventoryPrefab);
    fields.Add("BoostWheelPrefab", &LevelHUD::BoostWheelPrefab);
    fields.Add("WorldSpaceCanvasPrefab", &LevelHUD::WorldSpaceCanvasPrefab);
    fields.Add("goalSummaryChangedFXPrefab", &LevelHUD::goalSummaryChangedFXPrefab);
    fields.Add("SettingsDialogPrefab", &LevelHUD::SettingsDialogPrefab);

    fields.Method("OnSettingsClick", &LevelHUD::OnSettingsClick);
    fields.Method("OnInventoryClick", &LevelHUD::OnInventoryClick);
    fields.Method("SetSkipToWorldMap", &LevelHUD::SetSkipToWorldMap);
}

// The hook is a static local, made on first use and shared by all callers, so it can be attached
// to or asked without any LevelHUD at hand.
Engine::Query<LevelHUD::ObjectHandle>& LevelHUD::GetPromotionPointOfLossDialog()
{
    static Engine::Query<LevelHUD::ObjectHandle> hook;
    return hook;
}

// Asked with the level type, whether the game was won, whether the loss resets the campaign, and
// whether there is any reward. The three bools are easily swapped without a compile error.
Engine::Query<LevelHUD::ObjectHandle, Meta::LevelType, bool, bool, bool>& LevelHUD::GetPromotionPostGameDialog()
{
    static Engine::Query<LevelHUD::ObjectHandle, Meta::LevelType, bool, bool, bool> hook;
    return hook;
}

void LevelHUD::OnCreate()
{
    // Taken once, before the HUD animates the label, so that ShowStateOfGame can put back the true
    // size each time the HUD is enabled.
    originalScoreScale = ScoreLabel->Owner().LocalScale();
    level = App::SceneNavigator().CurrentLevel();
    // Added here and not in OnEnable, as StopListening does not remove it and enabling again would
    // add it twice.
    ending->OnPlayResumed.Add(this, [this] {
        UnlockControls();
        StartRoutine(GreetBoughtMoves());
    });
}

void LevelHUD::OnEnable()
{
    AdoptBoard();
    UIUtils::SafeSetActive(HUDPulseAnimation, false);
    SetupGoalGrid();
    // Cleared before UpdateSettingsButtonInteractability below, which would otherwise keep the
    // button off from the last game.
    FinalMoveInput = false;
    ListenToGame();
    ShowStateOfGame();
    ListenToEvents();
    TakeBackKey();
    UpdateSettingsButtonInteractability();
    RequestCraftingPanel();
    // OnDisable sets the number back to 0, so moves granted for one visit are not added again on
    // the next.
    if (level->extraMovesAvailable > 0) {
        StartRoutine(AddExtraMoves());
    }
    UIUtils::FitAroundNotches({HUDHeader, HUDHeaderNotch}, {HUDFooter, HUDFooterNotch});
}

void LevelHUD::OnFirstRun()
{
    // The inventory is optional. It is created inactive and appears only when OnInventoryClick
    // turns it on.
    if (IngredientInventoryPrefab) {
        IngredientInventoryObject = InstantiateInactive(IngredientInventoryPrefab, Owner());
        // It would hide the text.
        notices->OnBoardText.Add(this, [this] { HideInMotion(IngredientInventoryObject); });
    }
    // A wheel already placed under the parent is used as it is; the prefab is instantiated only if
    // none is found.
    boostWheel = BoostWheelParent->FindInChildren<BoostWheelBase>();
    if (!boostWheel) {
        boostWheel = Instantiate(BoostWheelPrefab, BoostWheelParent)->FindInChildren<BoostWheelBase>();
    }
}

void LevelHUD::OnDisable()
{
    level->extraMovesAvailable = 0;
    StopListening();
    // The exchange empties the member as the canvas is destroyed, and the next OnEnable makes a
    // new one in AdoptBoard.
    Destroy(std::exchange(WorldSpaceCanvas, {}));
    // LockControls may have left the button disabled, so it is enabled again before it leaves the
    // monitor.
    DisableBackButton(false);
    BackButtonMonitor::Unregister(Owner().Find<Meta::BackButton>());
    // The shell's HUD may already be gone when this one is disabled.
    if (const auto hud = Hud::Instance()) {
        hud->EnableCrafting(false);
    }
}

void LevelHUD::AdoptBoard()
{
    WorldSpaceCanvas = Instantiate(WorldSpaceCanvasPrefab);
    // Only the parent changes: the board keeps its place in the world.
    ViewBoard::Instance()->Owner().SetParent(WorldSpaceCanvas, Engine::Keep::World);
}

void LevelHUD::ListenToGame()
{
    IGameStateProvider& hub = App::GameState();
    hub.OnScoreChanged.Add(this, &LevelHUD::OnScoreChange);
    hub.OnGameplayLimitUpdated.Add(this, &LevelHUD::OnLimitSummaryChanged);
    hub.OnGameplayGoalUpdated.Add(this, &LevelHUD::HandleOnGoalSummaryChanged);
    hub.OnGameWon.Add(this, &LevelHUD::HandleOnGameWon);
    // Lambdas like this one can't be named again for removal, which is why StopListening uses
    // RemoveAll. A notification added here must also join the list there.
    hub.OnGameLost.Add(this, [this](LossDescription*) { LockControls(); });
    hub.OnScoreFinalized.Add(this, [this](bool, int, int) { StopScoreRunUp(); });
    hub.OnScoreWillBecomeFinal.Add(this, &LevelHUD::HandleScoreWillBecomeFinal);

    // Choosing the hammer shows the boost's prompt at its own height; a change to any other mode
    // takes the text away.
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
}

void LevelHUD::StopListening()
{
    // The touch control may be destroyed before the HUD, so this asks for it without insisting,
    // unlike ListenToGame.
    if (const auto touchControl = BoardTouchControl::InstanceOrNull()) {
        touchControl->OnModeChange.RemoveAll(this);
    }
    IGameStateProvider& hub = App::GameState();
    for (Engine::Subscriptions* notification : std::initializer_list<Engine::Subscriptions*>{
             &hub.OnScoreChanged, &hub.OnGameplayLimitUpdated, &hub.OnGameplayGoalUpdated, &hub.OnGameWon,
             &hub.OnGameLost, &hub.OnScoreFinalized, &hub.OnScoreWillBecomeFinal}) {
        notification->RemoveAll(this);
    }
    IEventManager& events = App::EventManager();
    events.UnregisterListenerForEvent<Events::DialogSequenceStarted>(this, &LevelHUD::HandleDialogSequenceStarted);
    events.UnregisterListenerForEvent<Events::DialogSequenceEnded>(this, &LevelHUD::HandleDialogSequenceEnded);
}

void LevelHUD::ShowStateOfGame()
{
    const IGameStateProvider& hub = App::GameState();
    ScoreLabel->Owner().SetLocalScale(originalScoreScale);
    // The shown score restarts from 0 and is drawn once, and only then does OnScoreChange receive
    // the real one, even if that is 0 too.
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

void LevelHUD::HandleScoreWillBecomeFinal(bool, int, int)
{
    // Set before LockControls, which reads it when it updates the settings button.
    FinalMoveInput = true;
    LockControls();
}

void LevelHUD::HandleOnGameWon()
{
    LockControls();
    // The run-up goes on until OnScoreFinalized stops it.
    StartScoreRunUp();
}

void LevelHUD::LockControls()
{
    UpdateSettingsButtonInteractability();
    DisableBackButton(true);
    // Opened just before, they would hear no back key any more, and stop the clock that the ending runs by.
    DialogManager::Instance()->CloseDialogWith<SettingsLevelDialog>();
    // Pauses the whole monitor, beyond this HUD's own button. UnlockControls does not lift this;
    // LevelEnding::FinishLevelCoroutine does.
    BackButtonMonitor::Pause(true);
    // Comes after the settings are closed, since closing them can lead to HandleLastDialogClosed,
    // which sets the same input.
    EnableCraftingInput(false);
}

void LevelHUD::UnlockControls()
{
    // Cleared first, or the settings button would stay off after more moves are bought.
    FinalMoveInput = false;
    EnableCraftingInput(true);
    UpdateSettingsButtonInteractability();
    DisableBackButton(false);
}

void LevelHUD::TakeBackKey()
{
    DisableBackButton(false);
    // A dialog can have come up while the level loaded.
    BackButtonMonitor::RegisterBelowOthers(Owner().Find<Meta::BackButton>());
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
    // Needs the wheel that OnFirstRun finds or creates, so it can't be asked before then.
    return boostWheel->GetIconForBoost(boost);
}

void LevelHUD::SetDialogSequenceShowing(bool isShowing)
{
    DialogSequenceShowing = isShowing;
    UpdateSettingsButtonInteractability();
    if (isShowing) {
        // Opened just before, they would lie out of reach beneath the lesson, and stop the clock that it runs by.
        DialogManager::Instance()->CloseDialogWith<SettingsLevelDialog>();
    }
}

void LevelHUD::UpdateSettingsButtonInteractability()
{
    if (SettingsButton) {
        // Both flags must be clear: a lesson that ends during the final move does not bring the
        // button back.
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
        // Listens only when a panel was closed for the settings, as only then is there input to
        // give back.
        App::EventManager().RegisterListenerForEvent<Events::LastDialogClosed>(this, &LevelHUD::HandleLastDialogClosed);
    }
    const auto dialog = DialogManager::Instance()->ShowDialog<SettingsLevelDialog>(SettingsDialogPrefab);
    dialog->levelDescription = ViewBoard::Instance()->TheLevelDescription;
}

void LevelHUD::HandleLastDialogClosed(const Events::LastDialogClosed&)
{
    // Serves a single closing; the next click on the settings with the panel open registers it
    // again.
    App::EventManager().UnregisterListenerForEvent<Events::LastDialogClosed>(this, &LevelHUD::HandleLastDialogClosed);
    // The game may have ended while the settings were open, and LockControls itself closes them.
    // Without this test that closing would give the crafting panel its input back.
    EnableCraftingInput(!FinalMoveInput && !App::GameState().GameOver());
}

void LevelHUD::RequestCraftingPanel()
{
    if (Crafting::IsUnlocked()) {
        // The panel may be created only now, so its input is switched on in the callback, once it
        // exists. The lambda captures nothing, which works because EnableCraftingInput is static.
        Hud::Instance()->GetOrCreateCrafting([](auto) { EnableCraftingInput(true); });
    }
}

void LevelHUD::EnableCraftingInput(bool enable)
{
    // Does nothing while there is no panel, so the locking code need not know whether crafting is
    // unlocked.
    if (const auto panel = Ui::SelectARecipe::Current()) {
        panel->EnableInput(enable);
    }
}

void LevelHUD::OnInventoryClick()
{
    // Each click turns the inventory's own active state around: shown becomes hidden, and hidden
    // shown.
    ShowOrHideInMotion(IngredientInventoryObject, !IngredientInventoryObject->IsActiveSelf());
    Engine::Input::Instance().NoteNewMeaning();
}

} // namespace Tessarine
