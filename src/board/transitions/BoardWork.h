#pragma once

#include "board/model/Arena.h"
#include "board/model/ModelBoard.h"
#include "board/model/ModelCell.h"
#include "board/model/matching/BoardMatch.h"
#include "board/model/recording/IEffectFactory.h"
#include "board/model/recording/IViewActionFactory.h"
#include "board/model/recording/IViewBlingActionFactory.h"

namespace Tessarine::Model {

class DamageComputer;

/// What commands and transitions have in common: the board that they work on, and its tools.
class BoardWork {
protected:
    explicit BoardWork(ModelBoard& board) : board(board) {}
    ~BoardWork() = default;

    IViewActionFactory& ActionFactory() const { return board.GetActionFactory(); }
    IViewBlingActionFactory& BlingFactory() const { return board.BlingActionFactory(); }
    const IEffectFactory& EffectFactory() const { return board.EffectFactory(); }

    /// False for a cell that has crumbled or been folded away.
    bool IsOnBoard(const ModelCell* cell) const;

    /// Makes an object that lives as long as the level.
    template <typename T, typename... Args>
    T* New(Args&&... args) const
    {
        return board.GetArena().New<T>(std::forward<Args>(args)...);
    }

    /// Makes a transition on this board.
    template <typename Transition, typename... Args>
    Transition* Make(IBoardEvent* inputFence, Args&&... args) const
    {
        return New<Transition>(inputFence, board, std::forward<Args>(args)...);
    }

    /// A computer for damage that is done outside the cascade: by matches or by a special swap.
    DamageComputer ComputerFor(IBoardEvent* gate, MatchList matches, IAutoSwapMatch* swap = nullptr) const;

    /// The transitions, not yet applied, that resolve matches made up outside the cascade.
    [[nodiscard]] TransitionList ResolveDamage(IBoardEvent* gate, MatchList matches) const;

    /// Resolves and applies one such match, sparing the cells in `resolved` and adding those that it deals with.
    void ApplyDamage(IBoardEvent* gate, BoardMatch match, CellSet& resolved) const;

    /// Records that a piece shows its present descriptors. Its cell is free again as soon as that has started.
    IViewAction* ShowDescriptors(IBoardEvent* fence, ModelPiece* piece, const IEffectPrefab* effect = nullptr) const;

    ModelBoard& board;
};

} // namespace Tessarine::Model
