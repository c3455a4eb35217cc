#pragma once

#include "board/view/ViewFwd.h"
#include "engine/core/Event.h"
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

namespace Tessarine {

class BoostDescription;
class DialogBubble;
class MultiSelectIndicator;

/// Turns the finger on the board into commands. It only decides which cells were meant: the model judges the move.
///
/// Touches and modes are in BoardTouchControl.cpp, what each mode makes of a touch in BoardTouchGestures.cpp.
class BoardTouchControl : public Engine::Component {
public:
    /// `Hammer` is any boost that waits for its cells. In `GameOver` a held finger speeds the ending up.
    enum class Mode { None, Swap, Hammer, DragGroup, GameOver };

    static void Describe(Engine::Fields<BoardTouchControl>& fields);

    /// False outside a level.
    static Engine::Handle<BoardTouchControl> Instance();
    static Engine::Handle<BoardTouchControl> InstanceOrNull() { return Instance(); }
    /// False off the board.
    static View::CellHandle FindTouchedCell(Engine::Vec2 position);

    Mode CurrentMode() const { return currentMode; }
    void SetCurrentMode(Mode mode);
    /// Arms the boost; while any boost is armed, only disarms that one.
    void ToggleHammerMode(BoostDescription* boost);

    // Locks are counted. Taking one tells whether it is the first, releasing one whether none is left.
    bool DisableControl();
    bool DisableControlGameOver();
    bool EnableControl();
    /// Hides the finger altogether, whatever the mode.
    void BlockAllBoardInput(bool blocked) { BlockAllInput = blocked; }

    Engine::Handle<View::CellGroup> GetCurrentDragGroup() const { return DragGroup; }
    /// Stays set after the boost has been used.
    BoostDescription* GetPendingBoost() const { return PendingBoost; }

    /// The new mode and the pending boost.
    Engine::Event<Mode, BoostDescription*> OnModeChange;

private:
    using Handler = void (BoardTouchControl::*)(Engine::Vec2 position);

    /// What one mode does with a touch. Any may be null; a double tap is a touch like any other.
    struct Operations {
        Handler OnTouchDownHandler = nullptr;
        Handler OnTouchMovedHandler = nullptr;
        Handler OnTouchHeldHandler = nullptr;
        Handler OnTouchUpHandler = nullptr;
    };

    void OnCreate() override;
    void OnUpdate() override;
    void OnDestroy() override;

    Operations CurrentOperations() const;
    void Run(Handler handler, Engine::Vec2 position);
    void BeginTouch(Engine::Vec2 position);
    void ContinueTouch(Engine::Vec2 position);
    void EndTouch();
    void ListenForDialogs();
    void OnDialogsClosed();
    void Select(View::CellHandle cell);
    void Deselect();
    void DropMultiSelect();

    /// The last bubble of a lesson, if only that keeps a swipe from there off the board.
    Engine::Handle<DialogBubble> LastBubbleBefore(Engine::Vec2 position) const;
    void OnTouchDownLesson(Engine::Vec2 position);
    void OnTouchMovedLesson(Engine::Vec2 position);

    void OnTouchDownSwap(Engine::Vec2 position);
    void OnTouchMovedSwap(Engine::Vec2 position);
    void SwapIfDraggedFar(Engine::Vec2 position);
    void OnTouchHeldSwap(Engine::Vec2 position);
    void ExciteCloudUnder(Engine::Vec2 position);
    void CalmCloud();

    void OnTouchMovedDragGroup(Engine::Vec2 position);
    void OnTouchUpDragGroup(Engine::Vec2 position);

    void OnTouchDownHammer(Engine::Vec2 position);
    void OnTouchMovedHammer(Engine::Vec2 position);
    void OnTouchUpHammer(Engine::Vec2 position);
    bool TryPick(View::CellHandle cell);
    bool IsSelectionComplete() const;
    void UseBoostOnSelection();
    bool TryUseBoost(const View::ViewCells& cells);
    void SpeedUpTime(Engine::Vec2 position);

    Mode currentMode = Mode::None;
    int controlLockCounter = 0;
    bool BlockAllInput = false;

    // The touch, in screen pixels and game seconds.
    Engine::Vec2 TouchAnchor{};
    Engine::Vec2 LastTouch{};
    float TouchDuration = 0;
    /// The length of its whole path.
    float TouchMovement = 0;
    bool TouchIsDown = false;
    bool SwapTriggered = false;
    bool HoldTriggered = false;

    /// The selected gem's cell.
    View::CellHandle LastHitCell;
    Engine::Handle<View::CellGroup> DragGroup;
    Engine::Handle<View::CellGroup> excitedCloud;

    BoostDescription* PendingBoost = nullptr;
    float TimeSinceBoostSelected = 0;
    View::ObjectHandle BoardScreen;
    Engine::Handle<MultiSelectIndicator> MultiSelect;
    /// False for the touch that chose the boost, and for one that follows it too closely to be meant.
    bool touchAimsBoost = false;
    bool shouldCancelActiveBoost = false;
};

} // namespace Tessarine
