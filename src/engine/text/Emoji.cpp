/*
 * Lifts picture glyphs out of a Pango layout so that they can be painted apart from the text.
 * TakeFrom finds the runs whose font holds PNG images, and TakeGlyphs notes each glyph's image and
 * pixel area, then blanks it in the layout. The layout must therefore be drawn after TakeFrom for
 * the blanks to show. Paint decodes the image at each call.
 */
#include "engine/text/Emoji.h"

#include "engine/platform/CPointer.h"

#include <hb-ot.h>
#include <pango/pangocairo.h>

namespace Engine {

namespace {

Vec2 ToPixels(int x, int y)
{
    return Vec2(x, y) / static_cast<float>(PANGO_SCALE);
}

bool HasPictures(PangoFont* font)
{
    return font && hb_ot_color_has_png(hb_font_get_face(pango_font_get_hb_font(font)));
}

/// Takes the next bytes from the front of a view.
cairo_status_t ReadBytes(void* source, unsigned char* target, unsigned int count)
{
    auto& unread = *static_cast<std::string_view*>(source);
    // A short read is an error, as cairo needs exactly the bytes it asks for.
    if (count > unread.size()) {
        return CAIRO_STATUS_READ_ERROR;
    }
    std::copy_n(unread.begin(), count, target);
    unread.remove_prefix(count);
    return CAIRO_STATUS_SUCCESS;
}

} // namespace

std::vector<Emoji> Emoji::TakeFrom(PangoLayout* layout)
{
    std::vector<Emoji> taken;
    const CPointer<PangoLayoutIter, pango_layout_iter_free> iterator(pango_layout_get_iter(layout));
    do {
        const PangoGlyphItem* run = pango_layout_iter_get_run(iterator.get());
        // Pango gives a null run at the end of each line.
        if (run && HasPictures(run->item->analysis.font)) {
            PangoRectangle box;
            pango_layout_iter_get_run_extents(iterator.get(), nullptr, &box);
            const Vec2 start = ToPixels(box.x, pango_layout_iter_get_baseline(iterator.get()));
            TakeGlyphs(*run->glyphs, run->item->analysis.font, start, taken);
        }
    } while (pango_layout_iter_next_run(iterator.get()));
    return taken;
}

void Emoji::TakeGlyphs(PangoGlyphString& glyphs, PangoFont* font, Vec2 pen, std::vector<Emoji>& taken)
{
    for (PangoGlyphInfo& glyph : std::span(glyphs.glyphs, static_cast<std::size_t>(glyphs.num_glyphs))) {
        PangoRectangle ink;
        pango_font_get_glyph_extents(font, glyph.glyph, &ink, nullptr);
        const PangoGlyphGeometry& geometry = glyph.geometry;

        Emoji& emoji = taken.emplace_back();
        emoji.png.reset(hb_ot_color_glyph_reference_png(pango_font_get_hb_font(font), glyph.glyph), hb_blob_destroy);
        // Ink is measured from the baseline with y downwards, so a glyph above it has a negative
        // ink.y, and this is its top left corner.
        emoji.area.min = pen + ToPixels(geometry.x_offset + ink.x, geometry.y_offset + ink.y);
        emoji.area.size = ToPixels(ink.width, ink.height);

        pen += ToPixels(geometry.width, 0);
        // Blanked only after its image and extents were read. The width stays, so the text that
        // follows does not move.
        glyph.glyph = PANGO_GLYPH_EMPTY;
    }
}

void Emoji::Paint(cairo_t* cairo) const
{
    unsigned int length = 0;
    const char* bytes = hb_blob_get_data(png.get(), &length);
    std::string_view unread(bytes, length);
    const CPointer<cairo_surface_t, cairo_surface_destroy> picture(
        cairo_image_surface_create_from_png_stream(ReadBytes, &unread));
    const Vec2 size(cairo_image_surface_get_width(picture.get()), cairo_image_surface_get_height(picture.get()));
    // A missing or unreadable image gives a surface of width 0, which must not reach the division
    // below.
    if (size.x == 0) {
        return;
    }
    cairo_save(cairo);
    // Moving before scaling keeps the position in layout pixels; a picture 128 wide for an area of
    // 32 is then scaled by 0.25.
    cairo_translate(cairo, area.min.x, area.min.y);
    cairo_scale(cairo, area.size.x / size.x, area.size.y / size.y);
    cairo_set_source_surface(cairo, picture.get(), 0, 0);
    cairo_paint(cairo);
    cairo_restore(cairo);
}

} // namespace Engine
