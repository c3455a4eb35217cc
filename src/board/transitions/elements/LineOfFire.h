#pragma once

#include "board/model/ModelFwd.h"

namespace Tessarine::Model {

/// The cells from `origin`, itself included, to the edge of the board in a fixture's orientation, in board order.
CellList LineOfFire(const ICellCollection& board, const ModelCell& origin, int orientation);

/// The number of steps between two cells of a line.
int AlignedDistance(const ModelCell& from, const ModelCell& to);

void SortNearestFirst(CellList& line, const ModelCell& origin);

} // namespace Tessarine::Model
