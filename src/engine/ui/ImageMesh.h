#pragma once

#include <vector>

#include "engine/render/Painter.h"

namespace Engine {

/// The triangles of an image, in its local space.
struct ImageMesh {
    std::vector<Vertex> vertices;
    std::vector<int> indices;

    void Clear();

    /// Adds `part` (in fractions of the width and height) of a picture that is stretched over `area`.
    void AddPart(const Rect& area, const Rect& part, Color color);

    /// Adds the slice of the picture that a hand sweeps when it starts out pointing up.
    void AddSweep(const Rect& area, bool clockwise, float turns, Color color);
};

} // namespace Engine
