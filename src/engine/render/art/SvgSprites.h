#pragma once

#include "engine/core/Math.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace Engine {

class Picture;

/// The rim of a nine-sliced sprite that is not stretched, in the sprite's pixels.
struct SpriteBorder {
    float left = 0.0f;
    float top = 0.0f;
    float right = 0.0f;
    float bottom = 0.0f;

    bool operator==(const SpriteBorder&) const = default;
};

/// How a picture is placed when it is used as a sprite.
struct SpriteShape {
    SpriteBorder border;
    /// The point that sits on the object's position: (0, 0) is the lower left corner, (1, 1) the upper right.
    Vec2 pivot{0.5f, 0.5f};
    float pixelsPerUnit = 100.0f;
};

/// One sprite that an SVG file defines.
struct SvgSprite {
    std::string name;
    std::shared_ptr<const Picture> picture;
    SpriteShape shape;
};

/// Lists the sprites of an SVG file without drawing them. `X.svg` is the one sprite X; in `X.sprites.svg` each
/// `<symbol>` is a sprite, unless its id starts with an underscore.
///
/// The attributes data-border, data-pivot, data-ppu and data-soft are read from the symbol, or else from the root.
/// Throws `std::runtime_error`, naming the line and the attribute, when the file is malformed.
std::vector<SvgSprite> ReadSvgSprites(std::string_view fileName, std::string_view text);

} // namespace Engine
