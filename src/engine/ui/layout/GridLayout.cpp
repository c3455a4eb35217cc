/*
 * Sorts children into equal cells. ShapeFor turns a child count into columns and rows, from which
 * Measure derives the grid's length and Arrange each child's position. Both ask it afresh for
 * either axis, so without a fixed count the number of columns follows the present width.
 */
#include "engine/ui/layout/GridLayout.h"

namespace Engine {

namespace {

/// Keeps rounding errors from costing a column that fits exactly.
constexpr float CELL_TOLERANCE = 0.01f;

int DivideRoundingUp(int count, int divisor)
{
    return (count + divisor - 1) / divisor;
}

} // namespace

void GridLayout::Describe(Fields<GridLayout>& fields)
{
    fields.Base<LayoutGroup>();
    fields.Property("cellSize", &GridLayout::CellSize, &GridLayout::SetCellSize);
    fields.Property("spacing", &GridLayout::Spacing, &GridLayout::SetSpacing);
    fields.Add("columns", &GridLayout::columns);
    fields.Add("rows", &GridLayout::rows);
    fields.Add("alignLastRow", &GridLayout::alignLastRow);
}

void GridLayout::FixColumns(int count)
{
    SetAndMark(rows, 0);
    SetAndMark(columns, count);
}

void GridLayout::FixRows(int count)
{
    // Columns have to go to 0, because a positive count there wins over rows.
    SetAndMark(columns, 0);
    SetAndMark(rows, count);
}

glm::ivec2 GridLayout::ShapeFor(int count) const
{
    if (FillsColumnsFirst()) {
        return {DivideRoundingUp(count, rows), std::min(count, rows)};
    }
    // At least 1, so that cells without size cannot cause a division by zero.
    const float pitch = std::max(cellSize.x + spacing.x, 1.0f);
    // The last column needs no gap after it, so one is added to the room: 320 wide with cells of
    // 100 and spacing 10 gives 330 / 110 = 3.
    const int fitting = static_cast<int>((Room(AxisX) + spacing.x + CELL_TOLERANCE) / pitch);
    const int perRow = columns > 0 ? columns : std::max(fitting, 1);
    return {std::min(count, perRow), DivideRoundingUp(count, perRow)};
}

float GridLayout::LengthOf(Axis axis, int cells) const
{
    return cells > 0 ? static_cast<float>(cells) * (cellSize[axis] + spacing[axis]) - spacing[axis] : 0;
}

LayoutSize GridLayout::Measure(Axis axis) const
{
    const int cells = ShapeFor(static_cast<int>(Members().size()))[axis];
    const float length = LengthOf(axis, cells) + GetPadding().Total(axis);
    return {length, length, -1};
}

void GridLayout::Arrange(Axis axis)
{
    const std::vector<SceneObject*> members = Members();
    const int count = static_cast<int>(members.size());
    const glm::ivec2 shape = ShapeFor(count);
    for (int index = 0; index < count; ++index) {
        const glm::ivec2 cell = FillsColumnsFirst() ? glm::ivec2(index / shape.y, index % shape.y)
                                                    : glm::ivec2(index % shape.x, index / shape.x);
        const bool standsAlone = alignLastRow && axis == AxisX && !FillsColumnsFirst();
        // With 7 children in 3 columns the last row holds min(3, 7 - 6) = 1 cell and is aligned as
        // a line of one.
        const int cells = standsAlone ? std::min(shape.x, count - cell.y * shape.x) : shape[axis];
        const float offset = static_cast<float>(cell[axis]) * (cellSize[axis] + spacing[axis]);
        Place(*members[index], axis, StartOf(axis, LengthOf(axis, cells)) + offset, cellSize[axis]);
    }
}

} // namespace Engine
