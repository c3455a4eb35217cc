/*
 * Moves whole cells on the board: a boost swaps them, and an accordion lets them out or draws them
 * in. The actions build a list of slides in OnStart, show them by elapsed time in OnUpdate, and
 * settle the result in OnFinish. Opening and closing accordions share one timed OnUpdate and
 * differ in how they fill the slides and what they do at the end. Cells that have moved or
 * appeared are marked dirty only when they are in their final places.
 */
#include "board/animation/actions/CellActions.h"

#include "board/elements/conveyors/Shuffle.h"
#include "board/elements/fixtures/AccordionFixture.h"
#include "board/model/ModelBoard.h"
#include "board/view/BoardProperties.h"
#include "engine/physics/Body.h"
#include "engine/scene/SceneObject.h"

namespace Tessarine::View {

SwapCellsAction::SwapCellsAction(ViewBoard& board, IBoardEvent* fence, CellMoveMap targets)
    : GenericAction(board, fence), cells(std::move(targets))
{
    for (const auto& [cell, target] : cells) {
        UseHandle(cell);
    }
}

void SwapCellsAction::OnStart()
{
    // Both ends are read before anything moves, because one cell's goal may be another's starting
    // place.
    for (const auto& [cell, target] : cells) {
        slides.push_back({FromHandle(cell)->Owner(), PositionOf(cell), PositionOf(target)});
    }
    board.DisableControl();
}

void SwapCellsAction::OnUpdate(float deltaTime)
{
    // The clock starts at -0.67, so this branch covers the intro and the move, 1.17 seconds in
    // all. The outro adds 0.8, which makes about 1.97 seconds for the whole swap.
    if (elapsedTime < Duration) {
        Move(deltaTime);
        return;
    }
    outroLeft -= deltaTime;
    if (outroLeft <= 0) {
        TellMarkers("DetachCell");
        FinishAction();
    }
}

void SwapCellsAction::Move(float deltaTime)
{
    elapsedTime += deltaTime;
    for (const Slide& slide : slides) {
        slide.Show(Progress(elapsedTime, Duration));
    }
    // Reached once: from the next update on, OnUpdate goes to the outro instead of coming here.
    if (elapsedTime >= Duration) {
        TellMarkers("PlayOutro");
    }
}

/// The boost leaves a marker below each cell that was picked for it.
void SwapCellsAction::TellMarkers(std::string_view message) const
{
    for (const Slide& slide : slides) {
        slide.object->Broadcast(message);
    }
}

void SwapCellsAction::OnFinish()
{
    board.EnableControl();
    // Puts the cells exactly on their goals before their locations and the connectivity are marked
    // dirty.
    for (const Slide& slide : slides) {
        slide.Show(1);
    }
    for (const auto& [cell, target] : cells) {
        FromHandle(cell)->LocationIsDirty();
        FromHandle(target)->LocationIsDirty();
    }
    board.Model().DirtyConnectivity(this);
}

// Time alone decides the end, so an action with no slides still lasts its 0.6 seconds.
void AccordionSlideAction::OnUpdate(float deltaTime)
{
    cumulativeTime += deltaTime;
    for (const Slide& slide : slides) {
        slide.Show(Progress(cumulativeTime, Duration));
    }
    if (cumulativeTime > Duration) {
        FinishAction();
    }
}

CreateCellsAction::CreateCellsAction(ViewBoard& board, IBoardEvent* fence, std::vector<CellAndPosition> newCells,
                                     Model::ModelCell* parent)
    : AccordionSlideAction(board, fence, parent), cells(std::move(newCells))
{
    // They have no views to wait for.
    for (const CellAndPosition& entry : cells) {
        Prepare(entry.Cell);
    }
}

void CreateCellsAction::OnStart()
{
    const ObjectHandle cellTemplate = BoardProperties::Instance()->AccordionCellPrefab;
    // With no prefab there is nothing to slide; OnFinish copes with the cells that then have no
    // view.
    if (!cellTemplate) {
        return;
    }
    const Engine::SceneObject& accordion = FromHandle(parent)->Owner();
    for (const CellAndPosition& entry : cells) {
        const ObjectHandle object = Engine::Instantiate(cellTemplate, accordion.Position());
        object->SetLocalScale(1);
        object->Find<ViewCell>()->OnDynamicCreate(entry.Cell);
        entry.Cell->BeginAction(this);
        object->SetParent(accordion.Parent());
        // A kinematic body is not pushed about by forces, which would fight the slide.
        object->FindOrAdd<Engine::Body>()->isKinematic = true;
        // The goal comes from the grid coordinates, as the new object itself still stands at the
        // accordion.
        slides.push_back({object, accordion.Position(), ViewCell::XYToTransition(entry.X, entry.Y)});
    }
}

void CreateCellsAction::OnFinish()
{
    for (const CellAndPosition& entry : cells) {
        if (const CellHandle cell = FromHandle(entry.Cell)) {
            cell->LocationIsDirty();
        }
    }
}

DestroyCellsAction::DestroyCellsAction(ViewBoard& board, IBoardEvent* fence,
                                       std::vector<CellAndPieceAndFixture> removedCells, Model::ModelCell* parent)
    : AccordionSlideAction(board, fence, parent), cells(std::move(removedCells))
{
    for (const CellAndPieceAndFixture& entry : cells) {
        UseHandle(entry.Cell);
        UseHandle(entry.Piece);
        UseHandle(entry.Fixture);
    }
}

void DestroyCellsAction::OnStart()
{
    // Finishing here skips the slide, but the removal in OnFinish is still needed.
    if (!parent) {
        FinishAction();
        return;
    }
    for (const CellAndPieceAndFixture& entry : cells) {
        slides.push_back({FromHandle(entry.Cell)->Owner(), PositionOf(entry.Cell), PositionOf(parent)});
    }
}

void DestroyCellsAction::OnFinish()
{
    // The piece and fixture to destroy come from the record, not from what the cell holds by now.
    // They are detached first, so that the cell lets go of them before they are destroyed.
    for (const CellAndPieceAndFixture& entry : cells) {
        const CellHandle cell = FromHandle(entry.Cell);
        if (!cell) {
            continue;
        }
        cell->DetachPiece();
        ViewPiece::DestroyAction(FromHandle(entry.Piece));
        cell->DetachFixture();
        ViewFixture::DestroyAction(FromHandle(entry.Fixture));
        // At once, or what ends later in this frame would still put a piece there, to go with it.
        board.DetachViewCell(*cell);
        // A cell on a conveyor position shares its object with that position, so only the cell is
        // given up and the object stays.
        if (const auto position = cell->Owner().Find<Shuffle>()) {
            position->LoseCell();
        } else {
            Engine::Destroy(cell->Owner());
        }
    }
}

// The change takes no time, so the action ends in its own start. The fixture must be an
// AccordionFixture, as the result of the cast is used unchecked.
void SetAccordionStateAction::OnStart()
{
    FromHandle(accordion).As<AccordionFixture>()->SetVisualState(stateExpanded);
    FinishAction();
}

} // namespace Tessarine::View
