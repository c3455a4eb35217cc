#pragma once

#include "engine/ui/layout/Layout.h"

namespace Engine {

/// Gives an object the size that its text or its group's children ask for. It grows away from its pivot.
class SizeFitter : public LayoutFitter {
public:
    static void Describe(Fields<SizeFitter>& fields);

    bool Fits(Axis axis) const { return axis == AxisX ? width : height; }
    void Fit(Axis axis) override;

private:
    bool width = false;
    bool height = false;
};

/// Keeps an object's width and height in a fixed ratio.
class AspectFitter : public LayoutFitter {
public:
    enum class Mode { FitInParent, CoverParent, WidthControlsHeight, HeightControlsWidth };

    static void Describe(Fields<AspectFitter>& fields);

    /// Width over height.
    float Ratio() const { return ratio; }
    void SetRatio(float newRatio) { SetAndMark(ratio, newRatio); }
    void Fit(Axis axis) override;

private:
    void FitToParent();

    Mode mode = Mode::FitInParent;
    float ratio = 1;
};

} // namespace Engine
