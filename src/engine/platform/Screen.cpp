/*
 * Holds the one shared screen size and derives the design scale and the density from it.
 */
#include "engine/platform/Screen.h"

#include <algorithm>

namespace Engine {

namespace {
constexpr float DESIGN_DPI = 400.0f;
}

Screen& Screen::Instance()
{
    static Screen screen;
    return screen;
}

float Screen::DesignScale() const
{
    return std::min(Size().x / DESIGN_WIDTH, Size().y / DESIGN_HEIGHT);
}

float Screen::Dpi() const
{
    return DESIGN_DPI * DesignScale();
}

void Screen::SetSize(int newWidth, int newHeight)
{
    // At least 1 each way, so Aspect() cannot divide by zero.
    width = std::max(newWidth, 1);
    height = std::max(newHeight, 1);
}

} // namespace Engine
