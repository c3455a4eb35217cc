#pragma once

#include <memory>
#include <span>

#include "engine/render/Sprite.h"
#include "engine/render/Texture.h"

namespace Tessarine {

/// A sprite one texel wide with a colour in each row, which smooth sampling turns into a vertical gradient.
class GradientSprite {
public:
    explicit GradientSprite(int numColors);

    Engine::Sprite& Sprite() { return sprite; }

    /// One colour for each row, the top one first.
    void ColorTexture(std::span<const Engine::Color> colors);

private:
    std::shared_ptr<Engine::Texture> texture;
    Engine::Sprite sprite;
};

} // namespace Tessarine
