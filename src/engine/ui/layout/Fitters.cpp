/*
 * Sizes objects during the layout passes, either to their measured preferred length or to a
 * width-to-height ratio.
 */
#include "engine/ui/layout/Fitters.h"

namespace Engine {

void SizeFitter::Describe(Fields<SizeFitter>& fields)
{
    fields.Add("width", &SizeFitter::width);
    fields.Add("height", &SizeFitter::height);
}

void SizeFitter::Fit(Axis axis)
{
    if (Fits(axis)) {
        Layout::SetLength(Owner(), axis, Layout::Measure(Owner(), axis).preferred);
    }
}

void AspectFitter::Describe(Fields<AspectFitter>& fields)
{
    fields.Add("mode", &AspectFitter::mode);
    fields.Property("ratio", &AspectFitter::Ratio, &AspectFitter::SetRatio);
}

void AspectFitter::Fit(Axis axis)
{
    // Written this way round, the test also turns away NaN, and the divisions below never meet a
    // zero ratio.
    if (!(ratio > 0)) {
        return;
    }
    if (mode == Mode::WidthControlsHeight) {
        Layout::SetLength(Owner(), AxisY, Owner().Size().x / ratio);
    } else if (mode == Mode::HeightControlsWidth) {
        Layout::SetLength(Owner(), AxisX, Owner().Size().y * ratio);
    } else if (axis == AxisX && Owner().Parent()) {
        // Sets both sides in the X pass, so the Y pass has nothing left to do.
        FitToParent();
    }
}

void AspectFitter::FitToParent()
{
    const Vec2 room = Owner().Parent()->Size();
    const float asTall = room.y * ratio;
    // In a parent of 200 by 100 with ratio 1, fitting takes min(200, 100) = 100 and covering takes
    // 200.
    const float width = mode == Mode::FitInParent ? std::min(room.x, asTall) : std::max(room.x, asTall);

    // Stretched anchors resize the object along with its parent, which brings it back here.
    Owner().SetAnchors({0, 0}, {1, 1});
    Owner().SetAnchoredPosition({0, 0});
    Owner().SetSize({width, width / ratio});
}

} // namespace Engine
