#pragma once

#include "engine/assets/Asset.h"
#include "engine/core/Math.h"
#include "engine/render/art/SvgSprites.h"

#include <memory>

namespace Engine {

class Picture;
class Texture;

/// A picture with a pivot, a size in the world and perhaps a nine-slice border. Comes from an SVG file by name, or is
/// made at run time from a texture: `std::make_shared<Sprite>(texture)`.
class Sprite : public Asset {
public:
    explicit Sprite(std::shared_ptr<const Picture> picture, SpriteShape shape = {});

    const Picture& Art() const { return *picture; }
    /// In the sprite's own pixels, which are design pixels for UI art.
    Vec2 Size() const;
    const SpriteBorder& Border() const { return shape.border; }
    bool HasBorder() const { return shape.border != SpriteBorder{}; }
    Vec2 Pivot() const { return shape.pivot; }
    float PixelsPerUnit() const { return shape.pixelsPerUnit; }
    /// What it covers around its pivot, in world units.
    Rect Bounds() const;

    /// For a picture whose format holds no alpha: the texture that does. Null for all art made from SVG.
    const std::shared_ptr<const Texture>& AlphaTexture() const { return alphaTexture; }
    void SetAlphaTexture(std::shared_ptr<const Texture> texture) { alphaTexture = std::move(texture); }

private:
    std::shared_ptr<const Picture> picture;
    SpriteShape shape;
    std::shared_ptr<const Texture> alphaTexture;
};

} // namespace Engine
