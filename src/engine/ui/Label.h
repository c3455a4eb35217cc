#pragma once

#include "engine/text/TextLayout.h"
#include "engine/ui/Alignment.h"
#include "engine/ui/Graphic.h"

namespace Engine {

/// Shows plain or rich text. The text is laid out only when it is drawn or measured.
class Label : public Graphic, public ILayoutSource {
public:
    static void Describe(Fields<Label>& fields);

    const std::string& Text() const { return text; }
    void SetText(std::string_view newText);

    /// A family with an optional weight, such as "Quicksand Medium".
    const std::string& Font() const { return font; }
    void SetFont(const std::string& newFont) { SetAndMark(font, newFont); }
    float FontSize() const { return fontSize; }
    void SetFontSize(float size) { SetAndMark(fontSize, size); }

    /// Rich text reads tags: see TextStyle.
    bool IsRich() const { return rich; }
    bool Wraps() const { return wrap; }

    Color OutlineColor() const { return outlineColor; }
    void SetOutlineColor(Color newColor) { outlineColor = newColor; }

    /// The width of the text when no line is broken. Valid at once, as are the next two.
    float PreferredWidth() const;

    /// The height of the text at the object's present width.
    float PreferredHeight() const;

    /// Whether the text, shrunk if it may, lies within the rectangle.
    bool Fits() const { return Shown().Fits(); }
    /// The font size after any shrinking.
    float ShownFontSize() const { return Shown().FontSize(); }

    /// Blinks a caret after the text, and keeps that end in view.
    void SetCaretShown(bool isShown) { hasCaret = isShown; }

    LayoutSize Measure(Axis axis) const override;
    void Draw(Painter& painter) const override;

private:
    TextStyle Style() const;
    const TextLayout& Shown() const;
    void DrawCaret(Painter& painter, Vec2 foot) const;

    std::string text;
    std::string font = TextStyle().font;
    float fontSize = TextStyle().size;
    /// Text that does not fit shrinks as far as this size; 0 for never.
    float minFontSize = 0;
    float lineSpacing = 1;
    Alignment alignment = Alignment::Center;
    bool wrap = true;
    bool rich = false;
    std::optional<Color> bottomColor;
    float outlineWidth = 0;
    Color outlineColor = Color::Black();
    Vec2 shadowOffset{};
    Color shadowColor = TextStyle().shadowColor;
    bool hasCaret = false;

    mutable std::shared_ptr<const TextLayout> shown;
    mutable TextStyle shownStyle;
    mutable TextBounds shownBounds;
};

} // namespace Engine
