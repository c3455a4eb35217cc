/*
 * Gives a mask the windows through which its children are painted, as fractions of its rectangle.
 * It is the whole rectangle, unless the mask follows an image with a sprite; then the sprite's
 * picture is rasterised and its opaque pixels are covered with rectangles.
 */
#include "engine/ui/Mask.h"

#include "engine/render/Sprite.h"
#include "engine/render/art/Bitmap.h"
#include "engine/render/art/Picture.h"
#include "engine/ui/Image.h"

namespace Engine {

namespace {

constexpr float OPAQUE_FROM = 0.5f;

/// Covers the opaque pixels with rectangles, in pixels: runs within a row, joined to equal runs in the row below.
std::vector<Rect> CoverOpaquePixels(const Bitmap& bitmap)
{
    std::vector<Rect> cover;
    for (int y = 0; y < bitmap.Height(); ++y) {
        for (int x = 0; x < bitmap.Width(); ++x) {
            const int start = x;
            // Bitmap rows are read from the last to the first, so y grows upwards in the result.
            // The pixel that ends a run is not opaque, so the outer loop may step over it.
            while (x < bitmap.Width() && bitmap.At(x, bitmap.Height() - 1 - y).a >= OPAQUE_FROM) {
                ++x;
            }
            const Rect run{Vec2(start, y), Vec2(x - start, 1)};
            // A run from 2 to 5 in row 3 extends a rectangle that starts at x 2 and ends at (5,
            // 3). An empty run matches none, as each rectangle has some width.
            const auto below = std::ranges::find_if(
                cover, [&](const Rect& other) { return other.min.x == run.min.x && other.Max() == Vec2(x, y); });
            if (below != cover.end()) {
                below->size.y += 1;
            } else if (x > start) {
                cover.push_back(run);
            }
        }
    }
    return cover;
}

std::vector<Rect> Trace(const Picture& picture)
{
    const Vec2 size = glm::ceil(picture.Size());
    std::vector<Rect> cover = CoverOpaquePixels(picture.Rasterise(static_cast<int>(size.x), static_cast<int>(size.y)));
    for (Rect& window : cover) {
        window = {window.min / size, window.size / size};
    }
    return cover;
}

} // namespace

void Mask::Describe(Fields<Mask>& fields)
{
    fields.Add("cornerRadius", &Mask::cornerRadius);
    fields.Add("showGraphic", &Mask::showGraphic);
    fields.Add("followsImage", &Mask::followsImage);
}

const std::vector<Rect>& Mask::Windows()
{
    static const std::vector<Rect> WHOLE{Rect{{0, 0}, {1, 1}}};
    const Handle<Image> image = followsImage ? Owner().Find<Image>() : nullptr;
    if (!image || !image->GetSprite()) {
        return WHOLE;
    }
    const Picture& picture = image->GetSprite()->Art();
    const std::pair version{picture.Id(), picture.Revision()};
    // Stores the new version and compares the old one, so the costly trace is repeated only when
    // the picture or its revision changes.
    if (std::exchange(tracedPicture, version) != version) {
        windows = Trace(picture);
    }
    return windows;
}

} // namespace Engine
