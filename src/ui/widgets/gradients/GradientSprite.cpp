/*
 * Owns a texture one texel wide and the sprite that shows it, and repaints the texture in place.
 */
#include "ui/widgets/gradients/GradientSprite.h"

namespace Tessarine {

GradientSprite::GradientSprite(int numColors)
    : texture(std::make_shared<Engine::Texture>(1, numColors)), sprite(texture)
{
    texture->SetName("Custom Gradient Texture");
    sprite.SetName("Custom Gradient Sprite");
}

void GradientSprite::ColorTexture(std::span<const Engine::Color> colors)
{
    // Fills from the highest row down: three colours go to rows 2, 1 and 0. There must not be more
    // colours than rows.
    int row = texture->Height();
    for (const Engine::Color color : colors) {
        texture->SetPixel(0, --row, color);
    }
}

} // namespace Tessarine
