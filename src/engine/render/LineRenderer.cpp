/*
 * Draws a line through points as a flat ribbon whose width is measured in screen pixels, whatever
 * the distance. Draw picks the range to show and adds one cross-section of four vertices for each
 * point, joined to the one before by three quads. The outer vertices are clear, which softens the
 * edges.
 */
#include "engine/render/LineRenderer.h"

#include "engine/platform/Screen.h"
#include "engine/render/Material.h"
#include "engine/scene/SceneObject.h"

namespace Engine {

namespace {

/// A cross-section is clear, solid, solid, clear.
constexpr int VERTICES_ACROSS = 4;
/// Sharp bends would otherwise grow long spikes.
constexpr float LONGEST_MITRE = 2;

/// Leads from a point to the line's left edge, for a line of half-width 1.
Vec2 MitreAt(std::span<const Vec3> line, std::size_t index)
{
    const Vec2 arriving = index > 0 ? Normalized(Vec2(line[index] - line[index - 1])) : Vec2(0);
    const Vec2 leaving = index + 1 < line.size() ? Normalized(Vec2(line[index + 1] - line[index])) : Vec2(0);
    const Vec2 along = Normalized(arriving + leaving);
    // Dividing by the cosine of half the bend keeps the width even through it: a right angle gives
    // 1 / 0.71, about 1.41. At an end one direction is zero, so the greater product, 1, counts.
    const float cosine = std::max({glm::dot(along, arriving), glm::dot(along, leaving), 1 / LONGEST_MITRE});
    return Vec2(-along.y, along.x) / cosine;
}

} // namespace

void LineRenderer::Describe(Fields<LineRenderer>& fields)
{
    fields.Base<Renderer>();
    fields.Add("points", &LineRenderer::points);
    fields.Add("worldSpace", &LineRenderer::worldSpace);
    fields.Add("width", &LineRenderer::width);
    fields.Add("drawStart", &LineRenderer::drawStart);
    fields.Add("drawEnd", &LineRenderer::drawEnd);
}

void LineRenderer::SetDrawRange(int first, int last)
{
    drawStart = first;
    drawEnd = last;
}

void LineRenderer::Draw(Painter& painter)
{
    const int first = std::max(drawStart, 0);
    const int last = std::min(drawEnd, static_cast<int>(points.size()) - 1);
    // Both ends of the range are included. At least two points remain after this, so
    // AddCrossSection never divides by zero; an empty line has last = -1 and stops here.
    if (first >= last) {
        return;
    }
    if (worldSpace) {
        // Must come before PixelsPerUnitAt, which has to measure under the same transform that the
        // triangles are drawn with.
        painter.SetTransform(Mat4(1));
    }
    const std::span<const Vec3> shown(points.begin() + first, points.begin() + last + 1);
    ribbon.vertices.clear();
    ribbon.indices.clear();
    for (std::size_t index = 0; index < shown.size(); ++index) {
        AddCrossSection(shown, index, 1 / painter.PixelsPerUnitAt(shown[index]));
    }
    const Material* used = SharedMaterial();
    painter.DrawTriangles(used ? used->MainPicture() : nullptr, ribbon.vertices, ribbon.indices);
}

// Counts every point, whatever the draw range, and brings world points back into the object's
// space.
Rect LineRenderer::LocalBounds() const
{
    Mesh outline;
    for (const Vec3& point : points) {
        outline.vertices.push_back({worldSpace ? Owner().PointToLocal(point) : point});
    }
    return outline.Bounds();
}

void LineRenderer::AddCrossSection(std::span<const Vec3> shown, std::size_t index, float unitsPerPixel)
{
    const float halfWidth = width * Screen::Instance().DesignScale() / 2;
    // Opacity falls from 1 to 0 over one pixel centred on the true edge: a half-width of 2 gives
    // 1.5 and 2.5. Below a half-width of 0.5 the two inner vertices meet in the middle.
    const float inner = std::max(halfWidth - 0.5f, 0.0f);
    const float outer = inner + 1;
    const Vec3 side(MitreAt(shown, index) * unitsPerPixel, 0);
    const float along = static_cast<float>(index) / static_cast<float>(shown.size() - 1);

    const int start = static_cast<int>(ribbon.vertices.size());
    for (const float offset : {-outer, -inner, inner, outer}) {
        const float alpha = std::abs(offset) < outer ? 1 : 0;
        ribbon.vertices.push_back({shown[index] + side * offset, {along, 0.5f + offset / outer / 2}, {1, 1, 1, alpha}});
    }
    // The first cross-section has none behind it to join. For the second, start is 4, and its
    // first quad is 0 4 5 and 0 5 1.
    for (int corner = start; index > 0 && corner < start + VERTICES_ACROSS - 1; ++corner) {
        const int behind = corner - VERTICES_ACROSS;
        ribbon.indices.insert(ribbon.indices.end(), {behind, corner, corner + 1, behind, corner + 1, behind + 1});
    }
}

} // namespace Engine
