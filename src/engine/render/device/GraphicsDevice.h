#pragma once

#include "engine/render/DrawList.h"

#include <cstdint>
#include <span>

struct SDL_Renderer;
struct SDL_Texture;

namespace Engine {

class Bitmap;
class GraphicsDevice;
class Window;

/// Pixels on the graphics device. Must go before its device does.
class DeviceTexture {
public:
    enum class Use { Upload, DrawInto };

    DeviceTexture(GraphicsDevice& device, glm::ivec2 size, Use use);
    DeviceTexture(const DeviceTexture&) = delete;
    DeviceTexture& operator=(const DeviceTexture&) = delete;
    ~DeviceTexture();

    glm::ivec2 Size() const { return size; }
    /// `corner` is the upper left one.
    void Upload(glm::ivec2 corner, const Bitmap& bitmap);

private:
    friend class GraphicsDevice;

    GraphicsDevice& device;
    glm::ivec2 size;
    SDL_Texture* texture;
};

/// Draws textured triangles into a window or a texture: OpenGL where there is any, else SDL's own rasteriser.
///
/// Colours are multiplied by alpha throughout, which is what keeps dark fringes from the edges of sprites.
class GraphicsDevice {
public:
    struct Corner {
        Vec2 position;
        glm::u8vec4 color;
        Vec2 uv;
    };

    /// Throws `NoDisplayError` when the window cannot be drawn in.
    explicit GraphicsDevice(Window& window);
    GraphicsDevice(const GraphicsDevice&) = delete;
    GraphicsDevice& operator=(const GraphicsDevice&) = delete;
    ~GraphicsDevice();

    int LargestTextureSide() const { return largestTextureSide; }
    /// SDL's own rasteriser can only blend colours that are not multiplied by alpha.
    bool NeedsStraightAlpha() const { return needsStraightAlpha; }
    /// How many pixels all its textures hold.
    float TexturePixels() const { return static_cast<float>(texturePixels); }
    /// The corner's colour for a colour of a draw list.
    glm::u8vec4 Encode(Vec4 color) const;

    /// Window pixels for each screen pixel: 1, unless the game has lowered its resolution.
    float ScreenScale() const;
    /// In window pixels.
    Vec2 WindowSize() const;
    Rect ScreenArea() const;
    /// Clears the window and makes it the target.
    void BeginWindow();
    /// Narrows the target to the screen's part of the window.
    void BeginScreen();
    /// Clears the texture and makes it the target. What is drawn there is scaled by that much.
    void Begin(DeviceTexture& target, Vec2 scale = {1, 1});
    /// A null texture is plain white. Only straight alpha heeds `blend`: otherwise a corner adds by having no alpha.
    void Draw(const DeviceTexture* texture, BlendMode blend, std::span<const Corner> corners,
              std::span<const int> indices);
    /// What has been drawn since `Begin`.
    Bitmap ReadBack(const DeviceTexture& target);
    /// Returns when all that was drawn since `Begin` has become pixels.
    void Finish();
    void Present();

private:
    friend class DeviceTexture;

    Window& window;
    SDL_Renderer* renderer;
    int largestTextureSide;
    std::int64_t texturePixels = 0;
    bool needsStraightAlpha;
};

} // namespace Engine
