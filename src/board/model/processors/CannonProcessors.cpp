/*
 * Launches pieces that sit in cannons and slingshots once the matches are done. A cannon follows
 * its piece from shot to shot until it comes to rest, while a slingshot fires once per call and
 * remembers the piece. Either way a piece that would go round for ever is destroyed through the
 * normal damage path. The slingshot is aimed in the swap step, and its lock on the piece is
 * released in the mid-cascade step.
 */
#include "board/model/processors/CannonProcessors.h"

#include "board/model/GameUtils.h"
#include "board/model/IModelBoard.h"
#include "board/model/ModelCell.h"
#include "board/model/commands/ITransitionFactory.h"
#include "board/model/damage/DamageComputer.h"
#include "board/model/damage/Keystones.h"
#include "board/model/recording/IViewBlingActionFactory.h"

#include <cstdlib>
#include <utility>

namespace Tessarine::Model {
namespace {

constexpr float AIM_SECONDS = 0.25f;

bool IsLoaded(const ModelFixture& fixture)
{
    return fixture.Owner && fixture.Owner->Piece;
}

// The cell must hold a piece. The damage is resolved as a delete match for this single cell.
void DeletePieceIn(ModelCell* cell, const ProcessorContext& context, IBoardEvent* gate)
{
    IModelBoard& board = context.Board;
    cell->Piece->MakeBombBlowUpable();
    DamageComputer damage(board, context.TransitionFactory, context.EffectFactory, gate, nullptr,
                          {DeleteMatchFor(cell, board.CellCollection().ActiveCells())}, 0, board.DamagePostProcessor());
    ApplyAll(damage.ResolveDamage());
}

// The longer axis decides and a tie goes to the vertical. An offset of (2,-1) gives Right, (1,1)
// gives Down, and no offset at all gives Up.
int DirectionTo(const ModelCell& from, const ModelCell& to)
{
    const int dx = to.X - from.X;
    const int dy = to.Y - from.Y;
    if (std::abs(dx) > std::abs(dy)) {
        return dx > 0 ? Direction::Right : Direction::Left;
    }
    return dy > 0 ? Direction::Down : Direction::Up;
}

} // namespace

CannonPostMoveProcessor::CannonPostMoveProcessor(ModelFixture& cannon) : fixture(cannon) {}

bool CannonPostMoveProcessor::DoPostMatchTransitions(const ProcessorContext& context, IViewAction* /*gate*/,
                                                     IFenceAction* fence)
{
    if (!IsLoaded(fixture)) {
        return false;
    }
    CellSet visited;
    ModelCell* cell = fixture.Owner;
    // Add fails on a cell that has fired before. If A fires into B and B into A, both fire once,
    // and the piece is destroyed when it is back in A.
    while (visited.Add(cell)) {
        ICannonTransition* shot = context.TransitionFactory.FireCannonTransition(fence, cell);
        // Applied before the next round, because the next shot starts from the cell where this one
        // has put the piece.
        shot->Apply();
        if (shot->DestinationIsFinal()) {
            return true;
        }
        cell = shot->Destination();
    }
    // The cannons form a loop.
    DeletePieceIn(cell, context, fence);
    return true;
}

SlingshotPostMoveProcessor::SlingshotPostMoveProcessor(ModelFixture& slingshot) : fixture(slingshot) {}

bool SlingshotPostMoveProcessor::DoSwapTransitions(const ProcessorContext& context, IViewAction* gate,
                                                   IFenceAction* /*fence*/, ModelCell* a, ModelCell* b)
{
    // Cleared by a swap anywhere on the board, not just one that loads this slingshot.
    lastPieceFired = nullptr;
    if (a == fixture.Owner || b == fixture.Owner) {
        // Points from the slingshot's cell to the other cell of the swap, whichever of the two
        // comes first.
        fixture.Orientation = a == fixture.Owner ? DirectionTo(*a, *b) : DirectionTo(*b, *a);
        context.Board.BlingActionFactory().AimRocketBlingAction(gate, &fixture, fixture.Orientation, AIM_SECONDS);
    }
    // Aiming changes no cell, so no transition is reported.
    return false;
}

bool SlingshotPostMoveProcessor::DoPostMatchTransitions(const ProcessorContext& context, IViewAction* /*gate*/,
                                                        IFenceAction* fence)
{
    if (!IsLoaded(fixture)) {
        return false;
    }
    ModelCell* cell = fixture.Owner;
    ModelPiece* piece = cell->Piece;
    // Compares the piece itself and not its kind, so another piece of the same color is still
    // fired.
    if (piece == lastPieceFired) {
        DeletePieceIn(cell, context, fence);
        return true;
    }
    lastPieceFired = piece;
    butterflyLock = piece;
    // Set before the shot, so butterflies refuse the piece's cell as a target until the
    // mid-cascade step.
    piece->ButterflyLock = true;
    context.TransitionFactory.FireCannonTransition(fence, cell)->Apply();
    return true;
}

bool SlingshotPostMoveProcessor::DoMidCascadeTransitions(const ProcessorContext& /*context*/, IViewAction* /*gate*/,
                                                         IFenceAction* /*fence*/)
{
    if (butterflyLock) {
        // Forgets the piece as it unlocks it, so a second call does nothing.
        std::exchange(butterflyLock, nullptr)->ButterflyLock = false;
    }
    return false;
}

} // namespace Tessarine::Model
