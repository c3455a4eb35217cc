#pragma once

#include "engine/ui/layout/Layout.h"

namespace Engine {

/// Overrides the size that an object asks of its group, or takes it out of the layout. Negative values override
/// nothing.
class LayoutElement : public LayoutParticipant {
public:
    static void Describe(Fields<LayoutElement>& fields);

    LayoutSize Along(Axis axis) const { return {minSize[axis], preferredSize[axis], flexibleSize[axis]}; }

    Vec2 MinSize() const { return minSize; }
    Vec2 PreferredSize() const { return preferredSize; }
    Vec2 FlexibleSize() const { return flexibleSize; }
    bool IgnoresLayout() const { return ignoreLayout; }
    void SetMinSize(Vec2 size) { SetAndMark(minSize, size); }
    void SetPreferredSize(Vec2 size) { SetAndMark(preferredSize, size); }
    void SetFlexibleSize(Vec2 shares) { SetAndMark(flexibleSize, shares); }
    void SetIgnoresLayout(bool ignores) { SetAndMark(ignoreLayout, ignores); }

private:
    Vec2 minSize{-1};
    Vec2 preferredSize{-1};
    Vec2 flexibleSize{-1};
    bool ignoreLayout = false;
};

} // namespace Engine
