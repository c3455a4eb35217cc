#include "board/transitions/BoardWork.h"

#include "board/model/GameUtils.h"
#include "board/model/damage/DamageComputer.h"

#include <algorithm>

namespace Tessarine::Model {

bool BoardWork::IsOnBoard(const ModelCell* cell) const
{
    return std::ranges::count(board.ActiveCells(), cell) > 0;
}

TransitionList BoardWork::ResolveDamage(IBoardEvent* gate, MatchList matches) const
{
    DamageComputer computer(board, board.TransitionFactory(), EffectFactory(), gate, nullptr, std::move(matches), 0,
                            board.DamagePostProcessor());
    return computer.ResolveDamage();
}

void BoardWork::ApplyDamage(IBoardEvent* gate, BoardMatch match, CellSet& resolved) const
{
    DamageComputer computer(board, board.TransitionFactory(), EffectFactory(), gate, nullptr, {std::move(match)}, 0,
                            board.DamagePostProcessor());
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
