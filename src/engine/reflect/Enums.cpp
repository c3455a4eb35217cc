/*
 * Turns the compiler's spelling of a list of enum values into a table searched by value or by
 * name.
 */
#include "engine/reflect/Enums.h"

#include "engine/util/Text.h"

namespace Engine {

EnumTable::EnumTable(std::string_view signature)
{
    // The signature ends in "{(Kind)-1, Kind::First, Kind::Second, (Kind)2, ...}]".
    constexpr std::string_view OPENING = "= {";
    const size_t begin = signature.find(OPENING) + OPENING.size();
    // EnumSignature() begins its list at -1. Nameless items, which start with a parenthesis, are
    // skipped but still counted, so First is 0 and Second 1.
    int value = -1;
    for (const std::string& item : Text::Split(signature.substr(begin, signature.rfind('}') - begin), ", ")) {
        if (!item.starts_with('(')) {
            entries.push_back({value, item.substr(item.rfind(':') + 1)});
        }
        ++value;
    }
}

std::string EnumTable::NameOf(long long value) const
{
    const auto found = std::ranges::find(entries, value, &Entry::value);
    return found != entries.end() ? found->name : std::to_string(value);
}

std::optional<int> EnumTable::ValueOf(std::string_view name) const
{
    const auto found = std::ranges::find(entries, name, &Entry::name);
    return found != entries.end() ? std::optional(found->value) : std::nullopt;
}

} // namespace Engine
