/*
 * Moves butterflies up after a player's move and removes those that get out at the top. The
 * post-match step lets the due ones climb and notes those that face a spawner. The post-drop step
 * deletes the noted ones, but not while the moved flag is set. The mid-cascade step clears that
 * flag, so it has to run between a climb and an escape.
 */
#include "board/model/processors/ButterflyPostMoveProcessor.h"

#include "board/model/Arena.h"
#include "board/model/IModelBoard.h"
#include "board/model/ModelCell.h"
#include "board/model/commands/ITransitionFactory.h"
#include "board/model/recording/IEffectFactory.h"

#include <utility>

namespace Tessarine::Model {
namespace {

bool IsOpen(const ModelCell* cell)
{
    return cell && !cell->IsFrozen();
}

/// An open diagonal, one with a piece before one without.
ModelCell* BetterDiagonal(ModelCell* preferred, ModelCell* other)
{
    if (!IsOpen(preferred)) {
        return IsOpen(other) ? other : nullptr;
    }
    // An empty preferred diagonal gives way only to an open one with a piece. If both are empty,
    // the preferred one stays.
    return !preferred->Piece && IsOpen(other) && other->Piece ? other : preferred;
}

// The fence may be null, and the transition is applied all the same.
void ApplyAndGate(IModelTransition* transition, IFenceAction* fence)
{
    transition->Apply();
    if (fence) {
        fence->AddGate(transition);
    }
}

} // namespace

// Starts level with the board, so moves submitted earlier cause no climb.
ButterflyPostMoveProcessor::ButterflyPostMoveProcessor(const ProcessorContext& context)
    : context(context), lastMoveProcessed(context.Board.LastMoveSubmitted())
{
}

ModelCell* ButterflyPostMoveProcessor::FindButterflyTarget(ModelCell& owner)
{
    // Flipping on each call makes a butterfly that must go sideways alternate between left and
    // right.
    owner.DiagonalAffinity = !owner.DiagonalAffinity;
    ModelCell* up = owner.NextVirtualUp();
    ModelCell* preferred = owner.NextVirtualUpperLeft();
    ModelCell* other = owner.NextVirtualUpperRight();
    if (!owner.DiagonalAffinity) {
        std::swap(preferred, other);
    }

    // Straight up wins whenever it is open, even if it is empty.
    ModelCell* candidate = IsOpen(up) ? up : BetterDiagonal(preferred, other);
    const ModelPiece* inTheWay = candidate ? candidate->Piece : nullptr;
    // A butterfly or a locked piece in the chosen cell blocks the climb. No other cell is tried in
    // its place.
    return inTheWay && (inTheWay->IsButterfly || inTheWay->ButterflyLock) ? nullptr : candidate;
}

bool ButterflyPostMoveProcessor::DoPostMatchTransitions(IViewAction* gate, IFenceAction* fence)
{
    if (lastMoveProcessed >= context.Board.LastMoveSubmitted()) {
        return false;
    }
    // Goes up by one and not straight to the last move, so two quick moves give two climbs over
    // two calls. AdvanceTime takes one off, which makes another climb due.
    ++lastMoveProcessed;
    PieceList waiting = ButterfliesDueToClimb();
    if (waiting.empty()) {
        return false;
    }

    // A butterfly that is blocked by another gets a new try once that one has moved.
    moved = false;
    while (true) {
        PieceList blocked;
        for (ModelPiece* butterfly : waiting) {
            if (!TryClimb(*butterfly, gate, fence)) {
                blocked.push_back(butterfly);
            }
        }
        // Ends when a round moves nobody, which includes an empty round. Three stacked butterflies
        // listed from the bottom leave 2, 1 and then 0 blocked, and the next round returns.
        if (blocked.size() == waiting.size()) {
            return moved;
        }
        moved = true;
        waiting = std::move(blocked);
    }
}

PieceList ButterflyPostMoveProcessor::ButterfliesDueToClimb() const
{
    PieceList butterflies;
    for (const ModelCell* cell : context.Board.CellCollection().ActiveCells()) {
        ModelPiece* piece = cell->Piece;
        // While move 6 is processed, a piece stamped 5 is due and one stamped 6 is not.
        if (piece && piece->IsButterfly && piece->LastMoveStamp < lastMoveProcessed && !cell->IsFrozen()) {
            butterflies.push_back(piece);
        }
    }
    return butterflies;
}

bool ButterflyPostMoveProcessor::TryClimb(ModelPiece& butterfly, IViewAction* gate, IFenceAction* fence)
{
    ModelCell* target = FindButterflyTarget(*butterfly.Owner);
    if (!target) {
        return false;
    }
    // Nothing is swapped into a spawner. The butterfly stays where it is and is noted, yet this
    // counts as a climb and so delays the escape.
    if (target->IsSpawner()) {
        escapingButterflies.Add(&butterfly);
    } else {
        ApplyAndGate(context.TransitionFactory.SwapTransition(gate, butterfly.Owner, target, {}), fence);
    }
    return true;
}

bool ButterflyPostMoveProcessor::DoPostDropTransitions(IViewAction* gate, IFenceAction* fence)
{
    // Returning here keeps the noted butterflies for a later call.
    if (moved || !context.Board.ButterfliesCanEscape) {
        return false;
    }
    bool escaped = false;
    // The set is emptied first, so each butterfly gets one try and must reach the top again if it
    // fails.
    for (ModelPiece* butterfly : std::exchange(escapingButterflies, {})) {
        escaped |= TryEscape(*butterfly, gate, fence);
    }
    return escaped;
}

bool ButterflyPostMoveProcessor::TryEscape(ModelPiece& butterfly, IViewAction* gate, IFenceAction* fence)
{
    // Since it reached the top, it may have been matched away or made into a special gem.
    ModelCell* cell = butterfly.Owner;
    if (!cell || cell->OffScreen || !butterfly.IsButterfly) {
        return false;
    }
    // The target is looked up afresh, since the butterfly may no longer be below a spawner.
    if (const ModelCell* target = FindButterflyTarget(*cell); !target || !target->IsSpawner()) {
        return false;
    }
    // ExplodeButterfly needs an event before the delete transition exists, so a placeholder is
    // passed and chained to the transition afterward.
    auto* escapeShown = context.Board.GetArena().New<ChainEvent>();
    butterfly.ExplodeButterfly(context.Board, escapeShown);
    IModelTransition* escape = context.TransitionFactory.DeleteGroupTransition(
        gate, {cell}, 0, 0, context.EffectFactory.GetButterflyEscapeEffectPrefab());
    escapeShown->ChainTo(escape);
    ApplyAndGate(escape, fence);
    return true;
}

// Makes no transitions itself, hence false. It just lets the next post-drop step consider escapes.
bool ButterflyPostMoveProcessor::DoMidCascadeTransitions(IViewAction* /*gate*/, IFenceAction* /*fence*/)
{
    moved = false;
    return false;
}

} // namespace Tessarine::Model
