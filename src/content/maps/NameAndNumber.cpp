/*
 * Reads a name and an integer from one text and reports malformed text as a DataError.
 */
#include "content/maps/NameAndNumber.h"

#include "engine/core/Json.h"
#include "engine/util/Numbers.h"
#include "engine/util/Text.h"

#include <fmt/format.h>

namespace Tessarine {

NameAndNumber NameAndNumber::Parse(std::string_view text)
{
    const std::vector<std::string> parts = Engine::Text::Split(text, ':');
    // Without a colon there is a single part, so this yields nullopt and shares the error path of
    // an unreadable number.
    const std::optional<int> number = parts.size() > 1 ? Engine::Numbers::ParseInt(parts[1]) : std::nullopt;
    if (!number) {
        throw Engine::DataError(fmt::format("'{}' is not a name, a colon and an integer", text));
    }
    return {Engine::Text::Trim(parts[0]), *number};
}

NameAndNumber NameAndNumber::Read(const Engine::Json& json)
{
    return Parse(json.get<std::string>());
}

} // namespace Tessarine
