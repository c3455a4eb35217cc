/*
 * Looks up and converts JSON members, answering null, empty or zero instead of failing. TextOf and
 * ListOf both go through MemberOf, so one lookup decides what counts as absent.
 */
#include "app/net/JsonMembers.h"

#include "engine/core/Json.h"
#include "engine/util/Numbers.h"

namespace Tessarine {

using Engine::Json;

const Json& MemberOf(const Json& table, std::string_view key)
{
    // Static, because the function returns a reference, which must still be valid after the call.
    static const Json absent;
    const auto found = table.find(key);
    // A found member is returned by reference into the table, so it must not be used after the
    // table is gone.
    return found == table.end() ? absent : *found;
}

std::optional<std::string> TextOf(const Json& table, std::string_view key)
{
    const Json& member = MemberOf(table, key);
    return member.is_string() ? std::optional(member.get<std::string>()) : std::nullopt;
}

const Json& ListOf(const Json& table, std::string_view key)
{
    static const Json empty = Json::array();
    const Json& member = MemberOf(table, key);
    return member.is_array() ? member : empty;
}

Json DecodeTable(std::string_view text)
{
    std::optional<Json> decoded = Engine::TryParseJson(text);
    // A valid text such as "[1]" decodes to an array, and so gives null just as a broken one does.
    return decoded && decoded->is_object() ? std::move(*decoded) : Json();
}

std::string TextFormOf(const Json& value)
{
    return value.is_string() ? value.get<std::string>() : Engine::ToText(value);
}

int WholeNumberOf(const Json& value)
{
    return value.is_number() ? Engine::Numbers::RoundToInt(value.get<double>()) : 0;
}

} // namespace Tessarine
