/*
 * Lays out text on demand and draws it, with an optional caret, in the object's rectangle. Drawing
 * and the fit queries share one cached layout, made for the present size and style; the preferred
 * sizes ask for layouts with other bounds and leave that cache alone. Alignment across is part of
 * the text style, while the block as a whole is placed when it is drawn.
 */
#include "engine/ui/Label.h"

#include <cmath>

#include "engine/render/Painter.h"
#include "engine/scene/Time.h"

namespace Engine {

namespace {

constexpr double CARET_BLINK_SECONDS = 1;
constexpr float CARET_WIDTH = 4;

TextAlignment HorizontalPartOf(Alignment alignment)
{
    constexpr TextAlignment COLUMNS[] = {TextAlignment::Left, TextAlignment::Center, TextAlignment::Right};
    // Relies on the alignments being numbered row by row, three to a row: 5 % 3 is 2, the right
    // column.
    return COLUMNS[static_cast<int>(alignment) % 3];
}

} // namespace

void Label::Describe(Fields<Label>& fields)
{
    fields.Base<Graphic>();
    fields.Property("text", &Label::Text, &Label::SetText);
    fields.Add("font", &Label::font);
    fields.Property("fontSize", &Label::FontSize, &Label::SetFontSize);
    fields.Add("minFontSize", &Label::minFontSize);
    fields.Add("lineSpacing", &Label::lineSpacing);
    fields.Add("alignment", &Label::alignment);
    fields.Add("wrap", &Label::wrap);
    fields.Add("rich", &Label::rich);
    fields.Add("bottomColor", &Label::bottomColor);
    fields.Add("outlineWidth", &Label::outlineWidth);
    fields.Add("outlineColor", &Label::outlineColor);
    fields.Add("shadowOffset", &Label::shadowOffset);
    fields.Add("shadowColor", &Label::shadowColor);
}

void Label::SetText(std::string_view newText)
{
    if (text != newText) {
        text = newText;
        // The text is not among the things Shown compares, so the cached layout has to be dropped
        // here.
        shown.reset();
        MarkLayoutDirty();
    }
}

TextStyle Label::Style() const
{
    // Alpha is left to the painter, so that a fade draws the same picture in every frame.
    return {.font = font,
            .size = fontSize,
            .alignment = HorizontalPartOf(alignment),
            .lineSpacing = lineSpacing,
            .rich = rich,
            .color = GetColor().WithAlpha(1),
            .bottomColor = bottomColor,
            .outlineWidth = outlineWidth,
            .outlineColor = outlineColor,
            .shadowOffset = shadowOffset,
            .shadowColor = shadowColor};
}

const TextLayout& Label::Shown() const
{
    const Vec2 room = glm::max(Owner().Size(), Vec2(0));
    const TextBounds bounds{room.x, room.y, wrap, minFontSize};
    const TextStyle style = Style();
    // Size and style are compared by value at each use, so setters such as SetOutlineColor need
    // not reset the cache.
    if (!shown || bounds != shownBounds || style != shownStyle) {
        shown = TextLayout::Get(text, style, bounds);
        shownStyle = style;
        shownBounds = bounds;
    }
    return *shown;
}

float Label::PreferredWidth() const
{
    return std::ceil(TextLayout::Get(text, Style())->BoxSize().x);
}

float Label::PreferredHeight() const
{
    // No height or smallest font size is given, so neither the object's present height nor
    // minFontSize affects the answer.
    const TextBounds bounds{.width = std::max(Owner().Size().x, 0.0f), .wrap = wrap};
    return std::ceil(TextLayout::Get(text, Style(), bounds)->BoxSize().y);
}

LayoutSize Label::Measure(Axis axis) const
{
    return {0, axis == AxisX ? PreferredWidth() : PreferredHeight(), -1};
}

void Label::Draw(Painter& painter) const
{
    // With a caret, even empty text is laid out, as the layout says where the caret goes.
    if (text.empty() && !hasCaret) {
        return;
    }
    const TextLayout& layout = Shown();
    const Rect area = Owner().LocalRect();
    const Vec2 spare = area.size - layout.BoxSize();
    const Vec2 before = spare * SpareBefore(alignment);
    // Text 130 wide in a room of 100 leaves a spare of -30. With a caret, the start then moves at
    // least 30 to the left, which brings the end of the text into view. Text that fits stays where
    // its alignment puts it.
    const Vec2 topLeft{area.min.x + (hasCaret ? std::min(before.x, spare.x) : before.x), area.Max().y - before.y};
    painter.DrawText(layout, topLeft, Color::White().WithAlpha(Alpha()));
    if (hasCaret) {
        DrawCaret(painter, topLeft + layout.EndOfText());
    }
}

void Label::DrawCaret(Painter& painter, Vec2 foot) const
{
    // Shown for the first half of each period, on a clock that ignores time scaling.
    if (std::fmod(Time::UnscaledNow(), CARET_BLINK_SECONDS) < CARET_BLINK_SECONDS / 2) {
        painter.FillRect({foot + Vec2(CARET_WIDTH / 2), {CARET_WIDTH, fontSize}}, GetColor());
    }
}

} // namespace Engine
