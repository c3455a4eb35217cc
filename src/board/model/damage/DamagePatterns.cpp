/*
 * Turns a pattern and its anchors into the board cells it covers, by asking the cell collection
 * for boxes, diagonals, colour matches or everything active. The collection is only read here. The
 * power gem pattern reuses the colour query it inherits and wraps the cells it may promote in
 * updates, whose delegate changes the piece later, when the caller runs it.
 */
#include "board/model/damage/DamagePatterns.h"

#include "board/model/EffectDefinition.h"
#include "board/model/ModelCell.h"

#include <cstdlib>

namespace Tessarine::Model {

CellList QueryDiamond(const ICellCollection& collection, const ModelCell& center)
{
    constexpr int REACH = 2;
    const int x = center.X;
    const int y = center.Y;
    // The set drops what the square and the arms share. Around (4, 4) the square gives 3 to 5 both
    // ways, and the arms add just (4, 2), (4, 6), (2, 4) and (6, 4).
    CellSet diamond(collection.QuerySquare(center, 1));
    diamond.AddRange(collection.QueryBox(x, x, y - REACH, y + REACH));
    diamond.AddRange(collection.QueryBox(x - REACH, x + REACH, y, y));
    return diamond.Items();
}

void DiagonalStarPattern::Describe(Engine::Fields<DiagonalStarPattern>& fields)
{
    fields.Add("DiagonalExtent", &DiagonalStarPattern::DiagonalExtent);
}

CellList DiagonalStarPattern::FilterCells(const ICellCollection& collection, const PatternAnchors& anchors) const
{
    const ModelCell& center = *anchors.SwapCell;
    CellList cells = collection.QueryDiagonals(center.X, center.Y);
    if (DiagonalExtent != 0) {
        // Both distances are equal on a diagonal, so X alone decides: with extent 2 and centre X
        // 4, X 2 to 6 stay.
        std::erase_if(cells, [&](const ModelCell* cell) { return std::abs(cell->X - center.X) > DiagonalExtent; });
    }
    return cells;
}

CellList ClearBoardPattern::FilterCells(const ICellCollection& collection, const PatternAnchors& /*anchors*/) const
{
    return collection.ActiveCells();
}

CellList ClearColorBPattern::FilterCells(const ICellCollection& collection, const PatternAnchors& anchors) const
{
    return collection.QueryMatches(anchors.CellB->Piece);
}

void HyperCubePowerGemPattern::Describe(Engine::Fields<HyperCubePowerGemPattern>& fields)
{
    fields.Add("DetonateNewPowerGems", &HyperCubePowerGemPattern::DetonateNewPowerGems);
    fields.Add("EffectPrefab", &HyperCubePowerGemPattern::EffectPrefab);
    fields.Add("PowerGem", &HyperCubePowerGemPattern::PowerGem);
}

std::vector<DescriptorUpdate> HyperCubePowerGemPattern::DescriptorUpdates(const ICellCollection& collection,
                                                                          const PatternAnchors& anchors) const
{
    std::vector<DescriptorUpdate> updates;
    for (ModelCell* cell : FilterCells(collection, anchors)) {
        if (!cell->IsDamageInitiator()) {
            // The delegate keeps a bare pointer to this pattern, which must therefore outlive the
            // updates.
            updates.push_back({cell, std::bind_front(&HyperCubePowerGemPattern::ModifyPiece, this), EffectPrefab});
        }
    }
    return updates;
}

bool HyperCubePowerGemPattern::ModifyPiece(ModelPiece* piece, IModelBoard& board, IBoardEvent* why) const
{
    switch (PowerGem) {
    case PowerGemType::FlameGem:
        return piece->MakeFlameGem(board, why);
    case PowerGemType::StarGem:
        return piece->MakeStarGem(board, why);
    case PowerGemType::HyperCube:
        return piece->MakeHyperCube(board, why);
    }
    // Reached only if `PowerGem` holds none of the three named values.
    return false;
}

} // namespace Tessarine::Model
