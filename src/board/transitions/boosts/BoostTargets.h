#pragma once

#include "board/model/ModelFwd.h"

namespace Tessarine::Model {

/// The cells whose piece a boost may change: in plain sight, free to match, and with none of the excluded descriptors.
CellList EligibleCells(CellSpan cells, const DescriptorArray& excluded);

/// At most `count` of the eligible cells, drawn with the engine's generator.
CellList SelectNRandomCellsFromSet(CellSpan cells, int count, const DescriptorArray& excluded);

/// The smallest rectangle of the grid around a starting position and some cells.
struct GridBounds {
    GridBounds(int startX, int startY, CellSpan cells);

    int MinX;
    int MaxX;
    int MinY;
    int MaxY;
};

/// Where the blazing steed gallops: the eligible ones in the bottom three rows of these cells.
CellList SteedTargets(const ICellCollection& board, CellSpan cells, const DescriptorArray& excluded);

} // namespace Tessarine::Model
