/*
 * Declares the object that makes a board's transitions, so that callers can choose one by method
 * without seeing its class. The methods return one of three interfaces: the plain one, the damage
 * one or the cannon's. What they return lives in the board's arena and waits for the caller to
 * apply it.
 */
#pragma once

#include "board/model/commands/ITransitionFactory.h"

namespace Tessarine::Model {

/// The transition factory of one board, which it registers with.
class TransitionFactory final : public ITransitionFactory {
public:
    // Registers the new object with the board, so build it before a CommandFactory and keep it
    // where it is while the board is in use.
    explicit TransitionFactory(ModelBoard& board);

    // `fence` is what the transition waits for; here and below it becomes the input fence.
    IModelTransition* SwapTransition(IBoardEvent* fence, ModelCell* a, ModelCell* b, SwapOptions options) override;
    IModelTransition* DropGroupTransition(IBoardEvent* fence, const CellList& cells) override;
    IModelTransition* ShuffleTransition(IBoardEvent* fence, int movementLayer) override;
    IModelTransition* PlaceTransition(IBoardEvent* fence, const CellList& cells, const ISpawnablePiece* piece) override;
    IModelTransition* PlaceFixtureTransition(IBoardEvent* fence, const CellList& cells,
                                             const ISpawnableFixture* fixture) override;
    IModelTransition* AppendDescriptorTransition(IBoardEvent* fence, const CellList& cells,
                                                 const Descriptor* addedDescriptor) override;
    ICannonTransition* FireCannonTransition(IBoardEvent* fence, ModelCell* cannonCell) override;
    // This and the next three share the damage interface and take a score, which is passed on
    // unchanged.
    IDamageTransition* DeleteGroupTransition(IBoardEvent* fence, const CellList& cells, int cascadeNumber, int score,
                                             const IEffectPrefab* effectPrefab) override;
    IDamageTransition* CombineIntoTransition(IBoardEvent* fence, const CellList& cells, ModelCell* atLocation,
                                             ModifyPieceDelegate modifyPiece, const IEffectPrefab* creationEffect,
                                             int score) override;
    IDamageTransition* GemDetonationTransition(IBoardEvent* fence, GemDetonation detonation, int score) override;
    IDamageTransition* SwapDetonationTransition(IBoardEvent* fence, const IAutoSwapMatch* swapMatch,
                                                const CellList& destroyedCells, const CellList& indestructibleCells,
                                                int score, const PieceList& childDetonations) override;
    IModelTransition* ExplosionTransition(IBoardEvent* fence, const CellList& cells,
                                          const IEffectPrefab* effectPrefab) override;
    IModelTransition* DamageFixturesTransition(IBoardEvent* fence, const CellList& cells) override;
    IModelTransition* DestroyAllFixturesTransition(IBoardEvent* fence, const CellList& cells) override;
    IModelTransition* DestroyAllPiecesTransition(IBoardEvent* fence, const CellList& cells) override;

private:
    // The factory's only state: each method takes the arena from it and passes it to the new
    // transition.
    ModelBoard& board;
};

} // namespace Tessarine::Model
