/*
 * Gives each mode its meaning for a touch: swapping by tap or drag, dragging a cloud, aiming a
 * boost, and making the one move a lesson allows. A press records a cell or a pick, moves act on
 * it once the finger has gone far enough or enough cells are chosen, and the release finishes what
 * is left. SwapTriggered and LastHitCell together keep a touch from swapping twice. Boosts needing
 * several cells collect them in a MultiSelect that survives between touches, until it is used or
 * the mode changes.
 */
#include "level/input/BoardTouchControl.h"

#include "app/App.h"
#include "app/ITimeScaleManager.h"
#include "app/events/EventManager.h"
#include "board/elements/clouds/CellGroup.h"
#include "board/model/ModelCell.h"
#include "board/view/BoardProperties.h"
#include "board/view/ViewBoard.h"
#include "board/view/ViewCell.h"
#include "board/view/ViewFixture.h"
#include "board/view/ViewPiece.h"
#include "engine/platform/Screen.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "level/boosts/BoostDescription.h"
#include "level/input/MultiSelectIndicator.h"
#include "tutorial/DialogBubble.h"
#include "tutorial/FUEHelper.h"
#include "tutorial/tooltips/TooltipEvents.h"

// What each mode of the touch control makes of a touch.

namespace Tessarine {

using Engine::Vec2;
using View::BoardProperties;
using View::CellHandle;
using View::ViewBoard;

namespace {

constexpr float BOOST_SELECTION_DEBOUNCE_SECONDS = 0.2f;
constexpr float FAST_FORWARD_MULTIPLIER = 2;
constexpr float THOUSANDTHS_PER_SCREEN = 1000;

Engine::Handle<View::CellGroup> CloudOf(CellHandle cell)
{
    // Only the direct parent is looked at, so a cell belongs to a cloud by being its immediate
    // child.
    const View::ObjectHandle parent = cell ? cell->Owner().Parent() : nullptr;
    return parent ? parent->Find<View::CellGroup>() : nullptr;
}

/// In the cell's own frame, so that a turned board keeps its directions. A tie goes to the vertical.
int DirectionOf(Vec2 drag, const View::ViewCell& cell)
{
    // On a board turned 90 degrees counterclockwise, a drag to the right of the screen, (1, 0),
    // becomes (0, -1) here and means Down.
    const Engine::Vec3 local = glm::inverse(cell.Owner().Rotation()) * Engine::Vec3(drag, 0);
    if (std::abs(local.x) > std::abs(local.y)) {
        return local.x > 0 ? Model::Direction::Right : Model::Direction::Left;
    }
    return local.y > 0 ? Model::Direction::Up : Model::Direction::Down;
}

void ShowTooltipsFor(const View::ViewCell& cell)
{
    Events::ShowTooltips event;
    if (cell.Piece) {
        event.descriptors = cell.Piece->BehaviorDescriptors;
    }
    if (cell.Fixture) {
        std::ranges::copy(cell.Fixture->BehaviorDescriptors, std::back_inserter(event.descriptors));
    }
    // Sent even when the cell has neither piece nor fixture, with an empty list.
    App::EventManager().SendEvent(event);
}

} // namespace

Engine::Handle<DialogBubble> BoardTouchControl::LastBubbleBefore(Vec2 position) const
{
    const auto helper = FUEHelper::Instance();
    // Exactly one lock may be held. A dialog opening over the lesson makes it two, and the swipe
    // is then refused.
    const auto bubble = helper && controlLockCounter == 1 ? helper->LastBubbleOverBoard() : nullptr;
    return bubble && !bubble->Covers(position) ? bubble : nullptr;
}

void BoardTouchControl::OnTouchDownLesson(Vec2 position)
{
    SwapTriggered = false;
    LastHitCell = {};
    const auto bubble = LastBubbleBefore(position);
    const CellHandle cell = bubble ? FindTouchedCell(position) : nullptr;
    if (!cell) {
        return;
    }
    if (bubble->IsPointingAt(cell->Owner())) {
        cell->Owner().Send("OnTouch");
    }
    if (cell->Piece && cell->AllowSwap) {
        // Stored without Select, so the selector does not show during a lesson.
        LastHitCell = cell;
    }
}

void BoardTouchControl::OnTouchMovedLesson(Vec2 position)
{
    // A dialog may have come up since the touch began.
    const auto bubble = LastHitCell ? LastBubbleBefore(TouchAnchor) : nullptr;
    if (!bubble) {
        return;
    }
    // Whatever comes of it, a long enough drag clears LastHitCell, so later moves of this touch
    // stop at the check above. The bubble leaves only if the board took the swap.
    SwapIfDraggedFar(position);
    if (SwapTriggered) {
        bubble->LeaveForMove();
    }
}

void BoardTouchControl::OnTouchDownSwap(Vec2 position)
{
    SwapTriggered = false;
    // Read before Deselect clears it. Tapping A and then B offers the board that pair; if it
    // refuses, or the same cell is tapped twice, the touched cell becomes the selection.
    const CellHandle selected = LastHitCell;
    const CellHandle cell = FindTouchedCell(position);
    Deselect();
    if (!cell) {
        return;
    }
    cell->Owner().Send("OnTouch");
    if (!cell->Piece || !cell->AllowSwap) {
        return;
    }
    SwapTriggered = selected && selected != cell && ViewBoard::Instance()->BoardSwapCommand(selected, cell);
    if (!SwapTriggered) {
        Select(cell);
    }
}

void BoardTouchControl::OnTouchMovedSwap(Vec2 position)
{
    ExciteCloudUnder(position);
    if (!SwapTriggered && LastHitCell) {
        SwapIfDraggedFar(position);
    }
}

void BoardTouchControl::SwapIfDraggedFar(Vec2 position)
{
    const Vec2 drag = position - TouchAnchor;
    const float screenHeight = Engine::Screen::Instance().Size().y;
    // The threshold is in thousandths of the screen height, measured straight from where the touch
    // began. A threshold of 40 on a screen 2000 pixels high needs more than 80 pixels.
    if (glm::length(drag) * THOUSANDTHS_PER_SCREEN <= BoardProperties::Instance()->MoveThreshold * screenHeight) {
        return;
    }
    const int direction = DirectionOf(drag, *LastHitCell);
    if (const CellHandle neighbor = LastHitCell->Neighbor(direction); neighbor && neighbor->AllowSwap) {
        SwapTriggered = ViewBoard::Instance()->BoardSwapCommand(LastHitCell, direction);
    }
    // Also done when the neighbor is missing or cannot swap, so one drag gets one attempt and
    // cannot try another direction.
    Deselect();
}

void BoardTouchControl::ExciteCloudUnder(Vec2 position)
{
    CalmCloud();
    // Once a hold has fired, no cloud is stirred again during this touch.
    excitedCloud = HoldTriggered ? nullptr : CloudOf(FindTouchedCell(position));
    if (excitedCloud) {
        const BoardProperties& limits = *BoardProperties::Instance();
        // Grows with the time held: half of HoldTimeout gives 0.5. Too long a path gives 0, since
        // that touch can no longer become a hold.
        excitedCloud->SetExcitation(TouchMovement > limits.HoldDistanceOut ? 0 : TouchDuration / limits.HoldTimeout);
    }
}

void BoardTouchControl::CalmCloud()
{
    if (const auto cloud = std::exchange(excitedCloud, {})) {
        cloud->SetExcitation(0);
    }
}

void BoardTouchControl::OnTouchHeldSwap(Vec2 position)
{
    const CellHandle cell = FindTouchedCell(position);
    if (const auto cloud = CloudOf(cell)) {
        // The mode comes first, because SetCurrentMode anchors and forgets any DragGroup it finds
        // and would drop this one immediately.
        SetCurrentMode(Mode::DragGroup);
        DragGroup = cloud;
        cloud->BeginDrag(Engine::Camera::Main()->ScreenToPlane(position));
    } else if (cell) {
        ShowTooltipsFor(*cell);
    }
}

void BoardTouchControl::OnTouchMovedDragGroup(Vec2 position)
{
    if (DragGroup) {
        DragGroup->DragTo(Engine::Camera::Main()->ScreenToPlane(position));
    }
}

void BoardTouchControl::OnTouchUpDragGroup(Vec2 /*position*/)
{
    // Leaving the mode is what settles the group, as SetCurrentMode anchors it to the nearest
    // place.
    SetCurrentMode(Mode::Swap);
}

void BoardTouchControl::OnTouchDownHammer(Vec2 position)
{
    // Decided once per press: a touch starting 0.15 seconds after the choice is ignored to its
    // end, however long it lasts.
    touchAimsBoost = TimeSinceBoostSelected >= BOOST_SELECTION_DEBOUNCE_SECONDS;
    if (!touchAimsBoost) {
        return;
    }
    SwapTriggered = false;
    const CellHandle cell = FindTouchedCell(position);
    // A boost of one cell acts on release.
    const bool isAimed = cell && PendingBoost && (PendingBoost->Effect()->ActiveCellsRequired() == 1 || TryPick(cell));
    // A press that misses gives the boost up on release, but only while no MultiSelect exists.
    // Once picking has begun, a miss leaves the earlier picks standing.
    shouldCancelActiveBoost = !isAimed;
}

bool BoardTouchControl::TryPick(CellHandle cell)
{
    // Made at the first pick and kept for the following ones, even if this cell is turned down.
    if (const View::ObjectHandle indicator = BoardProperties::Instance()->MultiSelectPrefab;
        indicator && !MultiSelect) {
        MultiSelect = Instantiate(indicator)->Find<MultiSelectIndicator>();
    }
    if (!MultiSelect || !MultiSelect->TryAddCell(cell, PendingBoost->CustomCellIndicator)) {
        return false;
    }
    if (!PendingBoost->UseCustomCellIndicator()) {
        Select(cell);
    }
    return true;
}

void BoardTouchControl::OnTouchMovedHammer(Vec2 position)
{
    const CellHandle cell = touchAimsBoost && MultiSelect ? FindTouchedCell(position) : nullptr;
    if (!cell) {
        return;
    }
    if (!IsSelectionComplete()) {
        MultiSelect->TryAddCell(cell, PendingBoost->CustomCellIndicator);
    }
    // Acts as soon as the count is reached, without waiting for the release. A boost of two cells
    // can be given both in one drag, or one in each of two presses.
    if (IsSelectionComplete()) {
        UseBoostOnSelection();
    }
}

void BoardTouchControl::OnTouchUpHammer(Vec2 position)
{
    if (!touchAimsBoost) {
        return;
    }
    if (MultiSelect) {
        if (IsSelectionComplete()) {
            UseBoostOnSelection();
        }
        return;
    }
    const CellHandle cell = FindTouchedCell(position);
    const bool wasUsed = cell && PendingBoost && cell->AllowSwap && TryUseBoost({cell});
    // A refused cell leaves the boost armed for another try. The mode is checked because using the
    // boost may already have changed it.
    if ((wasUsed || shouldCancelActiveBoost) && currentMode == Mode::Hammer) {
        SetCurrentMode(Mode::Swap);
    }
}

bool BoardTouchControl::IsSelectionComplete() const
{
    return std::ssize(MultiSelect->CurrentSelection()) >= PendingBoost->Effect()->ActiveCellsRequired();
}

void BoardTouchControl::UseBoostOnSelection()
{
    // Taken out of the member first, since a mode change, from the boost or from below, would
    // otherwise clear the markers through DropMultiSelect.
    const auto selection = std::exchange(MultiSelect, {});
    // Custom markers stay for the boost's own animation, which removes them.
    if (!TryUseBoost(selection->CurrentSelection())) {
        selection->Clear();
    }
    Destroy(selection->Owner());
    if (currentMode == Mode::Hammer) {
        SetCurrentMode(Mode::Swap);
    }
}

bool BoardTouchControl::TryUseBoost(const View::ViewCells& cells)
{
    ViewBoard& board = *ViewBoard::Instance();
    if (!PendingBoost->Effect()->CanAct(board, cells)) {
        return false;
    }
    board.InvokeActiveBoost(PendingBoost, cells);
    return true;
}

void BoardTouchControl::SpeedUpTime(Vec2 /*position*/)
{
    // Lasts until the finger is lifted, when EndTouch restores normal speed.
    App::TimeScaleManager().SetTimeMultiplier(FAST_FORWARD_MULTIPLIER);
}

} // namespace Tessarine
