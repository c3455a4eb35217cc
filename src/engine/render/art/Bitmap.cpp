/*
 * Decodes, edits, resamples and encodes pixels that stay multiplied by alpha in memory, the layout
 * that Cairo's ARGB32 format shares. Colours are multiplied on the way in and divided again when a
 * single pixel is read. GdkPixbuf reads both file formats and writes JPEG, while Cairo writes PNG
 * and does the blending and scaling. Both libraries work straight on the memory of vectors, so
 * those must outlive the objects that wrap them.
 */
#include "engine/render/art/Bitmap.h"

#include "engine/platform/CPointer.h"
#include "engine/render/art/CairoCanvas.h"

#include <cairo.h>
#include <gdk-pixbuf/gdk-pixbuf.h>

#include <algorithm>
#include <cmath>

namespace Engine {

namespace {

constexpr int LARGEST_DECODED_SIDE = 4096;
constexpr std::uint32_t OPAQUE = 255;

struct Channels {
    std::uint32_t red;
    std::uint32_t green;
    std::uint32_t blue;
    std::uint32_t alpha;
};

Channels Unpack(std::uint32_t pixel)
{
    return {(pixel >> 16) & 0xFF, (pixel >> 8) & 0xFF, pixel & 0xFF, pixel >> 24};
}

std::uint32_t Pack(Channels channels)
{
    return channels.alpha << 24 | channels.red << 16 | channels.green << 8 | channels.blue;
}

// Adding half the divisor rounds to the nearest: red 200 at alpha 128 gives (25600 + 127) / 255 =
// 100. No channel can exceed alpha, which Cairo relies on.
std::uint32_t PackMultiplied(Channels straight)
{
    const auto multiplied = [&](std::uint32_t channel) { return (channel * straight.alpha + OPAQUE / 2) / OPAQUE; };
    return Pack({multiplied(straight.red), multiplied(straight.green), multiplied(straight.blue), straight.alpha});
}

std::uint32_t ToByte(float channel)
{
    return static_cast<std::uint32_t>(std::lround(std::clamp(channel, 0.0f, 1.0f) * OPAQUE));
}

std::uint32_t PixelOf(Color color)
{
    return PackMultiplied({ToByte(color.r), ToByte(color.g), ToByte(color.b), ToByte(color.a)});
}

/// The decoder's name for the format. Only these two are tried, whatever else the library could read.
const char* FormatOf(std::string_view bytes)
{
    if (bytes.starts_with("\x89PNG")) {
        return "png";
    }
    return bytes.starts_with("\xFF\xD8") ? "jpeg" : nullptr;
}

// Called once the header has told the size, before the pixels are decoded. Asking for a size of
// zero makes the decoder fail, so 5000 by 10 is refused and 4096 by 4096 passes.
void RefuseHugePicture(GdkPixbufLoader* loader, int width, int height, gpointer)
{
    if (std::max(width, height) > LARGEST_DECODED_SIDE) {
        gdk_pixbuf_loader_set_size(loader, 0, 0);
    }
}

Bitmap FromPixbuf(const GdkPixbuf* source)
{
    Bitmap bitmap(gdk_pixbuf_get_width(source), gdk_pixbuf_get_height(source));
    const int step = gdk_pixbuf_get_n_channels(source);
    const bool hasAlpha = gdk_pixbuf_get_has_alpha(source);
    auto target = bitmap.Pixels().begin();
    for (int y = 0; y < bitmap.Height(); ++y) {
        // Rows may be padded, so each starts at a multiple of the row stride and not where the
        // last one ended.
        const guint8* pixel = gdk_pixbuf_read_pixels(source) + y * gdk_pixbuf_get_rowstride(source);
        for (int x = 0; x < bitmap.Width(); ++x, pixel += step) {
            *target++ = PackMultiplied({pixel[0], pixel[1], pixel[2], hasAlpha ? pixel[3] : OPAQUE});
        }
    }
    return bitmap;
}

cairo_status_t AppendBytes(void* file, const unsigned char* bytes, unsigned int count)
{
    static_cast<std::string*>(file)->append(reinterpret_cast<const char*>(bytes), count);
    return CAIRO_STATUS_SUCCESS;
}

} // namespace

Bitmap::Bitmap(int width, int height)
    : width(width), height(height), pixels(static_cast<std::size_t>(width) * static_cast<std::size_t>(height))
{
}

std::optional<Bitmap> Bitmap::Decode(std::string_view bytes)
{
    const char* format = FormatOf(bytes);
    const CPointer<GdkPixbufLoader, g_object_unref> loader(format ? gdk_pixbuf_loader_new_with_type(format, nullptr)
                                                                  : nullptr);
    if (!loader) {
        return std::nullopt;
    }
    g_signal_connect(loader.get(), "size-prepared", G_CALLBACK(RefuseHugePicture), nullptr);
    const auto* data = reinterpret_cast<const guchar*>(bytes.data());
    const bool written = gdk_pixbuf_loader_write(loader.get(), data, bytes.size(), nullptr);
    // A loader has to be closed before it is released, even after a failed write. Closing also
    // reports a file that was cut short.
    const bool complete = gdk_pixbuf_loader_close(loader.get(), nullptr);
    const GdkPixbuf* decoded = gdk_pixbuf_loader_get_pixbuf(loader.get());
    if (!written || !complete || !decoded) {
        return std::nullopt;
    }
    // The loader owns the decoded picture, so its pixels are copied out before the loader goes.
    return FromPixbuf(decoded);
}

std::string Bitmap::EncodePng(Alpha alpha) const
{
    // RGB24 ignores the alpha byte. As colours are already multiplied, what was transparent is
    // then black.
    const cairo_format_t format = alpha == Alpha::Keep ? CAIRO_FORMAT_ARGB32 : CAIRO_FORMAT_RGB24;
    // Cairo wants memory it may write to, which a const method cannot give from its own pixels.
    Bitmap copy = *this;
    const CPointer<cairo_surface_t, cairo_surface_destroy> surface(
        cairo_image_surface_create_for_data(reinterpret_cast<unsigned char*>(copy.pixels.data()), format, width, height,
                                            width * static_cast<int>(sizeof(std::uint32_t))));
    std::string file;
    cairo_surface_write_to_png_stream(surface.get(), AppendBytes, &file);
    return file;
}

std::string Bitmap::EncodeJpeg() const
{
    constexpr int CHANNELS = 3;
    constexpr int BITS = 8;
    std::vector<guchar> samples(pixels.size() * CHANNELS);
    guchar* target = samples.data();
    for (const std::uint32_t pixel : pixels) {
        const Channels color = Unpack(pixel);
        *target++ = static_cast<guchar>(color.red);
        *target++ = static_cast<guchar>(color.green);
        *target++ = static_cast<guchar>(color.blue);
    }
    // The picture borrows the samples and frees nothing, so they are declared first and destroyed
    // last.
    const CPointer<GdkPixbuf, g_object_unref> picture(gdk_pixbuf_new_from_data(
        samples.data(), GDK_COLORSPACE_RGB, false, BITS, width, height, width * CHANNELS, nullptr, nullptr));
    // Stays null when encoding fails, which then yields an empty string.
    gchar* bytes = nullptr;
    gsize count = 0;
    gdk_pixbuf_save_to_buffer(picture.get(), &bytes, &count, "jpeg", nullptr, "quality", "94", nullptr);
    const CPointer<gchar, g_free> file(bytes);
    return file ? std::string(file.get(), count) : "";
}

// Undoes the multiplication: red 100 at alpha 128 reads as about 0.78. Zero alpha has no colour
// left to recover and would divide by zero, so it reads as black.
Color Bitmap::At(int x, int y) const
{
    const Channels pixel = Unpack(pixels[IndexOf(x, y)]);
    const auto straight = [&](std::uint32_t channel) {
        return pixel.alpha == 0 ? 0.0f : static_cast<float>(channel) / static_cast<float>(pixel.alpha);
    };
    return {straight(pixel.red), straight(pixel.green), straight(pixel.blue), static_cast<float>(pixel.alpha) / OPAQUE};
}

void Bitmap::Set(int x, int y, Color color)
{
    pixels[IndexOf(x, y)] = PixelOf(color);
}

void Bitmap::Fill(Color color)
{
    std::ranges::fill(pixels, PixelOf(color));
}

void Bitmap::Paste(Bitmap other, glm::ivec2 corner)
{
    // Taking the other bitmap by value gives Cairo writable memory and lets a bitmap be pasted
    // onto itself. What falls outside this one is clipped.
    const CairoCanvas source(other);
    const CairoCanvas canvas(*this);
    cairo_set_source_surface(canvas.Context(), source.Surface(), corner.x, corner.y);
    cairo_paint(canvas.Context());
}

void Bitmap::Desaturate()
{
    for (std::uint32_t& pixel : pixels) {
        const Channels color = Unpack(pixel);
        // The weights add up to 256, so white stays 255 after the shift. A weighted mean of
        // multiplied channels cannot exceed alpha either, so the pixel stays valid.
        const std::uint32_t luma = (77 * color.red + 150 * color.green + 29 * color.blue) >> 8;
        pixel = Pack({luma, luma, luma, color.alpha});
    }
}

void Bitmap::MakeOpaque()
{
    for (std::uint32_t& pixel : pixels) {
        // A multiplied colour is already what blending over black would give, so only alpha has to
        // change.
        pixel |= OPAQUE << 24;
    }
}

Bitmap Bitmap::WithRepeatedEdge() const
{
    Bitmap framed(width + 2, height + 2);
    std::uint32_t* target = framed.pixels.data();
    // Starts one row above and ends one below. IndexOf clamps both to real rows, so the first and
    // last rows are copied twice.
    for (int y = -1; y <= height; ++y) {
        const std::uint32_t* row = &pixels[IndexOf(0, y)];
        *target++ = row[0];
        target = std::copy_n(row, width, target);
        *target++ = row[width - 1];
    }
    return framed;
}

Bitmap Bitmap::Resized(int newWidth, int newHeight) const
{
    Bitmap original = *this;
    Bitmap resized(newWidth, newHeight);
    {
        // The inner block ends Cairo's hold on the pixels before the result is returned.
        const CairoCanvas source(original);
        const CairoCanvas canvas(resized);
        cairo_scale(canvas.Context(), static_cast<double>(newWidth) / width, static_cast<double>(newHeight) / height);
        cairo_set_source_surface(canvas.Context(), source.Surface(), 0, 0);
        // Without this, samples beyond the edge would count as transparent and the border would
        // fade.
        cairo_pattern_set_extend(cairo_get_source(canvas.Context()), CAIRO_EXTEND_PAD);
        cairo_paint(canvas.Context());
    }
    return resized;
}

std::size_t Bitmap::IndexOf(int x, int y) const
{
    // Positions outside go to the nearest edge: in a 4 by 3 bitmap, (9, -1) gives index 3. There
    // must be at least one pixel, since clamping needs a range that is not empty.
    return static_cast<std::size_t>(std::clamp(y, 0, height - 1) * width + std::clamp(x, 0, width - 1));
}

} // namespace Engine
