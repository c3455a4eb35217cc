#pragma once

#include "engine/core/Math.h"

#include <cstdint>
#include <memory>

namespace Engine {

class Bitmap;

/// Something that can be turned into pixels on demand: vector art, a block of text, a texture.
/// The art cache keeps what comes out, under the picture's id. Always owned through `std::shared_ptr`.
class Picture : public std::enable_shared_from_this<Picture> {
public:
    enum class Kind {
        /// Sharp at any size; small rasters share atlas pages.
        Art,
        /// Art with no sharp edges, such as a glow: never worth more pixels than its own size.
        SoftArt,
        /// Sharp at any size, but short-lived.
        Text,
        /// Has one size in pixels.
        Pixels,
        /// Has one size in pixels, and is drawn into by a camera.
        Target,
    };

    Picture(const Picture&) = delete;
    Picture& operator=(const Picture&) = delete;
    virtual ~Picture() = default;

    virtual Kind PictureKind() const = 0;
    /// In the picture's own pixels.
    virtual Vec2 Size() const = 0;
    /// The whole picture, stretched over that many pixels.
    virtual Bitmap Rasterise(int width, int height) const = 0;
    /// Frees what it keeps only to be rasterised sooner.
    virtual void Rest() const {}

    /// Never the same for two pictures, even when the first is long gone.
    std::uint64_t Id() const { return id; }
    /// Grows whenever the picture changes.
    int Revision() const { return revision; }

protected:
    Picture();

    void MarkChanged() { ++revision; }

private:
    std::uint64_t id;
    int revision = 0;
};

} // namespace Engine
