/*
 * Carries out swaps of two neighbouring cells' pieces, and moves of whole cells around a cycle. A
 * piece swap is first checked for permission, then for a combination of the two pieces, which goes
 * off as damage instead of an ordinary exchange. Otherwise the pieces are exchanged in the model,
 * tested for a match where one is required, and put back if there is none. The outcome goes to the
 * optional callback in the swap options.
 */
#include "board/transitions/moving/Swap.h"

#include "board/model/damage/DamageComputer.h"
#include "board/model/damage/ISwapEvaluator.h"
#include "board/model/matching/MatchMaker.h"
#include "board/model/structures/ModelPiecePlacer.h"
#include "content/descriptors/Descriptors.h"

namespace Tessarine::Model {

namespace {

bool FixtureHas(const ModelCell& cell, const Descriptor* descriptor)
{
    return cell.Fixture && cell.Fixture->HasDescriptor(descriptor);
}

// An empty cell passes the first check, so a swap with a single piece remains possible. A frozen
// cell passes only if its fixture carries the descriptor that allows it.
bool CanTakePart(const ModelCell& cell)
{
    if (cell.Piece && !cell.Piece->IsSwappable) {
        return false;
    }
    return !cell.IsFrozen() || FixtureHas(cell, Descriptors::dFreezeAllowsSwaps());
}

} // namespace

SwapTransition::SwapTransition(IBoardEvent* inputFence, ModelBoard& board, ModelCell* a, ModelCell* b,
                               SwapOptions options)
    : ModelTransition(inputFence, board, {a, b}), a(a), b(b), options(std::move(options))
{
}

void SwapTransition::OnApply()
{
    if (!IsAllowed()) {
        return;
    }
    // Has to be set before either branch below, as ReportResult reads it.
    isFree = EitherFixtureHas(Descriptors::dAllowsMatchlessSwaps());

    IAutoSwapMatch* combination = FindCombination();
    if (!combination) {
        SwapPlainly();
    } else if (options.Immediate) {
        // A combination destroys pieces, so it must not jump ahead of the cascade.
        board.SwapCommandQueued(a, b, true, options.OnSwapResult);
    } else {
        SetOffCombination(combination);
    }
}

bool SwapTransition::IsAllowed() const
{
    // Two empty cells are always refused. With one piece, a fixture in either cell must permit the
    // swap.
    const bool hasBoth = a->Piece && b->Piece;
    const bool hasAny = a->Piece || b->Piece;
    if (!hasBoth && !(hasAny && EitherFixtureHas(Descriptors::dSwapOneOkay()))) {
        return false;
    }
    return CanTakePart(*a) && CanTakePart(*b);
}

bool SwapTransition::EitherFixtureHas(const Descriptor* descriptor) const
{
    return FixtureHas(*a, descriptor) || FixtureHas(*b, descriptor);
}

IAutoSwapMatch* SwapTransition::FindCombination() const
{
    // Swaps that need no match are never treated as combinations, and the evaluator only ever sees
    // two existing pieces.
    if (!options.RejectIfNoMatch || !a->Piece || !b->Piece) {
        return nullptr;
    }
    return board.GetSwapEvaluator().Evaluate(a, b);
}

// The model's pieces stay where they are: the combination knows where each is shown going off.
void SwapTransition::SetOffCombination(IAutoSwapMatch* combination)
{
    IBoardEvent* gate = combination->ShouldSwapBeforeDetonate() ? ShowSwap(inputFence, a, b) : inputFence;
    DamageComputer computer = ComputerFor(gate, {}, combination);
    // Promotions are resolved before the damage is computed from them.
    computer.ResolveAutoMatchDescriptorPromotions();
    ApplyAndAddActions(computer.ResolveDamage());
    ReportResult(true);
}

void SwapTransition::SwapPlainly()
{
    // Both descriptors waive the match, but only isFree also changes what ReportResult passes on.
    const bool isMatchless = isFree || EitherFixtureHas(Descriptors::dAllowsMatchlessSwapsMove());
    const bool mustMatch = options.RejectIfNoMatch && !isMatchless;

    IViewAction* swap = ShowSwap(inputFence, a, b);
    a->MovePiece(b);
    // The test needs the pieces in their new places, so it follows the move; when no match is
    // required it is skipped and the swap succeeds.
    const bool successful = !mustMatch || board.GetMatchMaker().TestMatches(inputCells);
    if (!successful) {
        // Shown before the model is put back, while b still holds the piece that came from a, and
        // gated on the first swap so that the return follows it. Repeating the same MovePiece call
        // then undoes the exchange.
        ShowSwap(swap, b, a);
        a->MovePiece(b);
    }

    ReportResult(successful);
    board.SubmitDirtyCells(inputCells);
    if (options.RejectIfNoMatch) {
        board.UpdateSwap(a, b);
    }
}

IViewAction* SwapTransition::ShowSwap(IBoardEvent* fence, ModelCell* from, ModelCell* to)
{
    // Reads the pieces at the moment of the call, so callers must record the swap before they move
    // anything in the model.
    return AddAction(ActionFactory().CreateSwapAction(fence, from, to, from->Piece, to->Piece, options.InvisibleSwap,
                                                      options.PieceAEffect, options.PieceBEffect));
}

void SwapTransition::ReportResult(bool successful)
{
    if (options.OnSwapResult) {
        // The second flag is false for a failed swap and also for a successful one that was free.
        options.OnSwapResult(successful, successful && !isFree, a, b, this);
    }
}

// Connectivity is left alone here: the action marks it dirty once the cells are shown in their new places.
void SwapCellsTransition::OnApply()
{
    // All destinations are read before any cell is relocated. With cells 0, 1 and 2, cell 2 goes
    // to the place of cell 0; read later, that would already be the place of cell 1.
    std::vector<MoveEntry> entries;
    for (std::size_t i = 0; i < inputCells.size(); ++i) {
        // The remainder closes the cycle: the last cell goes to the first one's place, and a lone
        // cell is its own destination.
        ModelCell* destination = inputCells[(i + 1) % inputCells.size()];
        entries.push_back({inputCells[i], destination, destination->X, destination->Y, destination->PiecePlacers});
    }

    CellMoveMap targets;
    for (const MoveEntry& entry : entries) {
        entry.CellToMove->RelocateTo(entry.DestinationX, entry.DestinationY);
        ModelPiecePlacer::Reassign(entry.CellToMove, entry.PiecePlacers);
        targets.emplace_back(entry.CellToMove, entry.Destination);
    }
    board.SubmitDirtyCells(inputCells);
    SetAction(ActionFactory().SwapCellsAction(inputFence, targets));
}

SwapCommand::SwapCommand(ModelBoard& board, ModelCell* a, ModelCell* b, SwapOptions options)
    : ModelCommand(board, {a, b}), options(std::move(options))
{
}

bool SwapCommand::IsAccepted() const
{
    // The null checks come first because the later conditions use both cells.
    return A() && B() && !board.CellIsBusy(A()) && !board.CellIsBusy(B()) && A()->IsSwapNeighborOf(B());
}

TransitionList SwapCommand::ApplyCommand(IBoardEvent* gate)
{
    return {Make<SwapTransition>(gate, A(), B(), options)};
}

} // namespace Tessarine::Model
