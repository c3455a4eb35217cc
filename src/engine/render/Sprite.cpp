/*
 * Works out what a sprite covers: 200 pixels at 100 per unit with pivot 0.5 span -1 to 1.
 */
#include "engine/render/Sprite.h"

#include "engine/render/art/Picture.h"

namespace Engine {

Sprite::Sprite(std::shared_ptr<const Picture> picture, SpriteShape shape) : picture(std::move(picture)), shape(shape) {}

Vec2 Sprite::Size() const
{
    return picture->Size();
}

Rect Sprite::Bounds() const
{
    const Vec2 size = Size() / shape.pixelsPerUnit;
    return {-size * shape.pivot, size};
}

} // namespace Engine
