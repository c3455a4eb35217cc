#pragma once

#include "board/model/ICellCollection.h"
#include "board/model/damage/DamagePattern.h"

namespace Tessarine::Model {

class EffectDefinition;

/// Which of its anchors a pattern is centred on.
using PatternCenter = ModelCell* PatternAnchors::*;

/// A square of cells.
template <int Radius, PatternCenter Center = &PatternAnchors::SwapCell>
class BoxPattern : public DamagePattern {
public:
    CellList FilterCells(const ICellCollection& collection, const PatternAnchors& anchors) const override
    {
        return collection.QuerySquare(*(anchors.*Center), Radius);
    }
};

/// Whole rows.
template <int Radius>
class RowsPattern : public DamagePattern {
public:
    CellList FilterCells(const ICellCollection& collection, const PatternAnchors& anchors) const override
    {
        return collection.QueryRows(*anchors.SwapCell, Radius);
    }
};

/// Whole columns.
template <int Radius>
class ColumnsPattern : public DamagePattern {
public:
    CellList FilterCells(const ICellCollection& collection, const PatternAnchors& anchors) const override
    {
        return collection.QueryColumns(*anchors.SwapCell, Radius);
    }
};

/// The cells at most two steps from a cell: the square around it, then the four tips.
CellList QueryDiamond(const ICellCollection& collection, const ModelCell& center);

/// Such a diamond.
template <PatternCenter Center>
class DiamondPattern : public DamagePattern {
public:
    CellList FilterCells(const ICellCollection& collection, const PatternAnchors& anchors) const override
    {
        return QueryDiamond(collection, *(anchors.*Center));
    }
};

// The shapes by the names that assets use. A last A or B names the cell that the shape is centred on.
class Box3X3Pattern final : public BoxPattern<1> {};
class Box3X3BPattern final : public BoxPattern<1, &PatternAnchors::CellB> {};
class Box5X5Pattern final : public BoxPattern<2> {};
class HorizontalPattern final : public RowsPattern<0> {};
class Horizontal3Pattern final : public RowsPattern<1> {};
class VerticalPattern final : public ColumnsPattern<0> {};
class Vertical3Pattern final : public ColumnsPattern<1> {};
class Diamond3X3Pattern final : public DiamondPattern<&PatternAnchors::SwapCell> {};
class Diamond3X3APattern final : public DiamondPattern<&PatternAnchors::CellA> {};
class Diamond3X3BPattern final : public DiamondPattern<&PatternAnchors::CellB> {};

/// Both diagonals.
class DiagonalStarPattern final : public DamagePattern {
public:
    static void Describe(Engine::Fields<DiagonalStarPattern>& fields);

    CellList FilterCells(const ICellCollection& collection, const PatternAnchors& anchors) const override;

    /// How far the arms reach; 0 is to the edges of the board.
    int DiagonalExtent = 0;
};

/// Every cell.
class ClearBoardPattern final : public DamagePattern {
public:
    CellList FilterCells(const ICellCollection& collection, const PatternAnchors& anchors) const override;
};

/// Every piece of the colour in cell B. The model does not move the pieces of a special swap, so a combination that
/// uses this must not swap before it detonates, or B is the wrong cell.
class ClearColorBPattern : public DamagePattern {
public:
    CellList FilterCells(const ICellCollection& collection, const PatternAnchors& anchors) const override;
};

/// The same cells, but the plain gems among them become power gems instead of being destroyed.
class HyperCubePowerGemPattern final : public ClearColorBPattern {
public:
    enum class PowerGemType { FlameGem, StarGem, HyperCube };

    static void Describe(Engine::Fields<HyperCubePowerGemPattern>& fields);

    std::vector<DescriptorUpdate> DescriptorUpdates(const ICellCollection& collection,
                                                    const PatternAnchors& anchors) const override;
    bool DealFixtureDamage() const override { return DetonateNewPowerGems; }
    bool ModifyPiece(ModelPiece* piece, IModelBoard& board, IBoardEvent* why) const;

    /// Decides only whether the fixtures under the gems are hit; the new gems stay on the board either way.
    bool DetonateNewPowerGems = false;
    const EffectDefinition* EffectPrefab = nullptr;
    PowerGemType PowerGem = PowerGemType::FlameGem;
};

} // namespace Tessarine::Model
