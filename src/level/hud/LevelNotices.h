#pragma once

#include "engine/core/Event.h"
#include "engine/scene/SceneObject.h"

namespace Engine {
class Label;
} // namespace Engine

namespace Tessarine {

class LevelDescription;

namespace Events {
struct CraftingDeeplink;
struct DialogSequenceStarted;
} // namespace Events

/// What the level's HUD says over the board: prompts, praise, that no move is left, and how the game has ended.
class LevelNotices : public Engine::Component {
public:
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

    static void Describe(Engine::Fields<LevelNotices>& fields);

    void ShowBoardText(std::string_view text, Engine::Vec3 position);
    void HideBoardText();
    /// A text comes up over the board.
    Engine::Event<> OnBoardText;

    // From either announcement on it neither praises nor speaks of moves, unless the loss is taken back.
    void AnnounceWin(const LevelDescription* level);
    void AnnounceLoss();
    void TakeBackLoss();
    void LastHurrahBegun(bool hasStarted) { HurrahStarted = hasStarted; }

    /// Whether a praise shows its animation, where it has one. Read in the first frame.
    bool useFancyPraises = false;

private:
    void OnEnable() override;
    void OnFirstRun() override;
    void OnDisable() override;

    void ResetNotices();
    void SetBoardText(std::string_view text, Engine::Vec3 position);
    void AnimateBoardText(Engine::Routine animation);
    Engine::Routine ScaleTextIn(float duration);
    Engine::Routine ScaleTextOut(float duration);
    void HandleCraftingDeeplink(const Events::CraftingDeeplink& link);
    Engine::Routine ScaleTextInThenOut();
    void HandleOnIdle(bool idled, int cascadeCount);
    void ShowPraise(int intensity);
    void HidePraise();
    /// A lesson dims the HUD, and praise with it.
    void HandleDialogSequenceStarted(const Events::DialogSequenceStarted&) { HidePraise(); }
    Engine::Routine PraiseOnTheBeat(int index);
    Engine::Routine ShowPlainPraise(int index);
    Engine::Routine ShowFancyPraise(int index);
    void HandleOnNoMovesRemaining();
    void HandleOnScrambleFailed();
    Engine::Routine ScrambleKillCoroutine();

    LabelHandle HammerLabel;
    LabelHandle PraiseLabel;
    LabelHandle ScrambleLabel;
    /// From the faintest to the strongest.
    std::vector<Praise> Praises;
    ObjectHandle NoMoreMovesPrefab;
    ObjectHandle LevelCompletePrefab;
    ObjectHandle GameOverPrefab;

    ObjectHandle NoMoreMovesObject;
    ObjectHandle LevelCompleteObject;
    ObjectHandle LevelCompleteObjectOverride;
    ObjectHandle GameOverObject;
    Engine::RoutineHandle textScaleCoroutine;
    Engine::RoutineHandle praiseRoutine;
    bool GameIsOver = false;
    bool HurrahStarted = false;
};

} // namespace Tessarine
