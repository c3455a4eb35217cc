/*
 * Gathers triangles into shared point and index arrays, cut into runs that can each be drawn with
 * one picture and blend. Select must come before the first triangles, because they are added to
 * the last run. Indices count from the run's first point, and ExtendRun brings the run's counts up
 * to date after each addition.
 */
#include "engine/render/DrawList.h"

#include "engine/render/art/Picture.h"

#include <algorithm>

namespace Engine {

namespace {

/// Whether one raster serves both well.
bool AreAlike(float detail, float otherDetail)
{
    constexpr float TOLERANCE = 1.5f;
    // Details 1 and 1.5 are alike, 1 and 1.6 are not.
    return std::max(detail, otherDetail) <= TOLERANCE * std::min(detail, otherDetail);
}

} // namespace

void DrawList::Clear()
{
    runs.clear();
    points.clear();
    indices.clear();
}

void DrawList::Select(const Picture* picture, BlendMode blend, bool grey, float detail)
{
    if (!runs.empty()) {
        Run& last = runs.back();
        if (last.picture.get() == picture && last.blend == blend && last.grey == grey &&
            AreAlike(last.detail, detail)) {
            // The run keeps the greatest detail asked of it, and the next call is compared with
            // that.
            last.detail = std::max(last.detail, detail);
            return;
        }
    }
    runs.push_back({.picture = picture ? picture->shared_from_this() : nullptr,
                    .blend = blend,
                    .grey = grey,
                    .detail = detail,
                    .firstPoint = points.size(),
                    .firstIndex = indices.size()});
}

void DrawList::AddTriangles(std::span<const Point> corners, std::span<const int> cornerIndices)
{
    // Read before ExtendRun raises the count, so that it is the place of the first new corner.
    const int first = static_cast<int>(runs.back().pointCount);
    for (const int index : cornerIndices) {
        indices.push_back(first + index);
    }
    ExtendRun(corners);
}

void DrawList::AddConvexPolygon(std::span<const Point> corners)
{
    const int first = static_cast<int>(runs.back().pointCount);
    // A fan around the first corner: four corners give 0 1 2 and 0 2 3. Fewer than three give no
    // triangle.
    for (int corner = 2; corner < std::ssize(corners); ++corner) {
        indices.insert(indices.end(), {first, first + corner - 1, first + corner});
    }
    ExtendRun(corners);
}

void DrawList::ExtendRun(std::span<const Point> corners)
{
    points.insert(points.end(), corners.begin(), corners.end());
    Run& run = runs.back();
    run.pointCount = points.size() - run.firstPoint;
    run.indexCount = indices.size() - run.firstIndex;
}

} // namespace Engine
