#pragma once

#include <optional>
#include <string>
#include <string_view>

#include <nlohmann/json.hpp>

#include "engine/core/JsonFwd.h"

namespace Engine {

/// Throws a std::exception that tells where the text is malformed. Absurdly deep nesting counts as malformed.
Json ParseJson(std::string_view text);

/// Nothing when the text is malformed.
std::optional<Json> TryParseJson(std::string_view text);

/// Compact text with everything beyond ASCII escaped. Never throws, whatever bytes the strings hold.
std::string ToText(const Json& value);

} // namespace Engine
