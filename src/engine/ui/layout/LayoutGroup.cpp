/*
 * Gives layout groups their shared geometry, one axis at a time: which children take part, how
 * much room the padding leaves, where content starts under the alignment, and how a child is put
 * there.
 */
#include "engine/ui/layout/LayoutGroup.h"

#include "engine/ui/EnabledComponents.h"
#include "engine/ui/layout/LayoutElement.h"

namespace Engine {

Padding Padding::FromJson(const Json& json, ReadContext& context)
{
    Vec4 sides{};
    TypeOf<Vec4>().Read(&sides, json, context);
    return {sides[0], sides[1], sides[2], sides[3]};
}

void LayoutGroup::Describe(Fields<LayoutGroup>& fields)
{
    fields.Add("padding", &LayoutGroup::padding);
    fields.Add("alignment", &LayoutGroup::alignment);
}

std::vector<SceneObject*> LayoutGroup::Members() const
{
    std::vector<SceneObject*> members;
    members.reserve(Owner().ChildList().size());
    for (const auto& child : Owner().ChildList()) {
        const LayoutElement* element = FindEnabled<LayoutElement>(*child);
        // FindEnabled passes over a disabled element, so such an element cannot take its child out
        // of the layout.
        if (child->IsActiveSelf() && !(element && element->IgnoresLayout())) {
            members.push_back(child.get());
        }
    }
    return members;
}

float LayoutGroup::Room(Axis axis) const
{
    return Owner().Size()[axis] - padding.Total(axis);
}

float LayoutGroup::StartOf(Axis axis, float length) const
{
    // In a width of 100 with 10 of padding on both sides, content of 40 at a share of 0.5 starts
    // at 10 + (80 - 40) * 0.5 = 30.
    return padding.Before(axis) + (Room(axis) - length) * SpareShare(axis);
}

void LayoutGroup::Place(SceneObject& child, Axis axis, float start, float length)
{
    constexpr Vec2 UPPER_LEFT{0, 1};
    if (child.AnchorMin() != UPPER_LEFT || child.AnchorMax() != UPPER_LEFT) {
        // Read before the anchors change and set again afterwards, so that moving the anchors does
        // not resize the child.
        const Vec2 size = child.Size();
        child.SetAnchors(UPPER_LEFT, UPPER_LEFT);
        child.SetSize(size);
    }
    Layout::SetLength(child, axis, length);

    Vec2 position = child.AnchoredPosition();
    // The position is that of the pivot, and y grows upwards from the top anchor: start 10, length
    // 20 and a pivot of 0.5 give -20.
    position[axis] = axis == AxisX ? start + length * child.Pivot().x : -start - length * (1 - child.Pivot().y);
    child.SetAnchoredPosition(position);
}

} // namespace Engine
