/*
 * Tracks one finger from press to release and passes each step to the handlers of the current
 * mode, which also decide what a touch may do while control is locked. Each frame begins,
 * continues or ends the touch, and the handlers are looked up afresh at every step, so a mode
 * change in mid-touch takes effect at the next one. Dialogs and the end of the game take counted
 * locks; releasing the last lock returns to swapping. Mode changes go through one method that
 * first lets go of whatever the old mode was holding.
 */
#include "level/input/BoardTouchControl.h"

#include "app/App.h"
#include "app/Constants.h"
#include "app/ITimeScaleManager.h"
#include "app/events/EventManager.h"
#include "app/events/SceneEvents.h"
#include "app/flow/IGameStateProvider.h"
#include "board/elements/clouds/CellGroup.h"
#include "board/elements/frame/BoardScreen.h"
#include "board/view/BoardProperties.h"
#include "board/view/ViewBoard.h"
#include "board/view/ViewCell.h"
#include "board/view/decor/Selector.h"
#include "engine/input/Input.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/scene/Time.h"
#include "features/crafting/CraftingEvents.h"
#include "level/boosts/BoostDescription.h"
#include "level/input/MultiSelectIndicator.h"
#include "tutorial/tooltips/TooltipEvents.h"
#include "ui/dialogs/DialogManager.h"

namespace Tessarine {

using Engine::Vec2;

namespace {

constexpr float BOARD_SCREEN_EXIT_SECONDS = 1;

constinit Engine::Handle<BoardTouchControl> touchControl;

Engine::Handle<View::Selector> GemSelector()
{
    const auto board = View::ViewBoard::Instance();
    return board ? board->GemSelector : nullptr;
}

} // namespace

void BoardTouchControl::Describe(Engine::Fields<BoardTouchControl>& fields)
{
    fields.Property("CurrentMode", &BoardTouchControl::CurrentMode);
}

Engine::Handle<BoardTouchControl> BoardTouchControl::Instance()
{
    return touchControl;
}

// Empty when there is no main camera, when the ray hits nothing, or when the object it hits
// carries no cell.
View::CellHandle BoardTouchControl::FindTouchedCell(Vec2 position)
{
    const auto camera = Engine::Camera::Main();
    if (!camera) {
        return {};
    }
    const auto hit = Engine::RayCast(camera->ScreenPointToRay(position), {Constants::Instance().BoardCellMask});
    return hit ? hit->object->Find<View::ViewCell>() : nullptr;
}

void BoardTouchControl::OnCreate()
{
    touchControl = this;
    // Dialogs opened before this point were never announced to this control, so their lock is
    // taken here and the later closing event releases it. With none open, the release leaves the
    // count at 0 and moves from None to Swap.
    if (const auto dialogs = DialogManager::Instance(); dialogs && dialogs->AreDialogsOpen()) {
        DisableControl();
    } else {
        EnableControl();
    }
    ListenForDialogs();
}

void BoardTouchControl::ListenForDialogs()
{
    const auto lock = [this](const auto& /*event*/) { DisableControl(); };
    const auto unlock = [this](const auto& /*event*/) { OnDialogsClosed(); };
    // The two dialog pairs lock separately. If a crafting dialog and another are both announced,
    // the count is 2, and closing one leaves 1, so the board stays locked until the other closes
    // too.
    IEventManager& events = App::EventManager();
    events.RegisterListenerForEvent<Events::FirstDialogOpened>(this, lock);
    events.RegisterListenerForEvent<Events::LastDialogClosed>(this, unlock);
    events.RegisterListenerForEvent<Events::CraftingDialogOpening>(this, lock);
    events.RegisterListenerForEvent<Events::CraftingDialogClosed>(this, unlock);
    events.RegisterListenerForEvent<Events::TooltipShown>(this, [this](const auto& /*event*/) { Deselect(); });
}

void BoardTouchControl::OnDialogsClosed()
{
    // An effect that ended behind the dialog did not release the last lock, and so has not told the boost wheel.
    if (EnableControl()) {
        App::GameState().NotifyControlDisabled(false);
    }
}

void BoardTouchControl::OnDestroy()
{
    // A held finger may have doubled the game speed, and EndTouch sets it back to 1. The mode is
    // written directly, so that no release handler runs and no listener hears of a change during
    // destruction.
    if (HoldTriggered) {
        currentMode = Mode::None;
        EndTouch();
    }
}

void BoardTouchControl::OnUpdate()
{
    const std::optional<Engine::Touch>& touch = Engine::Input::Instance().CurrentTouch();
    // Blocking input looks like a lifted finger: a touch in progress ends at its last position,
    // and one still down when the block is lifted begins anew.
    const bool isTouched = touch && !BlockAllInput;
    if (touch && touch->phase == Engine::TouchPhase::Canceled) {
        // The window has lost the finger, which was not lifted to use anything.
        touchAimsBoost = false;
    }
    if (TouchIsDown && touch && touch->phase == Engine::TouchPhase::Began) {
        // The finger was lifted and is back already, with no frame in between.
        EndTouch();
    }
    if (isTouched && TouchIsDown) {
        ContinueTouch(touch->position);
    } else if (isTouched) {
        BeginTouch(touch->position);
    } else if (TouchIsDown) {
        EndTouch();
    }
    // Counted after the touch has been handled, so a press in the frame that armed the boost still
    // sees 0.
    if (PendingBoost) {
        TimeSinceBoostSelected += Engine::Time::Delta();
    }
}

void BoardTouchControl::BeginTouch(Vec2 position)
{
    TouchIsDown = true;
    TouchAnchor = position;
    LastTouch = position;
    TouchDuration = 0;
    TouchMovement = 0;
    HoldTriggered = false;
    Run(CurrentOperations().OnTouchDownHandler, position);
}

void BoardTouchControl::ContinueTouch(Vec2 position)
{
    TouchDuration += Engine::Time::Delta();
    // Adds up the path and not the distance from the start: 30 pixels out and 30 back make 60, so
    // a finger that returns to its anchor may still have moved too far for a hold.
    TouchMovement += glm::distance(std::exchange(LastTouch, position), position);

    const View::BoardProperties& limits = *View::BoardProperties::Instance();
    // A hold fires at most once per touch and takes the place of that frame's move. Later frames
    // are moves again, handled by whatever mode the hold has switched to.
    if (!HoldTriggered && TouchDuration > limits.HoldTimeout && TouchMovement < limits.HoldDistanceOut) {
        HoldTriggered = true;
        Run(CurrentOperations().OnTouchHeldHandler, position);
    } else {
        Run(CurrentOperations().OnTouchMovedHandler, position);
    }
}

void BoardTouchControl::EndTouch()
{
    TouchIsDown = false;
    CalmCloud();
    // There may be no touch left to ask for a position, so the last known one is used. The release
    // goes to the mode in force now, which need not be the one that saw the press.
    Run(CurrentOperations().OnTouchUpHandler, LastTouch);
    App::TimeScaleManager().SetTimeMultiplier(1);
    App::EventManager().SendEvent<Events::HideTooltips>();
}

BoardTouchControl::Operations BoardTouchControl::CurrentOperations() const
{
    using Self = BoardTouchControl;
    switch (currentMode) {
    case Mode::Swap:
        return {&Self::OnTouchDownSwap, &Self::OnTouchMovedSwap, &Self::OnTouchHeldSwap, nullptr};
    case Mode::Hammer:
        // The hold shares the move handler, so the frame in which it fires still picks cells.
        return {&Self::OnTouchDownHammer, &Self::OnTouchMovedHammer, &Self::OnTouchMovedHammer, &Self::OnTouchUpHammer};
    case Mode::DragGroup:
        // This mode is entered from a hold, with the finger already down, and so has no press
        // handler.
        return {nullptr, &Self::OnTouchMovedDragGroup, &Self::OnTouchMovedDragGroup, &Self::OnTouchUpDragGroup};
    case Mode::GameOver:
        return {.OnTouchHeldHandler = &Self::SpeedUpTime};
    case Mode::None:
        return {&Self::OnTouchDownLesson, &Self::OnTouchMovedLesson, nullptr, nullptr};
    }
    return {};
}

void BoardTouchControl::Run(Handler handler, Vec2 position)
{
    if (handler) {
        (this->*handler)(position);
    }
}

void BoardTouchControl::SetCurrentMode(Mode mode)
{
    // Asking for the current mode again changes nothing: the selection, the picked cells and the
    // board screen all stay.
    if (mode == currentMode) {
        return;
    }
    if (const auto group = std::exchange(DragGroup, {})) {
        group->AnchorToNearest();
    }
    // Set before the listeners are told, so that one reading CurrentMode sees the new value.
    currentMode = mode;
    touchAimsBoost = false;
    shouldCancelActiveBoost = false;
    Deselect();
    DropMultiSelect();
    OnModeChange(mode, PendingBoost);

    if (const View::ObjectHandle screen = std::exchange(BoardScreen, {})) {
        screen->Send("Exit");
        Destroy(screen, BOARD_SCREEN_EXIT_SECONDS);
    }
}

void BoardTouchControl::ToggleHammerMode(BoostDescription* boost)
{
    if (currentMode == Mode::Hammer) {
        // Cleared before the mode changes, because OnModeChange passes the pending boost on to its
        // listeners.
        PendingBoost = nullptr;
        SetCurrentMode(Mode::Swap);
        return;
    }
    PendingBoost = boost;
    TimeSinceBoostSelected = 0;
    SetCurrentMode(Mode::Hammer);

    const IBoostEffect* effect = boost->Effect();
    // Created only after the mode change, which would send a screen already stored here away at
    // once. The filter keeps a plain pointer to the effect, which must outlive its use.
    if (const View::ObjectHandle screen = effect->BoardScreenPrefab()) {
        BoardScreen = View::BoardScreen::Create(
            screen, [effect](const Model::CellList& cells) { return effect->FilterEligibleCells(cells); });
    }
}

bool BoardTouchControl::DisableControl()
{
    const bool isFirst = ++controlLockCounter == 1;
    // A finished game keeps its mode, so a dialog opening over it does not stop a held finger from
    // speeding it up. The lock is counted all the same.
    if (currentMode != Mode::GameOver) {
        SetCurrentMode(Mode::None);
    }
    return isFirst;
}

bool BoardTouchControl::DisableControlGameOver()
{
    const bool isFirst = ++controlLockCounter == 1;
    SetCurrentMode(Mode::GameOver);
    return isFirst;
}

bool BoardTouchControl::EnableControl()
{
    // Stops at 0, so a release without a lock cannot cancel a later one.
    controlLockCounter = std::max(controlLockCounter - 1, 0);
    if (controlLockCounter > 0) {
        return false;
    }
    SetCurrentMode(Mode::Swap);
    return true;
}

void BoardTouchControl::Select(View::CellHandle cell)
{
    LastHitCell = cell;
    if (const auto selector = GemSelector()) {
        selector->Select(cell);
    }
}

void BoardTouchControl::Deselect()
{
    LastHitCell = {};
    if (const auto selector = GemSelector()) {
        selector->Deselect();
    }
}

void BoardTouchControl::DropMultiSelect()
{
    if (const auto selection = std::exchange(MultiSelect, {})) {
        // Markers that attach themselves become children of their cells and would outlive the
        // indicator, so they are cleared before it is destroyed.
        selection->Clear();
        Destroy(selection->Owner());
    }
}

} // namespace Tessarine
