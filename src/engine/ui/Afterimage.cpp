/*
 * Records what an object's tree draws as triangles in the object's own units, and replays them
 * later. Take paints into a temporary DrawList and copies each run into a Part; Draw only reads
 * those parts, so it no longer needs the object.
 */
#include "engine/ui/Afterimage.h"

#include "engine/render/Graphics.h"
#include "engine/render/art/Picture.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasWalk.h"

namespace Engine {

namespace {

/// How far the picture reaches from the object's origin to each side, in the object's own units.
constexpr float REACH = 4096;

Vertex ToLocal(const DrawList::Point& point)
{
    // Dividing by alpha undoes colors already multiplied by it; the floor avoids dividing by zero.
    const Vec4 color = point.color;
    const float alpha = std::max(color.a, 1e-4f);
    return {.position = {point.position.x - REACH, REACH - point.position.y, 0},
            .uv = point.uv,
            .color = {color.r / alpha, color.g / alpha, color.b / alpha, color.a}};
}

} // namespace

void Afterimage::Take(const SceneObject& object)
{
    DrawList drawing;
    // Scales REACH local units to 1. With a picture 2 * REACH wide, one picture unit equals one
    // local unit, so ToLocal only shifts and flips y: the corner (0, 0) becomes (-4096, 4096).
    const Mat4 toPicture = glm::scale(Mat4(1), Vec3(1 / REACH)) * glm::inverse(object.LocalToWorld());
    Painter painter;
    painter.Begin(drawing, toPicture, Vec2(2 * REACH));
    // The object must have a canvas at or above it.
    const Handle<Canvas> canvas = Canvas::Of(object);
    if (&canvas->Owner() != &object || !canvas->StandsAlone()) {
        CanvasWalk::PaintPart(object, painter);
    }
    Graphics::Instance().PaintWithin(object, canvas->ViewCamera().Get(), painter);

    parts.clear();
    for (const DrawList::Run& run : drawing.Runs()) {
        const std::span<const int> indices = drawing.IndicesOf(run);
        Part& part = parts.emplace_back(Part{run.picture, run.blend, run.grey, {}, {indices.begin(), indices.end()}});
        std::ranges::transform(drawing.PointsOf(run), std::back_inserter(part.vertices), ToLocal);
    }
}

void Afterimage::Draw(Painter& painter) const
{
    // Read before the loop, because SetPaint replaces the current paint.
    const Paint whole = painter.CurrentPaint();
    for (const Part& part : parts) {
        painter.SetPaint({.tint = whole.tint, .blend = part.blend, .grey = part.grey || whole.grey});
        painter.DrawTriangles(part.picture.get(), part.vertices, part.indices);
    }
}

} // namespace Engine
