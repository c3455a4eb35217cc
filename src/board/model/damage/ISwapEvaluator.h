#pragma once

#include "board/model/damage/IDamagePattern.h"

namespace Tessarine::Model {

/// A special swap combination, bound to the two pieces and cells of one swap.
class IAutoSwapMatch {
public:
    using Effects = std::vector<const IEffectPrefab*>;

    virtual ~IAutoSwapMatch() = default;

    /// The piece that the player dragged, and the one it met.
    virtual ModelPiece* SwappedPiece() const = 0;
    virtual ModelPiece* PartnerPiece() const = 0;
    /// Where the pieces with the combination's first and second descriptor are shown detonating.
    virtual ModelCell* CellA() const = 0;
    virtual ModelCell* CellB() const = 0;
    virtual ModelCell* Keystone() const = 0;
    virtual bool DealFixtureDamage() const = 0;
    virtual bool ShouldSwapBeforeDetonate() const = 0;
    virtual CellList FilterCells(const ICellCollection& collection) const = 0;
    /// At most one for each cell.
    virtual std::vector<DescriptorUpdate> DescriptorUpdates(const ICellCollection& collection) const = 0;
    virtual Effects EffectsSwappedPiece() const = 0;
    virtual Effects EffectsPartnerPiece() const = 0;
    virtual Effects EffectsCellA() const = 0;
    virtual Effects EffectsCellB() const = 0;
    virtual Effects EffectsSwapMiddle() const = 0;
    /// The points. Every call also counts the combination in the player's counters.
    virtual int ScoreValue(int affectedCells) = 0;
};

/// Knows which pairs of pieces go off together when they are swapped.
class ISwapEvaluator {
public:
    virtual ~ISwapEvaluator() = default;

    /// The combination, which lives in the level's arena, or null.
    virtual IAutoSwapMatch* Evaluate(ModelCell* swappedCell, ModelCell* swapPartner) const = 0;
    /// Whether `Evaluate` would find one.
    virtual bool Combines(const ModelPiece& swapped, const ModelPiece& partner) const = 0;
};

} // namespace Tessarine::Model
