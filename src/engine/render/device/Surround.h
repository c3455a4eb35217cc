#pragma once

#include "engine/render/device/GraphicsDevice.h"

#include <deque>

namespace Engine {

/// Fills what the screen leaves free of a wide or tall window with a soft, dark copy of the picture.
class Surround {
public:
    explicit Surround(GraphicsDevice& device);

    /// The frame is to be drawn into this first, squeezed to its size.
    DeviceTexture& Miniature() { return copies.front(); }
    void Blur();
    /// Into the window, around the screen.
    void Draw(Vec2 windowSize, const Rect& screen);

private:
    /// Draws that part of a texture which is stretched over `whole`.
    void DrawPart(const DeviceTexture& texture, Vec2 whole, const Rect& part, glm::u8vec4 tint);

    GraphicsDevice& device;
    /// Each is half the size of the one before it.
    std::deque<DeviceTexture> copies;
};

} // namespace Engine
