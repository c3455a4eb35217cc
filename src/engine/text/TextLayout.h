#pragma once

#include "engine/render/art/Picture.h"
#include "engine/text/TextStyle.h"

#include <memory>
#include <string_view>

namespace Engine {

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
