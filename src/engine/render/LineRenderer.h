#pragma once

#include "engine/render/MeshRenderer.h"

#include <climits>
#include <span>
#include <vector>

namespace Engine {

/// One continuous line with welded joins and smooth edges. Its material's picture is stretched along it.
class LineRenderer : public Renderer {
public:
    static void Describe(Fields<LineRenderer>& fields);

    /// Draws only from the point at index `first` to the one at index `last`.
    void SetDrawRange(int first, int last);

    std::vector<Vec3> points;
    /// Whether the points are in the world, not in the object's space.
    bool worldSpace = false;
    /// In design pixels, however far away the line is.
    float width = 10;

protected:
    void Draw(Painter& painter) override;
    Rect LocalBounds() const override;

private:
    void AddCrossSection(std::span<const Vec3> shown, std::size_t index, float unitsPerPixel);

    int drawStart = 0;
    int drawEnd = INT_MAX;
    Mesh ribbon;
};

} // namespace Engine
