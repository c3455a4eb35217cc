/*
 * Wraps an SDL renderer and the textures that belong to it. The constructor finds out whether the
 * renderer can blend colours multiplied by alpha, and that one answer then steers how bitmaps are
 * uploaded, how corner colours are encoded and which blend mode a draw uses, so the three must
 * change together. `Begin` or `BeginWindow` sets the target that later calls share; `Draw` adds to
 * it, and `Present`, `ReadBack` or `Finish` completes the work.
 */
#include "engine/render/device/GraphicsDevice.h"

#include "engine/platform/Screen.h"
#include "engine/platform/Window.h"
#include "engine/render/art/Bitmap.h"

#include <SDL.h>

namespace Engine {

namespace {

constexpr Uint32 PIXEL_FORMAT = SDL_PIXELFORMAT_ARGB8888;
constexpr int PIXEL_BYTES = sizeof(std::uint32_t);
constexpr int LARGEST_USEFUL_SIDE = 4096;

// Source + destination * (1 - source alpha), for colour and alpha alike. The source is not
// multiplied again, so one with colour but no alpha is simply added to what is below.
SDL_BlendMode MultipliedBlend()
{
    constexpr SDL_BlendFactor KEPT = SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA;
    return SDL_ComposeCustomBlendMode(SDL_BLENDFACTOR_ONE, KEPT, SDL_BLENDOPERATION_ADD, SDL_BLENDFACTOR_ONE, KEPT,
                                      SDL_BLENDOPERATION_ADD);
}

SDL_BlendMode StraightBlend(BlendMode blend)
{
    return blend == BlendMode::Additive ? SDL_BLENDMODE_ADD : SDL_BLENDMODE_BLEND;
}

// Undoes the multiplication by alpha, rounding down: 0x80402010 has alpha 128, so its red 64
// becomes 64 * 255 / 128 = 127, and the whole pixel 0x807F3F1F. Taking at least 1 for alpha avoids
// a division by zero, and the cap of 255 keeps a channel from spilling into its neighbour.
std::vector<std::uint32_t> StraightPixels(const Bitmap& bitmap)
{
    std::vector<std::uint32_t> pixels(bitmap.Pixels().begin(), bitmap.Pixels().end());
    for (std::uint32_t& pixel : pixels) {
        const std::uint32_t alpha = std::max(pixel >> 24, 1u);
        const auto divided = [&](int shift) { return std::min((pixel >> shift & 0xFF) * 255 / alpha, 255u) << shift; };
        pixel = (pixel & 0xFF000000) | divided(16) | divided(8) | divided(0);
    }
    return pixels;
}

} // namespace

DeviceTexture::DeviceTexture(GraphicsDevice& device, glm::ivec2 size, Use use)
    : device(device), size(size),
      texture(SDL_CreateTexture(device.renderer, PIXEL_FORMAT,
                                use == Use::DrawInto ? SDL_TEXTUREACCESS_TARGET : SDL_TEXTUREACCESS_STATIC, size.x,
                                size.y))
{
    if (!texture) {
        throw std::runtime_error(fmt::format("cannot make a {}x{} texture: {}", size.x, size.y, SDL_GetError()));
    }
    SDL_SetTextureScaleMode(texture, SDL_ScaleModeLinear);
    // Counted only once the texture exists: a constructor that throws gets no destructor call to
    // subtract the pixels again.
    device.texturePixels += size.x * size.y;
}

DeviceTexture::~DeviceTexture()
{
    SDL_DestroyTexture(texture);
    device.texturePixels -= size.x * size.y;
}

void DeviceTexture::Upload(glm::ivec2 corner, const Bitmap& bitmap)
{
    const SDL_Rect area{corner.x, corner.y, bitmap.Width(), bitmap.Height()};
    const int pitch = bitmap.Width() * PIXEL_BYTES;
    if (device.needsStraightAlpha) {
        // The temporary pixels live until the end of this statement, which is as long as SDL reads
        // them.
        SDL_UpdateTexture(texture, &area, StraightPixels(bitmap).data(), pitch);
    } else {
        SDL_UpdateTexture(texture, &area, bitmap.Pixels().data(), pitch);
    }
}

GraphicsDevice::GraphicsDevice(Window& window) : window(window)
{
    // Has to be set before the renderer is created, which is when SDL looks at it.
    SDL_SetHint(SDL_HINT_RENDER_BATCHING, "1");
    renderer = SDL_CreateRenderer(window.Native(), -1, SDL_RENDERER_TARGETTEXTURE | SDL_RENDERER_PRESENTVSYNC);
    if (!renderer) {
        throw NoDisplayError(SDL_GetError());
    }
    SDL_RendererInfo info;
    SDL_GetRendererInfo(renderer, &info);
    const int limit = std::min(info.max_texture_width, info.max_texture_height);
    // A limit of 0 tells nothing, so the cap stands in for it. Otherwise the smaller one wins:
    // 16384 gives 4096, 2048 stays.
    largestTextureSide = limit > 0 ? std::min(limit, LARGEST_USEFUL_SIDE) : LARGEST_USEFUL_SIDE;
    // The software renderer refuses the mode or, since SDL 3, accepts it and hides what is below.
    needsStraightAlpha =
        std::string_view(info.name) == "software" || SDL_SetRenderDrawBlendMode(renderer, MultipliedBlend()) != 0;
}

GraphicsDevice::~GraphicsDevice()
{
    SDL_DestroyRenderer(renderer);
}

glm::u8vec4 GraphicsDevice::Encode(Vec4 color) const
{
    // Half transparent red arrives as (0.5, 0, 0, 0.5) and becomes (1, 0, 0, 0.5). A colour
    // brighter than its alpha is cut off at 1, as it would not fit a byte.
    if (needsStraightAlpha && color.a > 0) {
        color = Vec4(glm::min(Vec3(color) / color.a, 1.0f), color.a);
    }
    // Conversion to bytes cuts off the fraction, so adding a half rounds: 0.5 gives 128.
    return color * 255.0f + 0.5f;
}

float GraphicsDevice::ScreenScale() const
{
    return window.ScreenArea().size.y / Screen::Instance().Size().y;
}

Vec2 GraphicsDevice::WindowSize() const
{
    glm::ivec2 size;
    SDL_GetWindowSizeInPixels(window.Native(), &size.x, &size.y);
    return size;
}

Rect GraphicsDevice::ScreenArea() const
{
    return window.ScreenArea();
}

void GraphicsDevice::BeginWindow()
{
    SDL_SetRenderTarget(renderer, nullptr);
    SDL_SetRenderDrawColor(renderer, 0, 0, 0, SDL_ALPHA_OPAQUE);
    // `BeginScreen` leaves the window with a narrowed viewport. Without this reset, the next
    // frame's drawing around the screen would be shifted and clipped.
    SDL_RenderSetViewport(renderer, nullptr);
    SDL_RenderClear(renderer);
}

void GraphicsDevice::BeginScreen()
{
    const glm::ivec2 corner = window.ScreenArea().min;
    const glm::ivec2 size = window.ScreenArea().size;
    const SDL_Rect screen{corner.x, corner.y, size.x, size.y};
    // From here on, position (0, 0) is the upper left corner of the screen, not of the window.
    // Applies to the current target, so `BeginWindow` comes first.
    SDL_RenderSetViewport(renderer, &screen);
}

void GraphicsDevice::Begin(DeviceTexture& target, Vec2 scale)
{
    SDL_SetRenderTarget(renderer, target.texture);
    // Set after the target, because SDL gives a texture a scale of 1 when it becomes the target.
    SDL_RenderSetScale(renderer, scale.x, scale.y);
    SDL_SetRenderDrawColor(renderer, 0, 0, 0, SDL_ALPHA_TRANSPARENT);
    SDL_RenderClear(renderer);
}

void GraphicsDevice::Draw(const DeviceTexture* texture, BlendMode blend, std::span<const Corner> corners,
                          std::span<const int> indices)
{
    // The corners are handed to SDL in place, without a copy, so both structs must have the same
    // layout.
    static_assert(sizeof(Corner) == sizeof(SDL_Vertex) && offsetof(Corner, uv) == offsetof(SDL_Vertex, tex_coord));
    const SDL_BlendMode mode = needsStraightAlpha ? StraightBlend(blend) : MultipliedBlend();
    // SDL takes the blend mode from the texture if there is one, and from the renderer's draw
    // state if not.
    if (texture) {
        SDL_SetTextureBlendMode(texture->texture, mode);
    } else {
        SDL_SetRenderDrawBlendMode(renderer, mode);
    }
    SDL_RenderGeometry(renderer, texture ? texture->texture : nullptr,
                       reinterpret_cast<const SDL_Vertex*>(corners.data()), static_cast<int>(corners.size()),
                       indices.data(), static_cast<int>(indices.size()));
}

Bitmap GraphicsDevice::ReadBack(const DeviceTexture& target)
{
    Bitmap bitmap(target.size.x, target.size.y);
    // Reads whatever is the target now; `target` only gives the size. It must therefore still be
    // the one last passed to `Begin`.
    if (SDL_RenderReadPixels(renderer, nullptr, PIXEL_FORMAT, bitmap.Pixels().data(), target.size.x * PIXEL_BYTES)) {
        throw std::runtime_error(fmt::format("cannot read the picture back: {}", SDL_GetError()));
    }
    return bitmap;
}

void GraphicsDevice::Finish()
{
    const SDL_Rect corner{0, 0, 1, 1};
    std::uint32_t pixel = 0;
    // The pixel itself is dropped. Reading it makes SDL send off its queued draws and wait for
    // their result.
    SDL_RenderReadPixels(renderer, &corner, PIXEL_FORMAT, &pixel, PIXEL_BYTES);
}

void GraphicsDevice::Present()
{
    SDL_RenderPresent(renderer);
}

} // namespace Engine
