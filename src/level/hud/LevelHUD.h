#pragma once

#include "app/flow/ISceneNavigator.h"
#include "engine/core/Event.h"
#include "engine/scene/SceneObject.h"
#include "level/hud/LevelEnding.h"
#include "level/hud/LevelNotices.h"
#include "ui/widgets/motion/PulseConfiguration.h"

namespace Engine {
class Button;
class GridLayout;
class Label;
} // namespace Engine

namespace Tessarine {

class BoostDescription;
class BoostWheelBase;
class IGoalState;
class ILimitState;
class LimitCell;
class RecipeIcon;

namespace Events {
struct LastDialogClosed;
struct DialogSequenceEnded;
struct DialogSequenceStarted;
} // namespace Events

namespace Meta {
enum class LevelType;
}

namespace UI {
class UITween;
}

/// The screen around the board: score, moves, goals and buttons. What it says over the board it leaves to its
/// LevelNotices, and the road from the game's end to the last dialog to its LevelEnding.
///
/// Its set-up and buttons are in LevelHUD.cpp, the numbers in LevelHUDCounters.cpp.
class LevelHUD : public Engine::Component {
public:
    using LabelHandle = Engine::Handle<Engine::Label>;

    static void Describe(Engine::Fields<LevelHUD>& fields);

    /// A promotion answers these with a template of its own, or with none.
    static Engine::Query<ObjectHandle>& GetPromotionPointOfLossDialog();
    /// It is told the level's type, whether it was won, whether a loss resets the campaign, and whether it gave
    /// rewards.
    static Engine::Query<ObjectHandle, Meta::LevelType, bool, bool, bool>& GetPromotionPostGameDialog();

    void ShowBoardText(std::string_view text, Engine::Vec3 position) { notices->ShowBoardText(text, position); }
    void HideBoardText() { notices->HideBoardText(); }
    void PlayGoalUpdateEffect(ObjectHandle location);

    /// False until the HUD's first frame.
    Engine::Handle<BoostWheelBase> GetBoostWheel() const { return boostWheel; }
    Engine::Handle<RecipeIcon> GetIconForBoost(const BoostDescription* boost) const;
    /// The parent of the board.
    ObjectHandle GetWorldSpaceCanvas() const { return WorldSpaceCanvas; }

    void OnSettingsClick();
    void OnInventoryClick();

    /// The board has finished its ending: on to the offer of more moves, a cinematic, the map or the post-game dialog.
    void FinishLevelSequence() { ending->FinishLevelSequence(); }
    void LastHurrahBegun(bool hasStarted) { notices->LastHurrahBegun(hasStarted); }
    void LastHurrahSpeedUp(bool isOn) { ending->LastHurrahSpeedUp(isOn); }
    /// Either takes the place of the post-game dialog.
    void SetShowCinematic(Cinematic cinematic) { ending->CinematicToShow = cinematic; }
    void SetSkipToWorldMap() { ending->SkipToWorldMap = true; }

    /// Set before the HUD's first frame.
    ObjectHandle BoostWheelParent;
    LabelHandle ScoreLabel;
    /// Where a goal that is held down explains itself.
    Engine::Vec3 goalHintPosition{};

private:
    void OnCreate() override;
    void OnEnable() override;
    void OnFirstRun() override;
    void OnDisable() override;

    void AdoptBoard();
    void ListenToGame();
    void ListenToEvents();
    void StopListening();
    void ShowStateOfGame();
    void TakeBackKey();
    void DisableBackButton(bool disable);
    void HandleDialogSequenceStarted(const Events::DialogSequenceStarted&) { SetDialogSequenceShowing(true); }
    void HandleDialogSequenceEnded(const Events::DialogSequenceEnded&) { SetDialogSequenceShowing(false); }
    void SetDialogSequenceShowing(bool isShowing);
    void UpdateSettingsButtonInteractability();

    void SetupGoalGrid();
    void HandleOnGoalSummaryChanged(IGoalState& goal);
    Engine::Routine ShowGoalEffect(ObjectHandle location);
    void OnScoreChange(int score);
    Engine::Routine ScoreRunUpCoroutine();
    void DisplayScore();
    void OnLimitSummaryChanged(ILimitState& limit);
    void LowMovesWarning(int movesLeft);
    void FadeLowMovesWarning();
    Engine::Routine TurnOffTweens(float seconds);
    Engine::Routine AddExtraMoves();
    Engine::Routine GreetBoughtMoves();
    void PulseForMoreMoves();
    void PulseMoves(const PulseConfiguration& pulse);
    void StartScoreRunUp();
    void StopScoreRunUp();
    void Emphasize(float growth, Engine::Color from, Engine::Color to, float seconds);

    static void RequestCraftingPanel();
    static void EnableCraftingInput(bool enable);
    void HandleLastDialogClosed(const Events::LastDialogClosed& event);

    void HandleScoreWillBecomeFinal(bool win, int score, int stars);
    void HandleOnGameWon();
    void LockControls();
    void UnlockControls();

    // Parts of the template.
    Engine::Handle<LevelNotices> notices;
    Engine::Handle<LevelEnding> ending;
    LabelHandle MovesLabel;
    LabelHandle NameWatermarkLabel;
    /// The grid for n goals is at n - 1, as is the scale of its effect.
    std::vector<Engine::Handle<Engine::GridLayout>> GoalGridsByNumber;
    Engine::Handle<Engine::GridLayout> ScoreOnlyGoalGrid;
    Engine::Handle<Engine::Button> SettingsButton;
    Engine::Handle<UI::UITween> LowMovesTween;
    Engine::Handle<UI::UITween> LowMovesScaleTween;
    ObjectHandle HUDPulseAnimation;
    ObjectHandle HUDHeader;
    ObjectHandle HUDFooter;
    ObjectHandle HUDHeaderNotch;
    ObjectHandle HUDFooterNotch;

    // Its look.
    PulseConfiguration scorePulse;
    PulseConfiguration objectivePulse;
    Engine::Color movesPanicColor;
    Engine::Color movesWarningColor;
    Engine::Color movesCashInColor;
    std::vector<Engine::Vec3> goalFXScaleByNumber;
    Engine::Vec3 goalFXScaleScoreOnly{1};

    // Templates.
    ObjectHandle IngredientInventoryPrefab;
    ObjectHandle BoostWheelPrefab;
    ObjectHandle WorldSpaceCanvasPrefab;
    ObjectHandle goalSummaryChangedFXPrefab;
    ObjectHandle SettingsDialogPrefab;

    // What it has made of them.
    ObjectHandle IngredientInventoryObject;
    ObjectHandle WorldSpaceCanvas;
    Engine::Handle<BoostWheelBase> boostWheel;
    /// In the order of the goals.
    std::vector<Engine::Handle<LimitCell>> limitCells;

    // The level in play.
    LevelDescription* level = nullptr;
    Engine::Vec3 originalScoreScale{1};
    Engine::Vec3 goalSummaryFXScale{1};
    int TargetScoreDisplay = 0;
    int CurrentScoreDisplay = 0;
    bool DialogSequenceShowing = false;
    Engine::RoutineHandle scoreRunUp;
    Engine::RoutineHandle lowMovesTurnOff;
    bool FinalMoveInput = false;
    /// The moves that are left are being cashed in.
    bool ScoreRunupInProgress = false;
};

} // namespace Tessarine
