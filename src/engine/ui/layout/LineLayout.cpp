/*
 * Lays children out in a line. Measure sums their wishes along the direction and takes the largest
 * across it, and Arrange turns the same wishes into places. Both rely on WishOf, so that the size
 * a group reports matches the slots it hands out.
 */
#include "engine/ui/layout/LineLayout.h"

#include "engine/ui/EnabledComponents.h"
#include "engine/ui/layout/Fitters.h"

namespace Engine {

void LineLayout::Describe(Fields<LineLayout>& fields)
{
    fields.Base<LayoutGroup>();
    fields.Property("spacing", &LineLayout::Spacing, &LineLayout::SetSpacing);
    fields.Add("controlWidth", &LineLayout::controlWidth);
    fields.Add("controlHeight", &LineLayout::controlHeight);
    fields.Add("expandWidth", &LineLayout::expandWidth);
    fields.Add("expandHeight", &LineLayout::expandHeight);
}

LayoutSize LineLayout::WishOf(const SceneObject& child, Axis axis) const
{
    LayoutSize wish;
    if (Controls(axis)) {
        wish = Layout::Measure(child, axis);
    } else {
        const SizeFitter* fitter = FindEnabled<SizeFitter>(child);
        // A child that fits itself counts with the length it will fit to, so the result does not
        // depend on whether its fitter has run yet.
        const float length = fitter && fitter->Fits(axis) ? Layout::Measure(child, axis).preferred : child.Size()[axis];
        wish = {length, length, 0};
    }
    if (axis == AxisX ? expandWidth : expandHeight) {
        wish.flexible = std::max(wish.flexible, 1.0f);
    }
    return wish;
}

LayoutSize LineLayout::Measure(Axis axis) const
{
    const bool isAlong = axis == direction;
    const auto combine = [isAlong](float total, float next) { return isAlong ? total + next : std::max(total, next); };
    const std::vector<SceneObject*> members = Members();

    LayoutSize total{0, 0, 0};
    for (const SceneObject* child : members) {
        const LayoutSize wish = WishOf(*child, axis);
        total.min = combine(total.min, wish.min);
        total.preferred = combine(total.preferred, wish.preferred);
        total.flexible = combine(total.flexible, wish.flexible);
    }
    // There is one gap fewer than members. The check for none keeps the unsigned size() - 1 from
    // wrapping round.
    const float gaps = isAlong && !members.empty() ? spacing * static_cast<float>(members.size() - 1) : 0;
    total.min += gaps + GetPadding().Total(axis);
    total.preferred += gaps + GetPadding().Total(axis);
    return total;
}

void LineLayout::Arrange(Axis axis)
{
    if (axis == direction) {
        ArrangeAlong();
    } else {
        ArrangeAcross(axis);
    }
}

void LineLayout::ArrangeAlong()
{
    const LayoutSize total = Measure(direction);
    const float length = Owner().Size()[direction];
    // How far slots grow from minimum to preferred: totals of 100 and 200 in a length of 150 give
    // 0.5, so a child asking for 20 to 60 gets 40. Equal totals skip the division by zero and
    // grant the preferred length.
    const float granted = total.min < total.preferred ? InverseLerp(total.min, total.preferred, length) : 1;
    // Only room beyond the preferred total is shared out: 100 spare over a flexible total of 4
    // gives 25 for each unit.
    const float sharePerFlex = total.flexible > 0 ? std::max(length - total.preferred, 0.0f) / total.flexible : 0;
    const float used = Lerp(total.min, total.preferred, granted) + sharePerFlex * total.flexible;

    // What overflows does so at the far end, so that the first child stays in view.
    float start = StartOf(direction, std::min(used, length) - GetPadding().Total(direction));
    for (SceneObject* child : Members()) {
        const LayoutSize wish = WishOf(*child, direction);
        const float slot = Lerp(wish.min, wish.preferred, granted) + wish.flexible * sharePerFlex;
        const float childLength = Controls(direction) ? slot : wish.preferred;
        // A child that keeps its own length is aligned within its slot: 30 in a slot of 50 at a
        // share of 0.5 is moved in by 10.
        Place(*child, direction, start + (slot - childLength) * SpareShare(direction), childLength);
        start += slot + spacing;
    }
}

void LineLayout::ArrangeAcross(Axis axis)
{
    for (SceneObject* child : Members()) {
        const LayoutSize wish = WishOf(*child, axis);
        const float offered = wish.flexible > 0 ? Room(axis) : std::min(Room(axis), wish.preferred);
        // The minimum wins over the room: with room 100, preferred 150 and minimum 120, the child
        // is offered 100 but gets 120.
        const float length = Controls(axis) ? std::max(offered, wish.min) : wish.preferred;
        Place(*child, axis, StartOf(axis, length), length);
    }
}

} // namespace Engine
