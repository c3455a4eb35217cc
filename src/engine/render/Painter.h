#pragma once

#include "engine/core/Math.h"
#include "engine/render/DrawList.h"

#include <span>
#include <vector>

namespace Engine {

class Picture;
class Sprite;
class TextLayout;

/// A corner of a triangle. `uv` runs from (0, 0) at the lower left of the picture to (1, 1) at its upper right.
struct Vertex {
    Vec3 position{0.0f};
    Vec2 uv{0.0f};
    Color color{1.0f, 1.0f, 1.0f, 1.0f};
};

/// How the things that follow are coloured.
struct Paint {
    /// Multiplies every colour.
    Color tint{1.0f, 1.0f, 1.0f, 1.0f};
    BlendMode blend = BlendMode::Normal;
    /// Shows pictures in black and white.
    bool grey = false;
};

/// What a renderer draws with: takes shapes in local space (y up), projects and clips them, and adds them to the
/// frame's draw list. Later shapes cover earlier ones; there is no depth buffer and no back-face culling.
class Painter {
public:
    /// Starts on another view. One painter serves all of them, so that its working space is allocated only once.
    void Begin(DrawList& target, const Mat4& worldToClip, Vec2 size);

    /// Starts on another object, with no clips.
    void Reset(const Mat4& localToWorld, const Paint& newPaint);
    /// The local space of the calls that follow.
    void SetTransform(const Mat4& localToWorld);
    void SetPaint(const Paint& newPaint) { paint = newPaint; }
    const Paint& CurrentPaint() const { return paint; }

    /// Until the matching pop, draws only inside `area` of the current local space. Clips nest.
    /// A corner radius of half the side makes a circle.
    void PushClip(const Rect& area, float cornerRadius = 0.0f);
    void PopClip();

    void FillRect(const Rect& area, Color color);
    /// Stretches the whole picture (a sprite's, or a texture) over `area`.
    void DrawPicture(const Picture& picture, const Rect& area, Color color);
    void DrawSprite(const Sprite& sprite, const Rect& area, Color color);
    /// Stretches only the middle of the sprite. Its border is drawn at `borderScale` local units per sprite pixel,
    /// or smaller where the area has no room for it.
    void DrawSliced(const Sprite& sprite, const Rect& area, Color color, float borderScale = 1.0f);
    /// Three indices a triangle; a null picture is plain white.
    void DrawTriangles(const Picture* picture, std::span<const Vertex> vertices, std::span<const int> indices);
    /// Four corners, going round.
    void DrawQuad(const Picture* picture, std::span<const Vertex, 4> corners);
    /// Puts the upper left corner of the text's box at `topLeft`. One text pixel is one local unit.
    void DrawText(const TextLayout& text, Vec2 topLeft, Color tint);

    /// How many pixels of the target one local unit covers around a local point.
    float PixelsPerUnitAt(Vec3 point) const;

private:
    /// One side of a clip: a point is inside when `dot(normal, point) >= offset`.
    struct ClipEdge {
        Vec2 normal;
        float offset;
    };

    Vec2 ToPixels(Vec3 point) const;
    bool Project(std::span<const Vertex> vertices);
    bool HidesAll();
    bool SelectCuttingEdges();
    float DetailNeeded(const Picture& picture, std::span<const int> indices) const;
    void Submit(const Picture* picture, std::span<const int> indices, float detail);
    void CutPolygon(const ClipEdge& edge);

    DrawList* list = nullptr;
    Vec2 targetSize{};
    Mat4 worldToPixels{1};
    Mat4 localToPixels{1};
    Paint paint;
    std::vector<ClipEdge> clipEdges;
    std::vector<std::size_t> clipStarts;

    // Working space of the shape being drawn.
    std::vector<Vec2> outline;
    std::vector<DrawList::Point> projected;
    std::vector<ClipEdge> cuttingEdges;
    std::vector<DrawList::Point> polygon;
    std::vector<DrawList::Point> remainder;
};

} // namespace Engine
