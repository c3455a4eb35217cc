#pragma once

#include "engine/core/Math.h"

namespace Engine {

/// Where something sits in a larger rectangle.
enum class Alignment { TopLeft, Top, TopRight, Left, Center, Right, BottomLeft, Bottom, BottomRight };

/// The share of the spare room that lies to the left and above.
inline Vec2 SpareBefore(Alignment alignment)
{
    const int cell = static_cast<int>(alignment);
    return Vec2(cell % 3, cell / 3) * 0.5f;
}

} // namespace Engine
