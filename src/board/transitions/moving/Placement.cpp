/*
 * Puts pieces, fixtures and descriptors into board cells, each kind of change as a transition,
 * with commands that create those transitions. A transition changes the model at once in OnApply
 * and records actions that show the change, starting from the input fence. Where something old has
 * to leave first, its removal becomes the gate that the new arrival waits for. The touched cells
 * are then submitted to the board as dirty.
 */
#include "board/transitions/moving/Placement.h"

#include "board/model/matching/MatchMaker.h"

namespace Tessarine::Model {

void FillTransition::OnApply()
{
    // Cells that are passed over here stay as they are, yet they are still in the lists submitted
    // below.
    for (ModelCell* cell : inputCells) {
        if (cell->IsFillable() && !cell->BlockInitialSpawn) {
            Fill(cell);
        }
    }
    board.SubmitDirtyCells(inputCells);
    board.SubmitFilledCells(inputCells);
}

void FillTransition::Fill(ModelCell* cell)
{
    const ISpawnablePiece* spawnable = DealInto(cell);
    if (!spawnable) {
        return;
    }
    // Init needs the event before the fill action exists, and the action needs the piece, so the
    // event is made unlinked and chained to the action afterwards.
    auto* appeared = New<ChainEvent>();
    cell->Piece->Init(board, appeared, board.MoveStamp());
    appeared->ChainTo(AddAction(ActionFactory().CreateFillPieceAction(inputFence, spawnable, cell->Piece, cell)));
}

/// Answers the template of the piece that is left in the cell; null when the spawner has none to give.
const ISpawnablePiece* FillTransition::DealInto(ModelCell* cell)
{
    // The match test looks at the cell on the board, so every candidate is attached first and
    // taken off again if it matches. Draws 1 to 199 can be rejected this way; draw 200 is kept
    // without being tested, which bounds the loop.
    for (int draws = 1;; ++draws) {
        const ISpawnablePiece* spawnable = ActionFactory().GenerateRandomSpawn();
        if (!spawnable) {
            // Any earlier candidate has been detached by now, so the cell is not left with a
            // rejected piece.
            return nullptr;
        }
        cell->AttachPiece(board.CreatePiece(spawnable));
        if (draws == MAX_DRAWS || !board.GetMatchMaker().TestMatch(cell)) {
            return spawnable;
        }
        cell->DetachPiece();
    }
}

PlaceTransition::PlaceTransition(IBoardEvent* inputFence, ModelBoard& board, CellList cells,
                                 const ISpawnablePiece* spawnable)
    : ModelTransition(inputFence, board, std::move(cells)), spawnable(spawnable)
{
}

void PlaceTransition::OnApply()
{
    for (ModelCell* cell : inputCells) {
        if (IsOnBoard(cell)) {
            Place(cell);
        }
    }
    board.SubmitDirtyCells(inputCells);
}

void PlaceTransition::Place(ModelCell* cell)
{
    // In an empty cell the new piece waits for the input fence only; in an occupied one it waits
    // for the old piece's removal.
    IBoardEvent* gate = inputFence;
    if (cell->Piece) {
        // Must come before DetachPiece, because the action is given the piece that the cell still
        // holds.
        gate = AddAction(ActionFactory().CreateDeleteGroupAction(inputFence, {cell}, {cell->Piece}, 0, nullptr));
        cell->DetachPiece();
    }

    auto* appeared = New<ChainEvent>();
    ModelPiece* piece = board.CreatePiece(spawnable);
    cell->AttachPiece(piece);
    piece->Init(board, appeared, board.MoveStamp());

    // The descriptors are gated on the fill, so they show only once the piece itself has been
    // brought in.
    IViewAction* fill = AddAction(ActionFactory().CreateFillPieceAction(gate, spawnable, piece, cell));
    appeared->ChainTo(fill);
    AddAction(ShowDescriptors(fill, piece));
}

PlaceFixtureTransition::PlaceFixtureTransition(IBoardEvent* inputFence, ModelBoard& board, CellList cells,
                                               const ISpawnableFixture* spawnable)
    : ModelTransition(inputFence, board, std::move(cells)), spawnable(spawnable)
{
}

void PlaceFixtureTransition::OnApply()
{
    // All old fixtures go before any new one is attached, and the new ones share a single gate.
    // With three cells of which one was occupied, all three fixtures wait for that one removal.
    IBoardEvent* gate = DestroyOldFixtures();
    for (ModelCell* cell : inputCells) {
        auto* fixture = New<ModelFixture>(*spawnable);
        fixture->Init(board, this);
        cell->AttachFixture(fixture);
        AddAction(ActionFactory().FillFixtureAction(gate, spawnable, fixture, cell));
    }
    board.SubmitDirtyCells(inputCells);
}

/// Answers the event after which the cells are shown free.
IBoardEvent* PlaceFixtureTransition::DestroyOldFixtures()
{
    FixtureList destroyed;
    for (ModelCell* cell : inputCells) {
        if (cell->Fixture) {
            // Noted before the cell's fixture is destroyed, since the action below still has to
            // name it.
            destroyed.push_back(cell->Fixture);
            board.DestroyFixtureInCell(cell, this);
        }
    }
    if (destroyed.empty()) {
        return inputFence;
    }
    return AddAction(ActionFactory().CreateDamageFixturesAction(inputFence, {}, destroyed));
}

AppendDescriptorTransition::AppendDescriptorTransition(IBoardEvent* inputFence, ModelBoard& board, CellList cells,
                                                       const Descriptor* addedDescriptor)
    : SingleActionTransition(inputFence, board, std::move(cells)), addedDescriptor(addedDescriptor)
{
}

void AppendDescriptorTransition::OnApply()
{
    // Only the first cell counts, and the list must not be empty. Without a piece there, no action
    // is set and nothing is marked dirty.
    if (ModelPiece* piece = inputCells.front()->Piece) {
        piece->AppendDescriptors(board, addedDescriptor, this);
        // ShowDescriptors is given the piece and not the added descriptor, so the append has to
        // come first.
        SetAction(ShowDescriptors(inputFence, piece));
        board.SubmitDirtyCells(inputCells);
    }
}

PlaceCommand::PlaceCommand(ModelBoard& board, const CellList& cells, const ISpawnablePiece* newPiece)
    : ModelCommand(board, cells), newPiece(newPiece)
{
}

TransitionList PlaceCommand::ApplyCommand(IBoardEvent* gate)
{
    return {Make<PlaceTransition>(gate, InputCells(), newPiece)};
}

PlaceFixtureCommand::PlaceFixtureCommand(ModelBoard& board, const CellList& cells,
                                         const ISpawnableFixture* fixturePrefab)
    : ModelCommand(board, cells), fixturePrefab(fixturePrefab)
{
}

TransitionList PlaceFixtureCommand::ApplyCommand(IBoardEvent* gate)
{
    return {Make<PlaceFixtureTransition>(gate, InputCells(), fixturePrefab)};
}

// Wraps the one cell in a list, which gives the transition the first element that it reads.
AppendDescriptorCommand::AppendDescriptorCommand(ModelBoard& board, ModelCell* cell, const Descriptor* addedDescriptor)
    : AlwaysAcceptedCommand(board, {cell}), addedDescriptor(addedDescriptor)
{
}

TransitionList AppendDescriptorCommand::ApplyCommand(IBoardEvent* gate)
{
    return {Make<AppendDescriptorTransition>(gate, InputCells(), addedDescriptor)};
}

} // namespace Tessarine::Model
