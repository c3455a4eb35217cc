#pragma once

#include "engine/util/Text.h"

namespace Tessarine {

/// Escapes a text so that it stays one segment of an address's path, even when it is "..".
inline std::string PathSegment(std::string_view text)
{
    const std::string escaped = Engine::Text::Replace(Engine::Text::UrlEscape(text), "+", "%20");
    return Engine::Text::Replace(escaped, ".", "%2e");
}

} // namespace Tessarine
