#pragma once

#include "app/flow/ISceneNavigator.h"
#include "engine/core/Event.h"
#include "engine/scene/SceneObject.h"
#include "level/dialogs/LootAwards.h"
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
struct CraftingDeeplink;
struct LastDialogClosed;
struct DialogSequenceEnded;
struct DialogSequenceStarted;
struct GameOverLossSequenceCanStart;
struct GameOverWinSequenceCanStart;
struct LootAwarded;
} // namespace Events

namespace Meta {
enum class LevelType;
}

namespace UI {
class UITween;
}

/// The screen around the board: score, moves, goals and notices, and the road from the game's end to its last dialog.
///
/// Its set-up and buttons are in LevelHUD.cpp, the numbers in LevelHUDCounters.cpp, what it says over the board in
/// LevelHUDNotices.cpp, and the end of the level in LevelHUDEnding.cpp.
class LevelHUD : public Engine::Component {
public:
    using ObjectHandle = Engine::Handle<Engine::SceneObject>;
    using LabelHandle = Engine::Handle<Engine::Label>;

    /// What may be said after a cascade of at least some length.
    struct Praise {
        static void Describe(Engine::Fields<Praise>& fields);

        int minimumCascadeCount = 0;
        float Probability = 0;
        /// Shown as it stands, where there is no animated praise.
        std::string PraiseText;
        ObjectHandle fancyPrefab;
        ObjectHandle fancyObject;
    };

    static void Describe(Engine::Fields<LevelHUD>& fields);

    /// A promotion answers these with a template of its own, or with none.
    static Engine::Query<ObjectHandle>& GetPromotionPointOfLossDialog();
    /// It is told the level's type, whether it was won, whether a loss resets the campaign, and whether it gave
    /// rewards.
    static Engine::Query<ObjectHandle, Meta::LevelType, bool, bool, bool>& GetPromotionPostGameDialog();

    void ShowBoardText(std::string_view text, Engine::Vec3 position);
    void HideBoardText();
    void PlayGoalUpdateEffect(ObjectHandle location);

    /// False until the HUD's first frame.
    Engine::Handle<BoostWheelBase> GetBoostWheel() const { return boostWheel; }
    Engine::Handle<RecipeIcon> GetIconForBoost(const BoostDescription* boost) const;
    /// The parent of the board.
    ObjectHandle GetWorldSpaceCanvas() const { return WorldSpaceCanvas; }

    void OnSettingsClick();
    void OnInventoryClick();

    /// The board has finished its ending: on to the offer of more moves, a cinematic, the map or the post-game dialog.
    void FinishLevelSequence();
    void LastHurrahBegun(bool hasStarted) { HurrahStarted = hasStarted; }
    void LastHurrahSpeedUp(bool isOn);
    /// Either takes the place of the post-game dialog.
    void SetShowCinematic(Cinematic cinematic) { CinematicToShow = cinematic; }
    void SetSkipToWorldMap() { SkipToWorldMap = true; }

    /// Set before the HUD's first frame.
    ObjectHandle BoostWheelParent;
    LabelHandle ScoreLabel;
    /// Where a goal that is held down explains itself.
    Engine::Vec3 goalHintPosition{};
    /// Whether a praise shows its animation, where it has one. Read in the first frame.
    bool useFancyPraises = false;

private:
    void OnCreate() override;
    void OnEnable() override;
    void OnFirstRun() override;
    void OnDisable() override;

    void AdoptBoard();
    void ResetNotices();
    void ListenToGame();
    void ListenToEvents();
    void StopListening();
    void HandleOnInGameCurrencyReward(const Events::LootAwarded& loot);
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
    void StartScoreRunUp();
    void StopScoreRunUp();
    void Emphasize(float growth, Engine::Color from, Engine::Color to, float seconds);

    void SetBoardText(std::string_view text, Engine::Vec3 position);
    void AnimateBoardText(Engine::Routine animation);
    Engine::Routine ScaleTextIn(float duration);
    Engine::Routine ScaleTextOut(float duration);
    static void RequestCraftingPanel();
    static void EnableCraftingInput(bool enable);
    void HandleLastDialogClosed(const Events::LastDialogClosed& event);
    void HandleCraftingDeeplink(const Events::CraftingDeeplink& link);
    Engine::Routine ScaleTextInThenOut();
    void HandleOnIdle(bool idled, int cascadeCount);
    void ShowPraise(int intensity);
    void HidePraise();
    Engine::Routine PraiseOnTheBeat(int index);
    Engine::Routine ShowPlainPraise(int index);
    Engine::Routine ShowFancyPraise(int index);
    void HandleOnNoMovesRemaining();
    void HandleOnScrambleFailed();
    Engine::Routine ScrambleKillCoroutine();

    void HandleScoreWillBecomeFinal(bool win, int score, int stars);
    void HandleOnGameWon();
    void LockControls();
    void HandleGameOverWinSequenceCanStart(const Events::GameOverWinSequenceCanStart& win);
    void HandleGameOverLossSequenceCanStart(const Events::GameOverLossSequenceCanStart& loss);
    Engine::Routine FinishLevelCoroutine();
    bool CanOfferMoreMoves() const;
    void OfferMoreMoves();
    void HandlePOLDialogClosed(bool offerAccepted);
    Engine::Routine LeaveLevel();
    bool HasAnyReward() const;
    ObjectHandle SetupGameOverDialogPrefab(Meta::LevelType levelType, bool anyReward) const;
    void ShowGameOver();

    // Parts of the template.
    LabelHandle HammerLabel;
    LabelHandle BonusLabel;
    LabelHandle PraiseLabel;
    LabelHandle MovesLabel;
    LabelHandle ScrambleLabel;
    LabelHandle NameWatermarkLabel;
    ObjectHandle LastHurrahHurryAnim;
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
    /// From the faintest to the strongest.
    std::vector<Praise> Praises;
    PulseConfiguration scorePulse;
    PulseConfiguration objectivePulse;
    Engine::Color movesPanicColor;
    Engine::Color movesWarningColor;
    Engine::Color movesCashInColor;
    std::vector<Engine::Vec3> goalFXScaleByNumber;
    Engine::Vec3 goalFXScaleScoreOnly{1};

    // Templates.
    ObjectHandle IngredientInventoryPrefab;
    ObjectHandle NoMoreMovesPrefab;
    ObjectHandle LevelCompletePrefab;
    ObjectHandle GameOverPrefab;
    ObjectHandle BoostWheelPrefab;
    ObjectHandle WorldSpaceCanvasPrefab;
    ObjectHandle goalSummaryChangedFXPrefab;
    ObjectHandle SettingsDialogPrefab;
    ObjectHandle PointOfLossDialogPrefab;
    ObjectHandle WinPostGameDialogPrefab;
    ObjectHandle WinPostGameDialogPrefabNoRewards;
    ObjectHandle LosePostGameDialogPrefab;
    ObjectHandle LosePostGameDialogPrefabNoRewards;
    ObjectHandle DailyChallengeWinPostGameDialogPrefab;
    ObjectHandle DailyChallengeWinPostGameDialogPrefabNoRewards;

    // What it has made of them.
    ObjectHandle IngredientInventoryObject;
    ObjectHandle NoMoreMovesObject;
    ObjectHandle LevelCompleteObject;
    ObjectHandle LevelCompleteObjectOverride;
    ObjectHandle GameOverObject;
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
    LootAwards lootAwards;
    bool DialogSequenceShowing = false;
    Engine::RoutineHandle scoreRunUp;
    Engine::RoutineHandle textScaleCoroutine;
    Engine::RoutineHandle praiseRoutine;
    Engine::RoutineHandle lowMovesTurnOff;

    // Its end.
    bool FinalMoveInput = false;
    bool GameIsOver = false;
    bool GameIsWin = false;
    bool HurrahStarted = false;
    /// The moves that are left are being cashed in.
    bool ScoreRunupInProgress = false;
    bool isFastForwardShown = false;
    bool SkipToWorldMap = false;
    Cinematic CinematicToShow = Cinematic::None;
    LossDescription* LossReasonDescription = nullptr;
    std::string GameOverTitle;
};

} // namespace Tessarine
