/*
 * Picks the cells that boosts act on. The random draw and the steed's choice both go through
 * EligibleCells, so a change to that filter reaches both. Rows count downwards: the largest Y is
 * the bottom row.
 */
#include "board/transitions/boosts/BoostTargets.h"

#include "board/model/Collections.h"
#include "board/model/GameUtils.h"
#include "board/model/ICellCollection.h"
#include "board/model/ModelCell.h"
#include "engine/util/Random.h"

#include <algorithm>

namespace Tessarine::Model {

CellList EligibleCells(CellSpan cells, const DescriptorArray& excluded)
{
    return CellsWhere(cells, [&excluded](const ModelCell* cell) {
        return cell->IsMatchable() && !cell->IsFrozen() && !cell->OffScreen && !cell->Piece->HasAnyDescriptor(excluded);
    });
}

CellList SelectNRandomCellsFromSet(CellSpan cells, int count, const DescriptorArray& excluded)
{
    CellList eligible = EligibleCells(cells, excluded);
    const int available = static_cast<int>(eligible.size());
    if (available <= count) {
        return eligible;
    }

    // Floyd's sampling: one draw for each cell, and no cell twice.
    CellSet chosen;
    // With 5 eligible cells and a count of 2, j is 3 and then 4: the first draw is among indices 0
    // to 3, the second among 0 to 4. If the second repeats the first, cell 4 is taken, which no
    // earlier draw could reach. A negative count gives no cells.
    for (int j = available - std::max(count, 0); j < available; ++j) {
        if (!chosen.Add(eligible[Engine::Random::Range(0, j + 1)])) {
            chosen.Add(eligible[j]);
        }
    }
    return chosen.Items();
}

GridBounds::GridBounds(int startX, int startY, CellSpan cells) : MinX(startX), MaxX(startX), MinY(startY), MaxY(startY)
{
    for (const ModelCell* cell : cells) {
        MinX = std::min(MinX, cell->X);
        MaxX = std::max(MaxX, cell->X);
        MinY = std::min(MinY, cell->Y);
        MaxY = std::max(MaxY, cell->Y);
    }
}

CellList SteedTargets(const ICellCollection& board, CellSpan cells, const DescriptorArray& excluded)
{
    // The box starts at (0, 0), so column 0 is inside it whatever the cells are. A MaxY of 7 gives
    // rows 5 to 7.
    const GridBounds bounds(0, 0, cells);
    return EligibleCells(board.QueryBox(bounds.MinX, bounds.MaxX, bounds.MaxY - 2, bounds.MaxY), excluded);
}

} // namespace Tessarine::Model
