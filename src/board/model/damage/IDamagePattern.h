#pragma once

#include "board/model/commands/IModelTransition.h"

namespace Tessarine::Model {

/// A piece that a special swap promotes instead of destroying.
struct DescriptorUpdate {
    ModelCell* Cell = nullptr;
    ModifyPieceDelegate ModifyPieceMethod;
    const IEffectPrefab* EffectPrefab = nullptr;
};

/// The cells that a pattern is laid out around. For a piece that detonates by itself all three are its own cell.
struct PatternAnchors {
    ModelCell* SwapCell = nullptr;
    ModelCell* CellA = nullptr;
    ModelCell* CellB = nullptr;
};

/// The area that a detonation hits.
class IDamagePattern {
public:
    virtual ~IDamagePattern() = default;

    virtual CellList FilterCells(const ICellCollection& collection, const PatternAnchors& anchors) const = 0;
    virtual std::vector<DescriptorUpdate> DescriptorUpdates(const ICellCollection&, const PatternAnchors&) const
    {
        return {};
    }
};

} // namespace Tessarine::Model
