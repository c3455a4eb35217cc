/*
 * Turns shapes in local space into clipped polygons in pixels on a draw list. Begin sets the
 * target and the view, and Reset or SetTransform then sets the local space for the calls that
 * follow. A shape goes through Project, which fills `projected` and refuses what cannot show, and
 * then through Submit, which cuts it along the clip edges and adds it to the list. The working
 * buffers hold one shape at a time, so HidesAll, DetailNeeded and Submit make sense only right
 * after a successful Project.
 */
#include "engine/render/Painter.h"

#include "engine/render/Sprite.h"
#include "engine/render/art/Picture.h"
#include "engine/text/TextLayout.h"

#include <array>
#include <cmath>
#include <limits>

namespace Engine {

namespace {

using Point = DrawList::Point;

// DrawTriangles compares indices with these to recognise a single quad. `Mesh::AddQuad` gives an
// empty mesh the same six, so the two orders have to stay alike.
constexpr std::array QUAD_INDICES{0, 1, 2, 0, 2, 3};
/// Points closer than this to the camera's own plane cannot be projected.
constexpr float SMALLEST_W = 1e-4f;
// Each step turns by 90 / 8 = 11.25 degrees.
constexpr int STEPS_PER_CORNER = 8;
/// Art that is stretched far along one axis is not worth rasterising for that axis.
constexpr float MOST_STRETCH_SERVED = 1.5f;

/// In pixels.
bool AreClose(Vec2 first, Vec2 second)
{
    constexpr float SLACK = 0.01f;
    return glm::distance(first, second) < SLACK;
}

// The area of the parallelogram between the two, with a sign that tells which way the second turns
// from the first.
float Cross(Vec2 first, Vec2 second)
{
    return first.x * second.y - first.y * second.x;
}

// Clamps before it multiplies: (1, 0.5, 0) at alpha 0.5 becomes (0.5, 0.25, 0, 0.5).
Vec4 Premultiplied(Color color)
{
    const float alpha = Clamp01(color.a);
    return {Clamp01(color.r) * alpha, Clamp01(color.g) * alpha, Clamp01(color.b) * alpha, alpha};
}

// Moves x and y from -1..1 to the target's pixels and turns y over, as pixel rows count downwards.
// At 800 by 600, (-1, 1) lands on (0, 0) and (1, -1) on (800, 600). The offset is in the last
// column, so it is multiplied by w and comes out right after the later division by w.
Mat4 ClipToPixels(Vec2 targetSize)
{
    Mat4 matrix(1.0f);
    matrix[0][0] = targetSize.x / 2;
    matrix[1][1] = -targetSize.y / 2;
    matrix[3] = Vec4(targetSize / 2.0f, 0, 1);
    return matrix;
}

std::array<Vertex, 4> CornersOf(const Rect& area, Color color)
{
    const auto corner = [&](Vec2 uv) { return Vertex{Vec3(area.At(uv), 0), uv, color}; };
    return {corner({0, 0}), corner({1, 0}), corner({1, 1}), corner({0, 1})};
}

/// Goes anticlockwise round a rectangle with rounded corners.
void TraceOutline(const Rect& area, float cornerRadius, std::vector<Vec2>& outline)
{
    // A radius above half a side would make the corner centres cross. On a 40 by 100 rectangle, 30
    // becomes 20.
    const float radius = std::max(0.0f, std::min({cornerRadius, area.size.x / 2, area.size.y / 2}));
    const Rect centres = Rect::FromCorners(area.min + radius, area.Max() - radius);
    // Without a radius all steps of a corner would fall on one point, so the loop below adds just
    // that one.
    const int steps = radius > 0 ? STEPS_PER_CORNER : 0;
    outline.clear();
    float startAngle = 0;
    // The order belongs to the angles: the upper right corner turns from 0 to 90 degrees, the
    // upper left from 90 to 180, and so on.
    for (const Vec2 corner : {Vec2(1, 1), Vec2(0, 1), Vec2(0, 0), Vec2(1, 0)}) {
        for (int step = 0; step <= steps; ++step) {
            const float angle = startAngle + PI / 2 * static_cast<float>(step) / STEPS_PER_CORNER;
            outline.push_back(centres.At(corner) + radius * Vec2(std::cos(angle), std::sin(angle)));
        }
        startAngle += PI / 2;
    }
}

/// The scale at which two borders fit into a length, if they do not at the scale that is wanted.
float FittingScale(float borders, float length, float wanted)
{
    // Borders of 20 wanted at scale 1 in a length of 10 get 0.5. Borders of 0 fail the test, so
    // nothing is divided by zero.
    return borders * wanted > std::abs(length) ? std::abs(length) / borders : wanted;
}

// Indexes a grid of 4 by 4 vertices, stored row by row. A cell goes by its lower left vertex, so 3
// and 7 are left out: they end their rows. The middle cell, 5, gives the triangles 5, 6, 10 and 5,
// 10, 9.
constexpr std::array<int, 54> NineSliceIndices()
{
    std::array<int, 54> indices{};
    auto next = indices.begin();
    for (const int cell : {0, 1, 2, 4, 5, 6, 8, 9, 10}) {
        for (const int offset : {0, 1, 5, 0, 5, 4}) {
            *next++ = cell + offset;
        }
    }
    return indices;
}

} // namespace

// Keeps a pointer to the list, which must outlive the drawing. Reset comes last because it
// multiplies by `worldToPixels`.
void Painter::Begin(DrawList& target, const Mat4& worldToClip, Vec2 size)
{
    list = &target;
    targetSize = size;
    worldToPixels = ClipToPixels(size) * worldToClip;
    Reset(Mat4(1), {});
}

void Painter::Reset(const Mat4& localToWorld, const Paint& newPaint)
{
    SetTransform(localToWorld);
    paint = newPaint;
    clipEdges.clear();
    clipStarts.clear();
}

// Clips that are already pushed are stored in pixels, so they stay where they are.
void Painter::SetTransform(const Mat4& localToWorld)
{
    localToPixels = worldToPixels * localToWorld;
}

// Adds the sides of the outline to `clipEdges` as half planes, and notes in `clipStarts` where
// they begin. The edges of outer clips remain in the list, so a point must be inside all of them.
void Painter::PushClip(const Rect& area, float cornerRadius)
{
    constexpr float SHORTEST_EDGE = 0.01f;
    clipStarts.push_back(clipEdges.size());

    const Vec2 origin = ToPixels(Vec3(area.min, 0));
    const Vec2 across = ToPixels(Vec3(area.At({1, 0}), 0)) - origin;
    const Vec2 up = ToPixels(Vec3(area.At({0, 1}), 0)) - origin;
    const float signedArea = Cross(across, up);
    // An area that is empty or covers less than one pixel becomes an edge that hides everything,
    // since 0 >= 1 is false for any point. Its entry in `clipStarts` still lets PopClip undo it.
    // The negated comparison also catches NaN.
    if (area.size.x <= 0 || area.size.y <= 0 || !(std::abs(signedArea) >= 1)) {
        clipEdges.push_back({Vec2(0), 1});
        return;
    }

    TraceOutline(area, cornerRadius, outline);
    Vec2 from = ToPixels(Vec3(outline.back(), 0));
    for (const Vec2 corner : outline) {
        const Vec2 to = ToPixels(Vec3(corner, 0));
        // Points that coincide have no direction, and normalising a zero vector gives NaN.
        if (glm::distance(from, to) > SHORTEST_EDGE) {
            // This is the side turned by a quarter. A mirroring transform reverses the way round,
            // so the sign of the area is what makes it point inwards. Without mirroring the sign
            // is negative, and the lower side, running right, gets (0, -1), which is up in pixels.
            const Vec2 inward = glm::normalize(Vec2(from.y - to.y, to.x - from.x)) * glm::sign(signedArea);
            clipEdges.push_back({inward, glm::dot(inward, to)});
        }
        from = to;
    }
}

// Needs a clip that is still open, since it reads the last entry of `clipStarts`.
void Painter::PopClip()
{
    clipEdges.resize(clipStarts.back());
    clipStarts.pop_back();
}

void Painter::FillRect(const Rect& area, Color color)
{
    DrawQuad(nullptr, CornersOf(area, color));
}

void Painter::DrawPicture(const Picture& picture, const Rect& area, Color color)
{
    DrawQuad(&picture, CornersOf(area, color));
}

void Painter::DrawSprite(const Sprite& sprite, const Rect& area, Color color)
{
    DrawPicture(sprite.Art(), area, color);
}

void Painter::DrawSliced(const Sprite& sprite, const Rect& area, Color color, float borderScale)
{
    if (!sprite.HasBorder()) {
        DrawSprite(sprite, area, color);
        return;
    }
    // One scale for both axes keeps round corners round.
    const SpriteBorder& border = sprite.Border();
    const float scale = std::min(FittingScale(border.left + border.right, area.size.x, borderScale),
                                 FittingScale(border.bottom + border.top, area.size.y, borderScale));
    const Vec2 lower(border.left, border.bottom);
    const Vec2 upper(border.right, border.top);
    const std::array positions{area.min, area.min + lower * scale, area.Max() - upper * scale, area.Max()};
    // These do not depend on `scale`: a left border of 10 in a sprite 40 wide ends at 0.25,
    // however large it is drawn.
    const std::array uvs{Vec2(0), lower / sprite.Size(), 1.0f - upper / sprite.Size(), Vec2(1)};

    std::array<Vertex, 16> grid;
    for (std::size_t row = 0; row < 4; ++row) {
        for (std::size_t column = 0; column < 4; ++column) {
            grid[row * 4 + column] = {{positions[column].x, positions[row].y, 0}, {uvs[column].x, uvs[row].y}, color};
        }
    }
    static constexpr std::array INDICES = NineSliceIndices();
    if (Project(grid)) {
        // The detail follows the scale of the border. DetailNeeded would judge by a single
        // triangle, and the cells are stretched differently.
        Submit(&sprite.Art(), INDICES, scale * PixelsPerUnitAt(Vec3(area.Center(), 0)));
    }
}

void Painter::DrawTriangles(const Picture* picture, std::span<const Vertex> vertices, std::span<const int> indices)
{
    // Checked before anything changes, because later steps look up `projected` by these indices
    // without a check.
    const auto isVertex = [&](int index) { return index >= 0 && index < std::ssize(vertices); };
    if (indices.size() % 3 != 0 || !std::ranges::all_of(indices, isVertex)) {
        throw std::invalid_argument("triangles need three indices each, all of them of vertices that exist");
    }
    if (Project(vertices)) {
        // The list must be cleared before Submit adds the quad itself. Shapes with a picture are
        // left out, as their art may have clear parts.
        if (!picture && std::ranges::equal(indices, QUAD_INDICES) && HidesAll()) {
            list->Clear();
        }
        Submit(picture, indices, picture ? DetailNeeded(*picture, indices) : 0);
    }
}

void Painter::DrawQuad(const Picture* picture, std::span<const Vertex, 4> corners)
{
    DrawTriangles(picture, corners, QUAD_INDICES);
}

void Painter::DrawText(const TextLayout& text, Vec2 topLeft, Color tint)
{
    const Rect ink = text.InkArea();
    // Text without ink, such as spaces alone, has nothing to stretch. Otherwise only the inked
    // part of the box is drawn, at its offset from the corner.
    if (ink.size.x > 0 && ink.size.y > 0) {
        DrawPicture(text, {topLeft + ink.min, ink.size}, tint);
    }
}

// Measures a step of one unit along x and one along y, and takes the longer.
float Painter::PixelsPerUnitAt(Vec3 point) const
{
    const Vec2 origin = ToPixels(point);
    return std::max(glm::distance(origin, ToPixels(point + Vec3(1, 0, 0))),
                    glm::distance(origin, ToPixels(point + Vec3(0, 1, 0))));
}

Vec2 Painter::ToPixels(Vec3 point) const
{
    const Vec4 scaled = localToPixels * Vec4(point, 1);
    // Unlike Project, this cannot refuse a point. Raising w to the minimum avoids a division by
    // zero for points at or behind the camera.
    return Vec2(scaled) / std::max(scaled.w, SMALLEST_W);
}

/// False when nothing of the shape would show: it is clear, off the target, or reaches behind the camera.
bool Painter::Project(std::span<const Vertex> vertices)
{
    projected.clear();
    Vec2 lowest(std::numeric_limits<float>::max());
    Vec2 highest(std::numeric_limits<float>::lowest());
    float mostOpaque = 0;
    for (const Vertex& vertex : vertices) {
        const Vec4 scaled = localToPixels * Vec4(vertex.position, 1);
        const Vec2 position = Vec2(scaled) / scaled.w;
        // One such corner drops the whole shape, as nothing here cuts shapes at the camera's
        // plane. `projected` is then filled only in part.
        if (scaled.w < SMALLEST_W || !std::isfinite(position.x + position.y)) {
            return false;
        }
        projected.push_back({position, vertex.uv, Premultiplied(vertex.color * paint.tint)});
        lowest = glm::min(lowest, position);
        highest = glm::max(highest, position);
        mostOpaque = std::max(mostOpaque, projected.back().color.a);
    }
    // With no vertices `lowest` stays above `highest`, so an empty shape is refused here too.
    const bool hasArea = lowest.x < highest.x && lowest.y < highest.y;
    const bool onTarget = highest.x > 0 && highest.y > 0 && lowest.x < targetSize.x && lowest.y < targetSize.y;
    return mostOpaque > 0 && hasArea && onTarget;
}

/// Whether the projected plain quad leaves nothing to see of what has been drawn, such as the ground of a whole screen.
bool Painter::HidesAll()
{
    const auto isOpaque = [](const Point& corner) { return corner.color.a >= 1; };
    // SelectCuttingEdges also refills `cuttingEdges`. An edge left in it cuts the quad, so older
    // drawing could still show beside it.
    if (paint.blend != BlendMode::Normal || !std::ranges::all_of(projected, isOpaque) || !SelectCuttingEdges() ||
        !cuttingEdges.empty()) {
        return false;
    }
    const Vec2 first = projected[0].position;
    const Vec2 opposite = projected[2].position;
    const bool isUpright = AreClose(projected[1].position, {opposite.x, first.y}) &&
                           AreClose(projected[3].position, {first.x, opposite.y});
    const Vec2 lowest = glm::min(first, opposite);
    const Vec2 highest = glm::max(first, opposite);
    // What lies beyond the target is ignored: at 800 by 600, a quad from (-5, 0) to (805, 600) is
    // limited to the target's own corners and passes.
    return isUpright && AreClose(glm::max(lowest, 0.0f), Vec2(0)) &&
           AreClose(glm::min(highest, targetSize), targetSize);
}

/// Keeps the clip edges that cross the projected shape. False when one of them hides all of it.
bool Painter::SelectCuttingEdges()
{
    cuttingEdges.clear();
    for (const ClipEdge& edge : clipEdges) {
        const auto inside = std::ranges::count_if(
            projected, [&](const Point& point) { return glm::dot(edge.normal, point.position) >= edge.offset; });
        if (inside == 0) {
            return false;
        }
        // When all points are inside a straight edge, so is everything between them, and the edge
        // can be skipped. A shape beyond a clip's corner may be hidden by no single edge; it is
        // kept here and cut away later.
        if (inside < std::ssize(projected)) {
            cuttingEdges.push_back(edge);
        }
    }
    return true;
}

/// Judges by the first triangle that spans some of the picture.
float Painter::DetailNeeded(const Picture& picture, std::span<const int> indices) const
{
    for (std::size_t first = 0; first < indices.size(); first += 3) {
        const Point& origin = projected[indices[first]];
        const Point& second = projected[indices[first + 1]];
        const Point& third = projected[indices[first + 2]];
        // Two sides of the triangle, measured in the picture. If they span no area there, the
        // matrix has no inverse.
        const glm::mat2 inPicture((second.uv - origin.uv) * picture.Size(), (third.uv - origin.uv) * picture.Size());
        if (glm::determinant(inPicture) != 0) {
            const glm::mat2 onTarget(second.position - origin.position, third.position - origin.position);
            // Leads from the picture back to the triangle and on to the target, so each column is
            // one step along a picture axis, in pixels.
            const glm::mat2 pictureToTarget = onTarget * glm::inverse(inPicture);
            const float across = glm::length(pictureToTarget[0]);
            const float up = glm::length(pictureToTarget[1]);
            // Art scaled by 4 across and 1 up gets 1 * 1.5 = 1.5; at 1.2 and 1 it gets 1.2.
            return std::min(std::max(across, up), std::min(across, up) * MOST_STRETCH_SERVED);
        }
    }
    return 1;
}

void Painter::Submit(const Picture* picture, std::span<const int> indices, float detail)
{
    if (!SelectCuttingEdges()) {
        return;
    }
    list->Select(picture, paint.blend, paint.grey, detail);
    if (cuttingEdges.empty()) {
        list->AddTriangles(projected, indices);
        return;
    }
    // Cut one at a time, because a triangle stays convex under straight cuts while a whole shape
    // need not be convex.
    for (std::size_t first = 0; first < indices.size(); first += 3) {
        polygon = {projected[indices[first]], projected[indices[first + 1]], projected[indices[first + 2]]};
        for (const ClipEdge& edge : cuttingEdges) {
            CutPolygon(edge);
        }
        list->AddConvexPolygon(polygon);
    }
}

/// One step of Sutherland and Hodgman's clipping.
void Painter::CutPolygon(const ClipEdge& edge)
{
    remainder.clear();
    for (std::size_t index = 0; index < polygon.size(); ++index) {
        const Point& from = polygon[index];
        const Point& to = polygon[(index + 1) % polygon.size()];
        const float fromDepth = glm::dot(edge.normal, from.position) - edge.offset;
        const float toDepth = glm::dot(edge.normal, to.position) - edge.offset;
        if (fromDepth >= 0) {
            remainder.push_back(from);
        }
        if ((fromDepth >= 0) != (toDepth >= 0)) {
            // One depth is negative and the other is not, so the divisor cannot be zero. From
            // depth 3 to depth -1 the crossing lies 3 / 4 = 0.75 of the way along.
            const float part = fromDepth / (fromDepth - toDepth);
            remainder.push_back(
                {Lerp(from.position, to.position, part), Lerp(from.uv, to.uv, part), Lerp(from.color, to.color, part)});
        }
    }
    // The next edge cuts what this one left. Swapping keeps the memory of both buffers.
    std::swap(polygon, remainder);
}

} // namespace Engine
