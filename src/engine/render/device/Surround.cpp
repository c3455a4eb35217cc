/*
 * Blurs a small copy of the frame by shrinking it step by step, then stretches the smallest copy
 * over the window and paints only the bars around the screen. The miniature has to be filled
 * before `Blur`, and since `Blur` changes the device's target, the window must be made the target
 * again before `Draw`.
 */
#include "engine/render/device/Surround.h"

namespace Engine {

namespace {

constexpr glm::ivec2 MINIATURE_SIZE{64, 128};
constexpr int BLURRED_WIDTH = 2;
constexpr glm::u8vec4 UNCHANGED{255, 255, 255, 255};
constexpr glm::u8vec4 DUSK{104, 96, 124, 255};

} // namespace

Surround::Surround(GraphicsDevice& device) : device(device)
{
    // Makes 64x128, 32x64 and so on down to 2x4. A deque can hold them although textures can be
    // neither copied nor moved.
    for (glm::ivec2 size = MINIATURE_SIZE; size.x >= BLURRED_WIDTH; size /= 2) {
        copies.emplace_back(device, size, DeviceTexture::Use::DrawInto);
    }
}

void Surround::Blur()
{
    for (std::size_t index = 1; index < copies.size(); ++index) {
        const Vec2 size = copies[index].Size();
        device.Begin(copies[index]);
        DrawPart(copies[index - 1], size, {{0, 0}, size}, UNCHANGED);
    }
}

void Surround::Draw(Vec2 windowSize, const Rect& screen)
{
    const Vec2 end = screen.min + screen.size;
    // With a 900 wide screen centred in a 1600x900 window, left and right are 350 wide, and above
    // and below have no height.
    const Rect left{{0, 0}, {screen.min.x, windowSize.y}};
    const Rect right{{end.x, 0}, {windowSize.x - end.x, windowSize.y}};
    const Rect above{{0, 0}, {windowSize.x, screen.min.y}};
    const Rect below{{0, end.y}, {windowSize.x, windowSize.y - end.y}};
    for (const Rect& bar : {left, right, above, below}) {
        DrawPart(copies.back(), windowSize, bar, DUSK);
    }
}

void Surround::DrawPart(const DeviceTexture& texture, Vec2 whole, const Rect& part, glm::u8vec4 tint)
{
    const auto cornerAt = [&](Vec2 fraction) {
        const Vec2 position = part.min + part.size * fraction;
        return GraphicsDevice::Corner{position, tint, position / whole};
    };
    const std::array corners{cornerAt({0, 0}), cornerAt({1, 0}), cornerAt({1, 1}), cornerAt({0, 1})};
    device.Draw(&texture, BlendMode::Normal, corners, std::array{0, 1, 2, 0, 2, 3});
}

} // namespace Engine
