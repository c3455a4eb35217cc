/*
 * Paints the layout of a picture's placeholders into a bitmap. Each linked placeholder gives a
 * line to its successor and a dot for each of its little stars, and both go through DrawStroke, a
 * dot being a stroke of no length.
 */
#include "features/constellations/screens/editing/ConstellationGuides.h"

#include "engine/render/art/Bitmap.h"
#include "features/constellations/screens/picture/SubConstellationEditorStar.h"

namespace Tessarine {
namespace {

using Engine::Vec2;

constexpr float LINE_RADIUS = 1.5f;
constexpr float LITTLE_STAR_RADIUS = 5;
constexpr Engine::Color LINE_COLOR{1, 1, 1, 1};
constexpr Engine::Color LITTLE_STAR_COLOR{1, 0.8f, 0.2f, 1};

/// Paints every pixel that lies within the radius of the way between two points.
void DrawStroke(Engine::Bitmap& sheet, Vec2 from, Vec2 to, float radius, Engine::Color color)
{
    const Vec2 size(sheet.Width(), sheet.Height());
    // Moves the origin to the middle of the sheet and turns y round, as rows count downwards: on a
    // 200 by 100 sheet, the point (10, 20) lands on (110, 30).
    const Vec2 start = size / 2.0f + Vec2(from.x, -from.y);
    const Vec2 end = size / 2.0f + Vec2(to.x, -to.y);
    // Only the box around the stroke is scanned, clamped so that a stroke beyond the edge writes
    // nothing outside the sheet.
    const glm::ivec2 first(glm::clamp(glm::min(start, end) - radius, Vec2(0), size));
    // The extra 1 makes this an exclusive end: with a greatest x of 110 and a radius of 1.5, 112.5
    // is cut to 112 and the last column tried is 111.
    const glm::ivec2 last(glm::clamp(glm::max(start, end) + radius + 1.0f, Vec2(0), size));
    const Vec2 way = end - start;
    // The floor of 1 avoids a division by zero when both ends coincide; every pixel is then
    // measured from that one point, which gives a disc.
    const float lengthSquared = std::max(glm::dot(way, way), 1.0f);
    for (int y = first.y; y < last.y; ++y) {
        for (int x = first.x; x < last.x; ++x) {
            const Vec2 pixel(x, y);
            const Vec2 nearest = start + way * Engine::Clamp01(glm::dot(pixel - start, way) / lengthSquared);
            if (glm::distance(pixel, nearest) <= radius) {
                sheet.Set(x, y, color);
            }
        }
    }
}

} // namespace

void DrawConstellationGuides(const Engine::SceneObject& picture, Engine::Bitmap& sheet)
{
    for (const auto& placeholder : picture.FindAllInChildren<SubConstellationEditorStar>()) {
        if (!placeholder->next) {
            continue;
        }
        DrawStroke(sheet, placeholder->Owner().Position(), placeholder->next->Owner().Position(), LINE_RADIUS,
                   LINE_COLOR);
        const Engine::SceneObject& ring = *placeholder->Owner().Parent();
        placeholder->ResyncLittleStars();
        for (const Engine::Vec3& position : placeholder->LittleStarPositions()) {
            // Little star positions are relative to the ring, so they are scaled and shifted into
            // the world before drawing.
            const Vec2 centre = position * ring.WorldScale() + ring.Position();
            DrawStroke(sheet, centre, centre, LITTLE_STAR_RADIUS * ring.WorldScale().x, LITTLE_STAR_COLOR);
        }
    }
}

} // namespace Tessarine
