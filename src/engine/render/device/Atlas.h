#pragma once

#include "engine/core/Math.h"

#include <memory>
#include <vector>

namespace Engine {

class Bitmap;
class DeviceTexture;
class GraphicsDevice;

/// Where a picture's pixels lie on the device.
struct TextureRegion {
    /// Null for plain white.
    const DeviceTexture* texture = nullptr;
    /// In fractions of the texture, from its upper left corner.
    Vec2 corner{0};
    Vec2 size{1};
};

/// Packs small bitmaps onto shelves of large textures, so that many sprites are drawn in one batch.
class Atlas {
public:
    /// Larger bitmaps are better off in a texture of their own.
    static constexpr int LARGEST_SIDE = 512;

    explicit Atlas(GraphicsDevice& device);
    ~Atlas();

    TextureRegion Add(const Bitmap& bitmap);
    int PageCount() const { return static_cast<int>(pages.size()); }
    void Clear();

private:
    struct Shelf {
        DeviceTexture* page;
        glm::ivec2 freeCorner;
        int height;
    };

    Shelf& ShelfFor(glm::ivec2 size);

    GraphicsDevice& device;
    std::vector<std::unique_ptr<DeviceTexture>> pages;
    std::vector<Shelf> shelves;
    int usedHeightOfLastPage = 0;
};

} // namespace Engine
