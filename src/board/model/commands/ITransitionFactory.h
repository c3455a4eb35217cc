#pragma once

#include "board/model/ModelFwd.h"
#include "board/model/commands/IModelTransition.h"
#include "board/model/recording/ActionRecords.h"

namespace Tessarine::Model {

/// Makes the transitions that the cascade, damage resolution and the post-move processors ask for, not yet applied,
/// in the board's arena. Commands make their own.
///
/// Most transitions record a fence as they are made, so the order of the calls is the order of the view's work.
class ITransitionFactory {
public:
    virtual ~ITransitionFactory() = default;

    // Moving and placing.
    virtual IModelTransition* SwapTransition(IBoardEvent* fence, ModelCell* a, ModelCell* b, SwapOptions options) = 0;
    virtual IModelTransition* DropGroupTransition(IBoardEvent* fence, const CellList& cells) = 0;
    virtual IModelTransition* ShuffleTransition(IBoardEvent* fence, int movementLayer) = 0;
    virtual IModelTransition* PlaceTransition(IBoardEvent* fence, const CellList& cells,
                                              const ISpawnablePiece* piece) = 0;
    virtual IModelTransition* PlaceFixtureTransition(IBoardEvent* fence, const CellList& cells,
                                                     const ISpawnableFixture* fixture) = 0;
    virtual IModelTransition* AppendDescriptorTransition(IBoardEvent* fence, const CellList& cells,
                                                         const Descriptor* addedDescriptor) = 0;
    virtual ICannonTransition* FireCannonTransition(IBoardEvent* fence, ModelCell* cannonCell) = 0;

    // Destroying.
    virtual IDamageTransition* DeleteGroupTransition(IBoardEvent* fence, const CellList& cells, int cascadeNumber,
                                                     int score, const IEffectPrefab* effectPrefab) = 0;
    virtual IDamageTransition* CombineIntoTransition(IBoardEvent* fence, const CellList& cells, ModelCell* atLocation,
                                                     ModifyPieceDelegate modifyPiece,
                                                     const IEffectPrefab* creationEffect, int score) = 0;
    virtual IDamageTransition* GemDetonationTransition(IBoardEvent* fence, GemDetonation detonation, int score) = 0;
    /// `swapMatch` must live as long as the level.
    virtual IDamageTransition* SwapDetonationTransition(IBoardEvent* fence, const IAutoSwapMatch* swapMatch,
                                                        const CellList& destroyedCells,
                                                        const CellList& indestructibleCells, int score,
                                                        const PieceList& childDetonations) = 0;
    virtual IModelTransition* ExplosionTransition(IBoardEvent* fence, const CellList& cells,
                                                  const IEffectPrefab* effectPrefab) = 0;
    virtual IModelTransition* DamageFixturesTransition(IBoardEvent* fence, const CellList& cells) = 0;
    virtual IModelTransition* DestroyAllFixturesTransition(IBoardEvent* fence, const CellList& cells) = 0;
    virtual IModelTransition* DestroyAllPiecesTransition(IBoardEvent* fence, const CellList& cells) = 0;
};

} // namespace Tessarine::Model
