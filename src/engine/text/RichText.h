#pragma once

#include "engine/core/Math.h"

#include <string>
#include <string_view>
#include <vector>

namespace Engine {

/// Text with its tags taken out, and what they asked for.
struct RichText {
    struct Span {
        enum class Kind { Bold, Italic, Underline, Strike, Color, Size };

        Kind kind = Kind::Bold;
        Color color;
        /// A factor on the size of the text around it.
        float scale = 1;
        /// Byte positions in `plain`.
        std::size_t begin = 0;
        std::size_t end = std::string::npos;
    };

    /// Anything that is not a known tag stays in the text, and a tag that is never closed runs to the end.
    /// `size=N` is measured against `baseSize`.
    static RichText Parse(std::string_view marked, float baseSize);

    std::string plain;
    /// In the order in which they were opened.
    std::vector<Span> spans;
};

} // namespace Engine
