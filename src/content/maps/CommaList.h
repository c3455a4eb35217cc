#pragma once

#include "engine/util/Text.h"

#include <string_view>
#include <vector>

namespace Tessarine {

/// Splits a text at every comma and parses each piece, trimmed. Empty pieces are parsed too.
template <class Parse>
auto ParseCommaList(std::string_view text, Parse parse)
{
    std::vector<decltype(parse(text))> values;
    for (const std::string& piece : Engine::Text::Split(text, ',')) {
        values.push_back(parse(Engine::Text::Trim(piece)));
    }
    return values;
}

} // namespace Tessarine
