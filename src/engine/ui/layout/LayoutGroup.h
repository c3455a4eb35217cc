#pragma once

#include "engine/ui/Alignment.h"
#include "engine/ui/layout/Layout.h"

namespace Engine {

/// Room kept free inside a rectangle. In data: one number, or [left, top, right, bottom].
struct Padding {
    float left = 0;
    float top = 0;
    float right = 0;
    float bottom = 0;

    static Padding FromJson(const Json& json, ReadContext& context);

    float Before(Axis axis) const { return axis == AxisX ? left : top; }
    float Total(Axis axis) const { return axis == AxisX ? left + right : top + bottom; }
    bool operator==(const Padding&) const = default;
};

/// Places its object's active children, anchoring each to the upper left corner.
class LayoutGroup : public LayoutParticipant, public ILayoutSource {
public:
    static void Describe(Fields<LayoutGroup>& fields);

    const Padding& GetPadding() const { return padding; }

    /// What the children need, padding included. Valid at once.
    float PreferredWidth() const { return Measure(AxisX).preferred; }
    float PreferredHeight() const { return Measure(AxisY).preferred; }

    virtual void Arrange(Axis axis) = 0;

protected:
    void OnChildrenChanged() override { MarkLayoutDirty(); }

    std::vector<SceneObject*> Members() const;

    /// The length inside the padding.
    float Room(Axis axis) const;

    /// How much of any spare room goes to the left or the top.
    float SpareShare(Axis axis) const { return SpareBefore(alignment)[axis]; }

    /// Where content of that length starts, from the left or the top.
    float StartOf(Axis axis, float length) const;

    static void Place(SceneObject& child, Axis axis, float start, float length);

private:
    Padding padding;
    Alignment alignment = Alignment::Center;
};

} // namespace Engine
