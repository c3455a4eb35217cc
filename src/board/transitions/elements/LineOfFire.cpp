/*
 * Finds the cells that a shot or a rocket travels along and orders them by distance.
 */
#include "board/transitions/elements/LineOfFire.h"

#include "board/model/ICellCollection.h"
#include "board/model/ModelCell.h"

#include <algorithm>
#include <cstdlib>

namespace Tessarine::Model {

CellList LineOfFire(const ICellCollection& board, const ModelCell& origin, int orientation)
{
    // Further than any board is wide.
    static constexpr int REACH = 1000;
    const auto reach = [orientation](int direction) { return orientation == direction ? REACH : 0; };
    // Only the side faced is extended: from (3, 5) facing Right, the box spans X 3 to 1003 and Y 5
    // to 5. Up lowers Y.
    return board.QueryBox(origin.X - reach(Direction::Left), origin.X + reach(Direction::Right),
                          origin.Y - reach(Direction::Up), origin.Y + reach(Direction::Down));
}

int AlignedDistance(const ModelCell& from, const ModelCell& to)
{
    // One term is zero for cells in the same row or column, and the sum is then the number of
    // steps.
    return std::abs(to.X - from.X) + std::abs(to.Y - from.Y);
}

void SortNearestFirst(CellList& line, const ModelCell& origin)
{
    std::ranges::stable_sort(line, {}, [&origin](const ModelCell* cell) { return AlignedDistance(origin, *cell); });
}

} // namespace Tessarine::Model
