/*
 * Places each bitmap, with its edge repeated around it, on a shelf of about its height, and
 * reports the region without that edge. Shelves fill from left to right and are stacked downwards
 * on the last page; when a new one does not fit there, a spare page is taken or a page is made.
 * Space on a page comes back only when the whole page is removed.
 */
#include "engine/render/device/Atlas.h"

#include "engine/render/art/Bitmap.h"
#include "engine/render/device/GraphicsDevice.h"

namespace Engine {

namespace {
/// Shelves come in multiples of this, so that sprites of nearly one height share them.
constexpr int SHELF_STEP = 16;
constexpr std::size_t MOST_SPARE_PAGES = 2;
} // namespace

Atlas::Atlas(GraphicsDevice& device) : device(device) {}

Atlas::~Atlas() = default;

TextureRegion Atlas::Add(const Bitmap& bitmap)
{
    // The repeated edge keeps neighbours from bleeding in, and lets opaque tiles meet without a seam.
    const Bitmap framed = bitmap.WithRepeatedEdge();
    Shelf& shelf = ShelfFor({framed.Width(), framed.Height()});
    const glm::ivec2 corner = shelf.freeCorner;
    shelf.page->Upload(corner, framed);
    shelf.freeCorner.x += framed.Width();
    return {shelf.page, Vec2(corner + 1) / Vec2(PAGE_SIDE), Vec2(bitmap.Width(), bitmap.Height()) / Vec2(PAGE_SIDE)};
}

void Atlas::RemovePage(const DeviceTexture* page)
{
    if (!pages.empty() && pages.back().get() == page) {
        // Makes the next shelf open a new page, since the back of the list will then be an older
        // page or none.
        freeHeightOfLastPage = 0;
    }
    std::erase_if(shelves, [page](const Shelf& shelf) { return shelf.page == page; });
    const auto removed = std::ranges::find(pages, page, &std::unique_ptr<DeviceTexture>::get);
    if (removed != pages.end()) {
        if (sparePages.size() < MOST_SPARE_PAGES) {
            sparePages.push_back(std::move(*removed));
        }
        // Once there are enough spares, this also destroys the texture.
        pages.erase(removed);
    }
}

Atlas::Shelf& Atlas::ShelfFor(glm::ivec2 size)
{
    // Rounds up to a whole step: 50 becomes 64, which a shelf of 64 to 80 may take.
    const int height = (size.y + SHELF_STEP - 1) / SHELF_STEP * SHELF_STEP;
    for (Shelf& shelf : shelves) {
        const bool suits = shelf.height >= height && shelf.height <= height + height / 4;
        if (suits && shelf.freeCorner.x + size.x <= PAGE_SIDE) {
            return shelf;
        }
    }
    if (height > freeHeightOfLastPage) {
        if (sparePages.empty()) {
            sparePages.push_back(
                std::make_unique<DeviceTexture>(device, glm::ivec2(PAGE_SIDE), DeviceTexture::Use::Upload));
        }
        pages.push_back(std::move(sparePages.back()));
        sparePages.pop_back();
        freeHeightOfLastPage = PAGE_SIDE;
    }
    shelves.push_back({pages.back().get(), {0, PAGE_SIDE - freeHeightOfLastPage}, height});
    freeHeightOfLastPage -= height;
    return shelves.back();
}

} // namespace Engine
