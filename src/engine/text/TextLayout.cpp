/*
 * Lays text out with Pango, measures it, and paints it with Cairo when a bitmap is wanted. The
 * constructor arranges the text at the size asked for, then shrinks it or breaks words if it does
 * not fit, and measures the ink once the font size is final. Positions are kept as Pango gives
 * them, with y down, and are flipped only in EndOfText and InkArea. A layout is tied to the fonts
 * of the thread that made it, so Rasterise builds a copy when it runs on another one.
 */
#include "engine/text/TextLayout.h"

#include "engine/platform/CPointer.h"
#include "engine/render/art/Bitmap.h"
#include "engine/render/art/CairoCanvas.h"
#include "engine/text/Emoji.h"
#include "engine/text/RichText.h"

#include <pango/pangocairo.h>

#include <cmath>
#include <thread>
#include <unordered_map>

namespace Engine {

namespace {

/// Rounding must not make text overflow the very width that it was measured to need.
constexpr float FIT_TOLERANCE = 0.5f;
// Keeps the font size above zero, whatever the style or the shrinking asks for.
constexpr float SMALLEST_FONT_SIZE = 1;
/// Clear pixels around the ink, so that smooth sampling has something to fade into.
constexpr float INK_MARGIN = 2;

using LayoutIterator = CPointer<PangoLayoutIter, pango_layout_iter_free>;
using Pattern = CPointer<cairo_pattern_t, cairo_pattern_destroy>;

// Pango counts in whole units of 1/1024 pixel, so 1536 units are 1.5 pixels.
float FromPango(int units)
{
    return static_cast<float>(units) / PANGO_SCALE;
}

/// Lays text out without hinting, so that it measures the same at every scale. Each thread has its own fonts.
PangoContext* SharedContext()
{
    // Made on a thread's first call and released when that thread ends. Callers only borrow the
    // pointer and must not release it.
    thread_local const CPointer<PangoContext, g_object_unref> context([] {
        PangoContext* made = pango_font_map_create_context(pango_cairo_font_map_get_default());
        const CPointer<cairo_font_options_t, cairo_font_options_destroy> options(cairo_font_options_create());
        cairo_font_options_set_antialias(options.get(), CAIRO_ANTIALIAS_GRAY);
        cairo_font_options_set_hint_style(options.get(), CAIRO_HINT_STYLE_NONE);
        cairo_font_options_set_hint_metrics(options.get(), CAIRO_HINT_METRICS_OFF);
        pango_cairo_context_set_font_options(made, options.get());
        // Rounded positions would add up to a width that does not grow evenly with the font size.
        pango_context_set_round_glyph_positions(made, false);
        // As the game's languages read, also a sentence that begins with a name in another script.
        pango_context_set_base_dir(made, PANGO_DIRECTION_LTR);
        return made;
    }());
    return context.get();
}

/// "Quicksand Medium" is a family of its own, while "Quicksand Bold" is a family and a weight.
PangoFontDescription* DescribeFont(const std::string& name)
{
    const bool isFamily = pango_font_map_get_family(pango_cairo_font_map_get_default(), name.c_str()) != nullptr;
    // The comma ends the family name, so that Pango does not read its last word as a weight. The
    // caller owns the description.
    return pango_font_description_from_string((isFamily ? name + "," : name).c_str());
}

// The attribute covers the whole text until the caller sets its range, and belongs to the caller
// until it is put into a list.
PangoAttribute* AttributeFor(const RichText::Span& span)
{
    using Kind = RichText::Span::Kind;
    // Clamping comes first because a value above 1 would not fit into 16 bits. 0.5 becomes 32767.
    // Alpha is not passed on.
    const auto channel = [](float value) { return static_cast<guint16>(Clamp01(value) * G_MAXUINT16); };
    switch (span.kind) {
    case Kind::Bold:
        return pango_attr_weight_new(PANGO_WEIGHT_BOLD);
    case Kind::Italic:
        return pango_attr_style_new(PANGO_STYLE_ITALIC);
    case Kind::Underline:
        return pango_attr_underline_new(PANGO_UNDERLINE_SINGLE);
    case Kind::Strike:
        return pango_attr_strikethrough_new(true);
    case Kind::Color:
        return pango_attr_foreground_new(channel(span.color.r), channel(span.color.g), channel(span.color.b));
    case Kind::Size:
        break;
    }
    return pango_attr_scale_new(span.scale);
}

void SetText(PangoLayout* layout, std::string_view text, const TextStyle& style)
{
    // A string_view need not end in a zero, which the -1 in the next call relies on.
    const std::string terminated(text);
    // Invalid bytes are replaced before the tags are read. Doing it afterwards could change the
    // length of the text and shift it against the byte positions in the spans.
    const CPointer<gchar, g_free> valid(g_utf8_make_valid(terminated.c_str(), -1));
    const RichText content = style.rich ? RichText::Parse(valid.get(), style.size) : RichText{valid.get(), {}};

    const CPointer<PangoAttrList, pango_attr_list_unref> attributes(pango_attr_list_new());
    // Otherwise Pango may add a hyphen of its own where it breaks a word.
    pango_attr_list_insert(attributes.get(), pango_attr_insert_hyphens_new(false));
    for (const RichText::Span& span : content.spans) {
        PangoAttribute* attribute = AttributeFor(span);
        attribute->start_index = static_cast<guint>(span.begin);
        attribute->end_index = static_cast<guint>(span.end);
        // The list takes ownership of the attribute, so it is not freed here. The layout in turn
        // keeps its own reference to the list.
        pango_attr_list_insert(attributes.get(), attribute);
    }
    pango_layout_set_text(layout, content.plain.c_str(), -1);
    pango_layout_set_attributes(layout, attributes.get());
}

PangoAlignment ToPango(TextAlignment alignment)
{
    if (alignment == TextAlignment::Center) {
        return PANGO_ALIGN_CENTER;
    }
    return alignment == TextAlignment::Left ? PANGO_ALIGN_LEFT : PANGO_ALIGN_RIGHT;
}

/// Makes the shapes of the letters the current path.
void TraceLetters(cairo_t* cairo, PangoLayout* layout)
{
    const LayoutIterator iterator(pango_layout_get_iter(layout));
    do {
        const PangoGlyphItem* run = pango_layout_iter_get_run_readonly(iterator.get());
        // Pango reports a null run at the end of each line.
        if (run && run->item->analysis.font) {
            PangoRectangle box;
            pango_layout_iter_get_run_extents(iterator.get(), nullptr, &box);
            // The glyph path starts at the current point, so each run is first placed at its left
            // edge on the baseline.
            cairo_move_to(cairo, FromPango(box.x), FromPango(pango_layout_iter_get_baseline(iterator.get())));
            pango_cairo_glyph_string_path(cairo, run->item->analysis.font, run->glyphs);
        }
    } while (pango_layout_iter_next_run(iterator.get()));
}

/// A picture's size is in whole pixels, which gives each text a slightly different scale. With the one they have in
/// common, texts of one size share their glyphs, and the difference lies within the margin. Where it would not, the
/// picture was asked for at a scale of its own.
float CommonScale(float length, float pixels)
{
    constexpr float STEPS_PER_OCTAVE = 4;
    constexpr float MARGIN_PIXELS = 2;
    const float exact = pixels / length;
    // Rounds to the nearest quarter of an octave. For a length of 100 and 142 pixels, the exact
    // 1.42 becomes 1.414, which misses by 0.6 pixels and is taken. For 150 pixels, 1.414 would
    // miss by 8.6, so 1.5 is kept.
    const float common = std::exp2(std::round(std::log2(exact) * STEPS_PER_OCTAVE) / STEPS_PER_OCTAVE);
    return std::abs(common * length - pixels) <= MARGIN_PIXELS ? common : exact;
}

/// The letters widened by the outline, as a mask. It takes far longer than painting them, so the shadow shares it.
Pattern MakeSilhouette(cairo_t* cairo, PangoLayout* layout, float outlineWidth)
{
    cairo_push_group_with_content(cairo, CAIRO_CONTENT_ALPHA);
    TraceLetters(cairo, layout);
    cairo_set_antialias(cairo, CAIRO_ANTIALIAS_FAST);
    cairo_set_line_join(cairo, CAIRO_LINE_JOIN_ROUND);
    // A stroke is centred on the path, so half of its width falls inside the letter and only the
    // other half reaches outwards.
    cairo_set_line_width(cairo, 2 * outlineWidth);
    cairo_stroke_preserve(cairo);
    // Fills what the stroke leaves open inside thick letters. Without an outline, this alone gives
    // the shadow its shape. Popping the group then also undoes the line settings made above.
    cairo_fill(cairo);
    return Pattern(cairo_pop_group(cairo));
}

void PaintSilhouette(cairo_t* cairo, cairo_pattern_t* silhouette, Vec2 offset, Color color)
{
    cairo_save(cairo);
    // The move must come before the mask is applied, since it shifts the silhouette and not just
    // the colour. Saving and restoring keeps it away from what is painted next.
    cairo_translate(cairo, offset.x, offset.y);
    cairo_set_source_rgba(cairo, color.r, color.g, color.b, color.a);
    cairo_mask(cairo, silhouette);
    cairo_restore(cairo);
}

void SetLetterColor(cairo_t* cairo, const TextStyle& style, float capTop, float baseline)
{
    const Color top = style.color;
    if (!style.bottomColor) {
        cairo_set_source_rgba(cairo, top.r, top.g, top.b, top.a);
        return;
    }
    const Color foot = *style.bottomColor;
    // Beyond its two ends a gradient keeps its end colours, so the parts of letters below the
    // baseline are wholly in the bottom colour. Cairo holds its own reference to the pattern after
    // it is set.
    const Pattern fade(cairo_pattern_create_linear(0, capTop, 0, baseline));
    cairo_pattern_add_color_stop_rgba(fade.get(), 0, top.r, top.g, top.b, top.a);
    cairo_pattern_add_color_stop_rgba(fade.get(), 1, foot.r, foot.g, foot.b, foot.a);
    cairo_set_source(cairo, fade.get());
}

void PaintLetters(cairo_t* cairo, PangoLayout* layout, const TextStyle& style, float fontSize)
{
    constexpr float CAP_HEIGHT = 0.7f;
    const LayoutIterator iterator(pango_layout_get_iter(layout));
    do {
        PangoRectangle box;
        pango_layout_iter_get_line_extents(iterator.get(), nullptr, &box);
        const float baseline = FromPango(pango_layout_iter_get_baseline(iterator.get()));
        // The gradient has a fixed place in the layout, so each line needs its own. With a font
        // size of 40 and a baseline at 50, it runs from 22 to 50.
        SetLetterColor(cairo, style, baseline - CAP_HEIGHT * fontSize, baseline);
        cairo_move_to(cairo, FromPango(box.x), baseline);
        pango_cairo_show_layout_line(cairo, pango_layout_iter_get_line_readonly(iterator.get()));
    } while (pango_layout_iter_next_line(iterator.get()));
}

/// The layouts that were asked for lately. When the current generation is full, the one before it is dropped.
class RecentLayouts {
public:
    // Holds everything that a layout is made from, so that equal requests can share one.
    struct Request {
        std::string text;
        TextStyle style;
        TextBounds bounds;

        bool operator==(const Request&) const = default;
    };

    // A layout found in the older generation is entered into the current one again, so what stays
    // in use outlives the next drop. The 513th different request moves the first 512 to `previous`
    // and starts an empty generation.
    std::shared_ptr<const TextLayout> Get(const Request& request)
    {
        if (const auto found = current.find(request); found != current.end()) {
            return found->second;
        }
        const auto older = previous.find(request);
        auto layout = older != previous.end()
                          ? older->second
                          : std::make_shared<const TextLayout>(request.text, request.style, request.bounds);
        if (current.size() >= GENERATION_SIZE) {
            previous = std::exchange(current, {});
        }
        current.emplace(request, layout);
        return layout;
    }

private:
    static constexpr std::size_t GENERATION_SIZE = 512;

    struct Hash {
        // Leaves out the other fields, such as colours and alignment. Requests that differ only
        // there get the same hash and are told apart by operator==.
        std::size_t operator()(const Request& request) const
        {
            return std::hash<std::string>()(request.text) ^
                   std::hash<float>()(request.style.size + request.bounds.width);
        }
    };

    using Generation = std::unordered_map<Request, std::shared_ptr<const TextLayout>, Hash>;

    Generation current;
    Generation previous;
};

} // namespace

// Keeps Pango's types out of the header. Text and bounds are stored so that Rasterise can repeat
// the layout on another thread. The constructor fills these first two members by position and
// leaves the others to their defaults, so a new member belongs behind them.
struct TextLayout::Lines {
    std::string text;
    TextBounds bounds;
    /// The one whose fonts the layout uses.
    std::thread::id thread = std::this_thread::get_id();
    CPointer<PangoLayout, g_object_unref> layout{pango_layout_new(SharedContext())};
    std::vector<Emoji> emoji;
};

std::shared_ptr<const TextLayout> TextLayout::Get(std::string_view text, const TextStyle& style,
                                                  const TextBounds& bounds)
{
    static RecentLayouts recent;
    return recent.Get({std::string(text), style, bounds});
}

TextLayout::TextLayout(std::string_view text, const TextStyle& style, const TextBounds& bounds)
    : style(style), lines(std::make_unique<Lines>(std::string(text), bounds))
{
    PangoLayout* layout = lines->layout.get();
    SetText(layout, text, style);
    // Otherwise Pango would take the direction from the text itself and pass over the one set in
    // the context.
    pango_layout_set_auto_dir(layout, false);
    pango_layout_set_alignment(layout, ToPango(style.alignment));
    pango_layout_set_wrap(layout, PANGO_WRAP_WORD);
    if (style.lineSpacing != 1) {
        pango_layout_set_line_spacing(layout, style.lineSpacing);
    }
    const bool wraps = bounds.wrap && bounds.width > 0;
    if (wraps) {
        // Wraps at half the tolerance and accepts the whole: with a width of 100, lines break at
        // 100.25 and count as fitting up to 100.5.
        pango_layout_set_width(layout, pango_units_from_double(bounds.width + FIT_TOLERANCE / 2));
    }

    Arrange(style.size, bounds);
    // Has to come before words are broken, since a smaller size may let the longest word fit
    // whole.
    if (!fits && bounds.minSize > 0) {
        ShrinkToFit(bounds);
    }
    if (wraps && boxSize.x > bounds.width + FIT_TOLERANCE) {
        // Breaking a word is the last resort.
        pango_layout_set_wrap(layout, PANGO_WRAP_WORD_CHAR);
        Arrange(fontSize, bounds);
        // Arrange has just measured lines that may well fit, but a broken word must still count as
        // not fitting.
        fits = false;
    }
    // Measured while the emoji are still in the layout, as the next step leaves gaps in their
    // place.
    MeasureInk();
    lines->emoji = Emoji::TakeFrom(layout);
}

// Stands here because destroying the unique_ptr needs the complete Lines.
TextLayout::~TextLayout() = default;

int TextLayout::LineCount() const
{
    return pango_layout_get_line_count(lines->layout.get());
}

Vec2 TextLayout::EndOfText() const
{
    const std::string_view text = pango_layout_get_text(lines->layout.get());
    PangoRectangle caret;
    // Pango wants a byte index, and the length of the text is the place after its last character.
    // A caret whose foot is 48 pixels below the top of the box gives a y of -48.
    pango_layout_get_cursor_pos(lines->layout.get(), static_cast<int>(text.size()), &caret, nullptr);
    return {FromPango(caret.x) - boxOrigin.x, boxOrigin.y - FromPango(caret.y + caret.height)};
}

Rect TextLayout::InkArea() const
{
    const Vec2 offset = inkOrigin - boxOrigin;
    // A Rect starts at its lower edge when y points up. Ink that begins 5 pixels below the top of
    // the box and is 40 high starts at -45.
    return {{offset.x, -offset.y - inkSize.y}, inkSize};
}

Bitmap TextLayout::Rasterise(int width, int height) const
{
    if (lines->thread != std::this_thread::get_id()) {
        return TextLayout(lines->text, style, lines->bounds).Rasterise(width, height);
    }
    Bitmap bitmap(width, height);
    {
        const CairoCanvas canvas(bitmap);
        cairo_t* cairo = canvas.Context();
        PangoLayout* layout = lines->layout.get();
        // Takes the scale from the longer side, where rounding to whole pixels matters least.
        const double scale = width > height ? CommonScale(inkSize.x, static_cast<float>(width))
                                            : CommonScale(inkSize.y, static_cast<float>(height));
        cairo_scale(cairo, scale, scale);
        // Cairo applies the latest transform first, so the ink's corner moves to the origin before
        // the scaling.
        cairo_translate(cairo, -inkOrigin.x, -inkOrigin.y);
        if (style.outlineWidth > 0 || style.shadowOffset != Vec2(0)) {
            const Pattern silhouette = MakeSilhouette(cairo, layout, style.outlineWidth);
            if (style.shadowOffset != Vec2(0)) {
                PaintSilhouette(cairo, silhouette.get(), style.shadowOffset * Vec2(1, -1), style.shadowColor);
            }
            if (style.outlineWidth > 0) {
                PaintSilhouette(cairo, silhouette.get(), Vec2(0), style.outlineColor);
            }
        }
        PaintLetters(cairo, layout, style, fontSize);
        for (const Emoji& emoji : lines->emoji) {
            emoji.Paint(cairo);
        }
    }
    return bitmap;
}

void TextLayout::Arrange(float size, const TextBounds& bounds)
{
    fontSize = std::max(size, SMALLEST_FONT_SIZE);
    const CPointer<PangoFontDescription, pango_font_description_free> font(DescribeFont(style.font));
    // An absolute size is in pixels and not in points, so it does not depend on a resolution.
    pango_font_description_set_absolute_size(font.get(), fontSize * PANGO_SCALE);
    pango_layout_set_font_description(lines->layout.get(), font.get());

    PangoRectangle box;
    // Asks for the logical box, which counts line heights and spaces, and not for the ink. Pango
    // lays the text out again here if the font has changed.
    pango_layout_get_extents(lines->layout.get(), nullptr, &box);
    boxOrigin = {FromPango(box.x), FromPango(box.y)};
    boxSize = {FromPango(box.width), FromPango(box.height)};
    const auto within = [](float length, float limit) { return limit <= 0 || length <= limit + FIT_TOLERANCE; };
    fits = within(boxSize.x, bounds.width) && within(boxSize.y, bounds.height);
}

/// Tries whole sizes only, since each new size makes the font system load another font.
void TextLayout::ShrinkToFit(const TextBounds& bounds)
{
    // Halves the range between a size to fall back on and one that is too large. From 40 down to
    // 20, where 27 is the largest that fits, it tries 30, 25, 28 and 27. While the gap is above 1,
    // the rounded middle lies strictly between the two, so the loop ends. A minimum above the
    // style's size never enlarges the text.
    float smallest = std::min(bounds.minSize, style.size);
    float tooLarge = style.size;
    while (tooLarge - smallest > 1) {
        const float middle = std::round((smallest + tooLarge) / 2);
        Arrange(middle, bounds);
        (fits ? smallest : tooLarge) = middle;
    }
    // The last size tried may have been too large, and the minimum itself has not been tried, so
    // `fits` can still turn out false.
    Arrange(smallest, bounds);
}

void TextLayout::MeasureInk()
{
    PangoRectangle ink;
    pango_layout_get_extents(lines->layout.get(), &ink, nullptr);
    // Text without ink, such as spaces, leaves the origin and size of the ink at zero.
    if (ink.width == 0 || ink.height == 0) {
        return;
    }
    const float reach = style.outlineWidth + INK_MARGIN;
    const Vec2 shadow = style.shadowOffset * Vec2(1, -1);
    const Vec2 first = Vec2(FromPango(ink.x), FromPango(ink.y));
    const Vec2 last = first + Vec2(FromPango(ink.width), FromPango(ink.height));
    // The shadow widens only the side that it falls on. With ink from 3.4 to 50.2, an outline of 1
    // and a shadow 4 to the right, the reach is 3 and the picture runs from 0 to 58.
    inkOrigin = glm::floor(first - reach + glm::min(shadow, 0.0f));
    inkSize = glm::ceil(last + reach + glm::max(shadow, 0.0f)) - inkOrigin;
}

} // namespace Engine
