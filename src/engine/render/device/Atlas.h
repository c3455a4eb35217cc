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
    static constexpr int LARGEST_SIDE = 382;
    /// No power of two, as with all textures: see ArtCache.
    static constexpr int PAGE_SIDE = 1008;

    explicit Atlas(GraphicsDevice& device);
    ~Atlas();

    TextureRegion Add(const Bitmap& bitmap);
    const std::vector<std::unique_ptr<DeviceTexture>>& Pages() const { return pages; }
    /// Whether it is the page that new bitmaps go to.
    bool IsFilling(const DeviceTexture* page) const { return !pages.empty() && pages.back().get() == page; }
    /// Ends all regions on that page. Shelves cannot be freed one by one.
    void RemovePage(const DeviceTexture* page);
    /// Of the removed pages that are kept, to be used again.
    float SparePixels() const { return static_cast<float>(sparePages.size() * PAGE_SIDE * PAGE_SIDE); }

private:
    struct Shelf {
        DeviceTexture* page;
        glm::ivec2 freeCorner;
        int height;
    };

    Shelf& ShelfFor(glm::ivec2 size);

    GraphicsDevice& device;
    std::vector<std::unique_ptr<DeviceTexture>> pages;
    /// They spare the next pages their allocation, which can take longer than a frame.
    std::vector<std::unique_ptr<DeviceTexture>> sparePages;
    std::vector<Shelf> shelves;
    int freeHeightOfLastPage = 0;
};

} // namespace Engine
