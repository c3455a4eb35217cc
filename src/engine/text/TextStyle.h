#pragma once

#include "engine/core/Math.h"

#include <optional>
#include <string>

namespace Engine {

template <class T>
class Fields;

enum class TextAlignment { Left, Center, Right };

/// How text looks. Lengths are in text pixels, which are the local units of whatever shows the text.
struct TextStyle {
    static void Describe(Fields<TextStyle>& fields);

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
    static void Describe(Fields<TextBounds>& fields);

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

} // namespace Engine
