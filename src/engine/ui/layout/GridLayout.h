#pragma once

#include "engine/ui/layout/LayoutGroup.h"

namespace Engine {

/// Puts children into cells of one size, row by row; with a fixed number of rows, column by column.
class GridLayout : public LayoutGroup {
public:
    static void Describe(Fields<GridLayout>& fields);

    Vec2 CellSize() const { return cellSize; }
    Vec2 Spacing() const { return spacing; }
    void SetCellSize(Vec2 size) { SetAndMark(cellSize, size); }
    void SetSpacing(Vec2 newSpacing) { SetAndMark(spacing, newSpacing); }

    /// The fixed number of columns or rows; 0 when the width decides.
    int ConstraintCount() const { return columns > 0 ? columns : rows; }
    void FixColumns(int count);
    void FixRows(int count);

    /// How many columns and rows that many children take.
    glm::ivec2 ShapeFor(int count) const;

    LayoutSize Measure(Axis axis) const override;
    void Arrange(Axis axis) override;

private:
    bool FillsColumnsFirst() const { return columns <= 0 && rows > 0; }
    float LengthOf(Axis axis, int cells) const;

    Vec2 cellSize{100};
    Vec2 spacing{};
    int columns = 0;
    int rows = 0;
    /// Aligns a last row that is not full by itself, and not with the columns above.
    bool alignLastRow = false;
};

} // namespace Engine
