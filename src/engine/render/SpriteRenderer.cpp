/*
 * Draws a sprite in object space and reports bounds to match: both start from the same unmirrored
 * area and apply the flips to it.
 */
#include "engine/render/SpriteRenderer.h"

#include "engine/render/Painter.h"
#include "engine/render/Sprite.h"
#include "engine/scene/SceneObject.h"

#include <glm/ext/matrix_transform.hpp>

namespace Engine {

void SpriteRenderer::Describe(Fields<SpriteRenderer>& fields)
{
    fields.Base<Renderer>();
    fields.Add("sprite", &SpriteRenderer::sprite);
    fields.Add("size", &SpriteRenderer::size);
    fields.Add("flipX", &SpriteRenderer::flipX);
    fields.Add("flipY", &SpriteRenderer::flipY);
}

void SpriteRenderer::ListArt(std::vector<const Picture*>& art) const
{
    if (sprite) {
        art.push_back(&sprite->Art());
    }
}

void SpriteRenderer::Draw(Painter& painter)
{
    if (!sprite) {
        return;
    }
    if (flipX || flipY) {
        painter.SetTransform(glm::scale(Owner().LocalToWorld(), Vec3(Mirror(), 1)));
    }
    painter.DrawSliced(*sprite, UnflippedArea(), Color::White(), 1 / sprite->PixelsPerUnit());
}

Rect SpriteRenderer::LocalBounds() const
{
    const Rect area = sprite ? UnflippedArea() : Rect{};
    // Mirroring swaps the corners, so the lesser is picked anew: -1 to 3 flipped becomes 1 and -3,
    // and the area runs from -3 to 1.
    return {glm::min(area.min * Mirror(), area.Max() * Mirror()), area.size};
}

// Reads the sprite without a test, so callers check for null first.
Rect SpriteRenderer::UnflippedArea() const
{
    return size ? Rect{-*size * sprite->Pivot(), *size} : sprite->Bounds();
}

} // namespace Engine
