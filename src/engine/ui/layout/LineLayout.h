#pragma once

#include "engine/ui/layout/LayoutGroup.h"

namespace Engine {

/// Puts children one after another. They keep their sizes, unless the group controls the width or the height: then
/// they get what they ask for. Expanding shares out the room that is left.
class LineLayout : public LayoutGroup {
public:
    static void Describe(Fields<LineLayout>& fields);

    float Spacing() const { return spacing; }
    void SetSpacing(float newSpacing) { SetAndMark(spacing, newSpacing); }

    LayoutSize Measure(Axis axis) const override;
    void Arrange(Axis axis) override;

protected:
    explicit LineLayout(Axis direction) : direction(direction) {}

private:
    bool Controls(Axis axis) const { return axis == AxisX ? controlWidth : controlHeight; }
    LayoutSize WishOf(const SceneObject& child, Axis axis) const;
    void ArrangeAlong();
    void ArrangeAcross(Axis axis);

    Axis direction;
    float spacing = 0;
    bool controlWidth = false;
    bool controlHeight = false;
    bool expandWidth = false;
    bool expandHeight = false;
};

/// From left to right.
class RowLayout : public LineLayout {
public:
    RowLayout() : LineLayout(AxisX) {}
};

/// From top to bottom.
class ColumnLayout : public LineLayout {
public:
    ColumnLayout() : LineLayout(AxisY) {}
};

} // namespace Engine
