#pragma once

#include "board/model/matching/BoardMatch.h"

// A cube has no colour of its own: when something other than a swap sets it off, it borrows a keystone cell's.

namespace Tessarine::Model {

/// The first cell that holds a coloured piece which is no power gem, or null.
ModelCell* FirstPlainColoredCell(CellSpan cells);

/// The first cell of each colour, in the order in which the colours are met.
CellList FirstCellOfEachColor(CellSpan cells);

/// One of those, drawn from `randoms`; null, with nothing drawn, when no piece has a colour.
ModelCell* RandomColorKeystone(CellSpan cells, IRandoms& randoms);

/// The match that deletes one cell's piece. For a cube, the first plain gem of `boardCells` joins as keystone.
BoardMatch DeleteMatchFor(ModelCell* cell, CellSpan boardCells);

} // namespace Tessarine::Model
