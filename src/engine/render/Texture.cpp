/*
 * Keeps run-time pixels in a bitmap stored from the top down while callers count rows from the
 * bottom, and raises the revision when a pixel or a drawing is set.
 */
#include "engine/render/Texture.h"

#include <algorithm>

namespace Engine {

Texture::Texture(int width, int height) : size(std::max(width, 1), std::max(height, 1)), bitmap(size.x, size.y)
{
    constexpr Color LIGHT_GREY{0.8f, 0.8f, 0.8f};
    bitmap.Fill(LIGHT_GREY);
}

// The size is declared before the bitmap, so it is read before the pixels are moved away.
Texture::Texture(Bitmap pixels) : size(pixels.Width(), pixels.Height()), bitmap(std::move(pixels)) {}

// The bitmap is a one-pixel placeholder here, while the size reports the real one.
Texture::Texture(glm::ivec2 size) : size(glm::max(size, 1)), bitmap(1, 1) {}

std::shared_ptr<Texture> Texture::Decode(std::string_view bytes)
{
    std::optional<Bitmap> decoded = Bitmap::Decode(bytes);
    return decoded ? std::make_shared<Texture>(std::move(*decoded)) : nullptr;
}

Color Texture::GetPixel(int x, int y) const
{
    // With height 4, row 0 is bitmap row 3.
    return bitmap.At(x, Height() - 1 - y);
}

void Texture::SetPixel(int x, int y, Color color)
{
    bitmap.Set(x, Height() - 1 - y, color);
    MarkChanged();
}

Bitmap Texture::Rasterise(int width, int height) const
{
    return width == bitmap.Width() && height == bitmap.Height() ? bitmap : bitmap.Resized(width, height);
}

RenderTexture::RenderTexture(int width, int height) : Texture(glm::ivec2(width, height)) {}

void RenderTexture::SetDrawing(std::shared_ptr<const DrawList> newDrawing)
{
    drawing = std::move(newDrawing);
    MarkChanged();
}

} // namespace Engine
