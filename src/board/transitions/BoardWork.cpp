/*
 * Builds damage computers on the shared board for matches made outside the cascade, and either
 * returns the resulting transitions unapplied or applies them at once. It also answers whether a
 * cell is still active and records descriptor updates for the view. ApplyDamage carries its
 * results from one call to the next in the caller's cell set.
 */
#include "board/transitions/BoardWork.h"

#include "board/model/GameUtils.h"
#include "board/model/damage/DamageComputer.h"

#include <algorithm>

namespace Tessarine::Model {

bool BoardWork::IsOnBoard(const ModelCell* cell) const
{
    return std::ranges::count(board.ActiveCells(), cell) > 0;
}

DamageComputer BoardWork::ComputerFor(IBoardEvent* gate, MatchList matches, IAutoSwapMatch* swap) const
{
    return DamageComputer(board, board.TransitionFactory(), EffectFactory(), gate, swap, std::move(matches), 0,
                          board.DamagePostProcessor());
}

TransitionList BoardWork::ResolveDamage(IBoardEvent* gate, MatchList matches) const
{
    return ComputerFor(gate, std::move(matches)).ResolveDamage();
}

void BoardWork::ApplyDamage(IBoardEvent* gate, BoardMatch match, CellSet& resolved) const
{
    DamageComputer computer = ComputerFor(gate, {std::move(match)});
    // Cells dealt with earlier must go in before resolving; afterwards the set also holds this
    // match's.
    computer.PreResolve(resolved.Items());
    ApplyAll(computer.ResolveDamage());
    resolved.AddRange(computer.ResolvedCells());
}

IViewAction* BoardWork::ShowDescriptors(IBoardEvent* fence, ModelPiece* piece, const IEffectPrefab* effect) const
{
    return ActionFactory().CreateUpdatePieceDescriptorsAction(fence, piece, piece->MatchDescriptors,
                                                              piece->BehaviorDescriptors, effect, true);
}

} // namespace Tessarine::Model
