#pragma once

#include "engine/core/Math.h"

#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace Engine {

/// Pixels in memory: rows from the top down, each pixel 0xAARRGGBB with the colour already multiplied by alpha.
class Bitmap {
public:
    Bitmap() = default;
    /// A transparent picture.
    Bitmap(int width, int height);

    /// Reads a PNG or JPEG file's bytes; nothing when they are not a picture or it is absurdly large.
    static std::optional<Bitmap> Decode(std::string_view bytes);
    /// Without its alpha, what is transparent comes out black.
    enum class Alpha { Drop, Keep };
    /// The bytes of a PNG file.
    std::string EncodePng(Alpha alpha = Alpha::Drop) const;
    /// The bytes of a JPEG file, which is made many times faster; what is transparent comes out black.
    std::string EncodeJpeg() const;

    int Width() const { return width; }
    int Height() const { return height; }
    std::span<std::uint32_t> Pixels() { return pixels; }
    std::span<const std::uint32_t> Pixels() const { return pixels; }

    /// With y counted from the top, and the colour not multiplied by alpha.
    Color At(int x, int y) const;
    void Set(int x, int y, Color color);

    void Fill(Color color);
    /// Blends another bitmap over this one, with its upper left corner at `corner`.
    void Paste(Bitmap other, glm::ivec2 corner);
    void Desaturate();
    /// Puts it on a black ground.
    void MakeOpaque();
    /// A copy one pixel larger on every side, with the outermost pixels repeated.
    Bitmap WithRepeatedEdge() const;
    /// A smoothly resampled copy.
    Bitmap Resized(int newWidth, int newHeight) const;

private:
    std::size_t IndexOf(int x, int y) const;

    int width = 0;
    int height = 0;
    std::vector<std::uint32_t> pixels;
};

} // namespace Engine
