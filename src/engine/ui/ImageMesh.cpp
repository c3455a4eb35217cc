#include "engine/ui/ImageMesh.h"

#include <cmath>

namespace Engine {

namespace {

constexpr float EIGHTH_TURN = 0.125f;
constexpr Vec2 MIDDLE{0.5f, 0.5f};

Vertex VertexAt(const Rect& area, Vec2 fraction, Color color)
{
    return {Vec3(area.At(fraction), 0), fraction, color};
}

/// Where a hand meets the edge of the unit square, after turning clockwise from straight up.
Vec2 EdgePoint(float turns)
{
    const Vec2 direction{std::sin(turns * 2 * PI), std::cos(turns * 2 * PI)};
    const float reach = std::max(std::abs(direction.x), std::abs(direction.y));
    return MIDDLE + direction * (0.5f / reach);
}

} // namespace

void ImageMesh::Clear()
{
    vertices.clear();
    indices.clear();
}

void ImageMesh::AddPart(const Rect& area, const Rect& part, Color color)
{
    const int first = static_cast<int>(vertices.size());
    for (const Vec2 corner : {Vec2{0, 0}, Vec2{1, 0}, Vec2{1, 1}, Vec2{0, 1}}) {
        vertices.push_back(VertexAt(area, part.At(corner), color));
    }
    indices.insert(indices.end(), {first, first + 1, first + 2, first, first + 2, first + 3});
}

void ImageMesh::AddSweep(const Rect& area, bool clockwise, float turns, Color color)
{
    const float direction = clockwise ? 1.0f : -1.0f;
    const int middle = static_cast<int>(vertices.size());
    vertices.push_back(VertexAt(area, MIDDLE, color));
    vertices.push_back(VertexAt(area, EdgePoint(0), color));

    // A corner lies on every other eighth, so no triangle cuts one off.
    for (float swept = 0; swept < turns;) {
        swept = std::min(swept + EIGHTH_TURN, turns);
        const int next = static_cast<int>(vertices.size());
        vertices.push_back(VertexAt(area, EdgePoint(direction * swept), color));
        indices.insert(indices.end(), {middle, next - 1, next});
    }
}

} // namespace Engine
