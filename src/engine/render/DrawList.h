#pragma once

#include "engine/core/Math.h"

#include <memory>
#include <span>
#include <vector>

namespace Engine {

class Picture;

enum class BlendMode { Normal, Additive };

/// One picture of the world as flat triangles, back to front. It refers to art, not to pixels, so it can be recorded
/// without a graphics device and played later.
class DrawList {
public:
    struct Point {
        /// In the target's pixels, y down.
        Vec2 position;
        /// Across the picture, v up.
        Vec2 uv;
        /// Red, green and blue are already multiplied by alpha.
        Vec4 color;
    };

    /// Consecutive triangles that show the same picture in the same way.
    struct Run {
        /// Null for plain white.
        std::shared_ptr<const Picture> picture;
        BlendMode blend = BlendMode::Normal;
        bool grey = false;
        /// The most target pixels that one pixel of the picture covers.
        float detail = 0.0f;
        std::size_t firstPoint = 0;
        std::size_t pointCount = 0;
        std::size_t firstIndex = 0;
        std::size_t indexCount = 0;
    };

    void Clear();
    /// Sets what the triangles that follow show.
    void Select(const Picture* picture, BlendMode blend, bool grey, float detail);
    void AddTriangles(std::span<const Point> corners, std::span<const int> cornerIndices);
    void AddConvexPolygon(std::span<const Point> corners);

    const std::vector<Run>& Runs() const { return runs; }
    std::span<const Point> PointsOf(const Run& run) const { return {points.data() + run.firstPoint, run.pointCount}; }
    /// They count from the run's first point.
    std::span<const int> IndicesOf(const Run& run) const { return {indices.data() + run.firstIndex, run.indexCount}; }

private:
    void ExtendRun(std::span<const Point> corners);

    std::vector<Run> runs;
    std::vector<Point> points;
    std::vector<int> indices;
};

} // namespace Engine
