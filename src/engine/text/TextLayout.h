#pragma once

#include "engine/render/art/Picture.h"

#include <memory>
#include <optional>
#include <string>
#include <string_view>

namespace Engine {

enum class TextAlignment { Left, Center, Right };

/// How text looks. Lengths are in text pixels, which are the local units of whatever shows the text.
struct TextStyle {
    /// A family with an optional weight, such as "Quicksand Medium".
    std::string font = "Quicksand Bold";
    float size = 40.0f;
    TextAlignment alignment = TextAlignment::Center;
    /// A factor on the font's own line height.
    float lineSpacing = 1.0f;
    /// Reads the tags b, i, u, s, br, `color=#rrggbb` (or a name) and `size=N` (or N%). Others show as written.
    bool rich = false;

    Color color{1.0f, 1.0f, 1.0f, 1.0f};
    /// When set, each line fades from `color` at its top to this at its foot.
    std::optional<Color> bottomColor;
    /// How far the outline reaches beyond the letters; 0 for none.
    float outlineWidth = 0.0f;
    Color outlineColor{0.0f, 0.0f, 0.0f, 1.0f};
    /// Where the shadow falls, y up; (0, 0) for none.
    Vec2 shadowOffset{0.0f};
    Color shadowColor{0.0f, 0.0f, 0.0f, 0.5f};

    bool operator==(const TextStyle&) const = default;
};

/// The room that text has.
struct TextBounds {
    /// 0 for no limit.
    float width = 0.0f;
    /// 0 for no limit. Matters only for shrinking.
    float height = 0.0f;
    /// Breaks lines at `width`.
    bool wrap = true;
    /// When above 0, the text shrinks until it fits, but not below this size.
    float minSize = 0.0f;

    bool operator==(const TextBounds&) const = default;
};

/// Text broken into lines and measured. It never changes, is shared by all who ask for the same, and becomes pixels
/// only when it is drawn (`Painter::DrawText`).
class TextLayout : public Picture {
public:
    /// Cheap when the same was asked for recently.
    static std::shared_ptr<const TextLayout> Get(std::string_view text, const TextStyle& style,
                                                 const TextBounds& bounds = {});

    TextLayout(std::string_view text, const TextStyle& style, const TextBounds& bounds);
    ~TextLayout() override;

    /// The box around the lines: as wide as the widest, which the others are aligned to. Place it in your own area.
    Vec2 BoxSize() const { return boxSize; }
    /// Whether the box lies within the bounds, with no word broken in two.
    bool Fits() const { return fits; }
    /// The size after shrinking.
    float FontSize() const { return fontSize; }
    int LineCount() const;
    /// The foot of a caret after the last character, from the box's upper left corner, y up.
    Vec2 EndOfText() const;
    /// What the picture covers, outline and shadow included, from the box's upper left corner, y up.
    Rect InkArea() const;

    Kind PictureKind() const override { return Kind::Text; }
    Vec2 Size() const override { return inkSize; }
    Bitmap Rasterise(int width, int height) const override;

private:
    struct Lines;

    void Arrange(float size, const TextBounds& bounds);
    void ShrinkToFit(const TextBounds& bounds);
    void MeasureInk();

    TextStyle style;
    std::unique_ptr<Lines> lines;
    float fontSize = 0.0f;
    bool fits = true;
    // These four are in text pixels, y down.
    Vec2 boxOrigin{0.0f};
    Vec2 boxSize{0.0f};
    Vec2 inkOrigin{0.0f};
    Vec2 inkSize{0.0f};
};

} // namespace Engine
