#pragma once

#include "board/transitions/damage/DamageTransition.h"

namespace Tessarine::Model {

inline namespace Transitions {

/// Bursts the pieces of a group where they are. Pieces under a damage blocker stay.
class DeleteGroupTransition final : public DamageTransition<SingleActionTransition> {
public:
    DeleteGroupTransition(IBoardEvent* inputFence, ModelBoard& board, CellList cells, int cascadeNumber, int score,
                          const IEffectPrefab* effectPrefab);

    bool HasWindUp() const override { return effectPrefab != nullptr; }

private:
    void OnApply() override;

    int cascadeNumber;
    const IEffectPrefab* effectPrefab;
};

/// Gathers the pieces of a match into its keystone, whose piece stays and becomes a special gem.
class CombineIntoTransition final : public DamageTransition<ModelTransition> {
public:
    CombineIntoTransition(IBoardEvent* inputFence, ModelBoard& board, CellList cells, ModelCell* atLocation,
                          ModifyPieceDelegate modifyPiece, const IEffectPrefab* creationEffect, int score);

private:
    void OnApply() override;

    void Upgrade(IViewAction* combine);

    ModelCell* atLocation;
    ModifyPieceDelegate modifyPiece;
    const IEffectPrefab* creationEffect;
};

/// Destroys what a special gem's detonation hits, and the gem.
class GemDetonationTransition final : public DamageTransition<SingleActionTransition> {
public:
    GemDetonationTransition(IBoardEvent* inputFence, ModelBoard& board, GemDetonation detonation, int score);

    bool HasWindUp() const override { return detonation.CausePrefab != nullptr; }

private:
    void OnApply() override;

    GemDetonation detonation;
};

/// Destroys the two pieces of a special swap and what their combination hits.
class SwapDetonationTransition final : public DamageTransition<ModelTransition> {
public:
    SwapDetonationTransition(IBoardEvent* inputFence, ModelBoard& board, const IAutoSwapMatch* autoSwapMatch,
                             CellList destroyedCells, CellList indestructibleCells, int score,
                             PieceList childDetonations);

private:
    void OnApply() override;

    PieceList IndestructiblePieces();
    CellList DestroyPair();

    const IAutoSwapMatch* autoSwapMatch;
    /// Cells in reach whose pieces a damage blocker saves.
    CellList indestructibleCells;
    PieceList childDetonations;
};

/// Destroys every piece in some cells, whatever protects it and without setting anything off.
class DestroyAllPiecesTransition final : public ModelTransition<> {
public:
    using ModelTransition::ModelTransition;

private:
    void OnApply() override;
};

/// Shows an explosion over some cells and changes nothing. Its action is recorded as it is made.
class ExplosionTransition final : public ModelTransition<> {
public:
    ExplosionTransition(IBoardEvent* inputFence, ModelBoard& board, CellList cells, const IEffectPrefab* effectPrefab);

private:
    void OnApply() override { AddAction(explodeAction); }

    IViewAction* explodeAction;
};

} // namespace Transitions

} // namespace Tessarine::Model
