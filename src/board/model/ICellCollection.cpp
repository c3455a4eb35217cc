/*
 * Puts the box, square, row and column questions to `QueryRect`, which the board implements.
 */
#include "board/model/ICellCollection.h"

#include "board/model/ModelCell.h"

namespace Tessarine::Model {

CellList ICellCollection::QueryBox(int minX, int maxX, int minY, int maxY) const
{
    return QueryRect(true, minX, maxX, true, minY, maxY);
}

CellList ICellCollection::QuerySquare(const ModelCell& center, int radius) const
{
    // From (4, 2), radius 1 spans x 3 to 5 and y 1 to 3.
    return QueryBox(center.X - radius, center.X + radius, center.Y - radius, center.Y + radius);
}

CellList ICellCollection::QueryRows(const ModelCell& center, int radius) const
{
    // With x unconstrained its two zeros are ignored, and radius 0 leaves the centre's own row.
    return QueryRect(false, 0, 0, true, center.Y - radius, center.Y + radius);
}

CellList ICellCollection::QueryColumns(const ModelCell& center, int radius) const
{
    return QueryRect(true, center.X - radius, center.X + radius, false, 0, 0);
}

} // namespace Tessarine::Model
