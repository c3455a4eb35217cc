/*
 * Reads members of untrusted JSON without failing on a missing one. The readers build on each
 * other, down to GetObjectFromDict, whose null stands for absence.
 */
#include "social/GraphJson.h"

#include "engine/core/Json.h"
#include "engine/util/Numbers.h"

namespace Tessarine {

using Engine::Json;

Json GetObjectFromDict(const Json& dict, const char* key)
{
    return dict.contains(key) ? dict[key] : Json();
}

std::optional<std::string> GetStringFromDict(const Json& dict, const char* key)
{
    const Json member = GetObjectFromDict(dict, key);
    // A member that is present but null counts as missing too.
    if (member.is_null()) {
        return std::nullopt;
    }
    return member.is_string() ? member.get<std::string>() : Engine::ToText(member);
}

int GetIntFromDict(const Json& dict, const char* key, int defaultValue)
{
    // Going through text lets the number 5 and the string "5" both give 5.
    return Engine::Numbers::ParseInt(GetStringFromDict(dict, key).value_or("")).value_or(defaultValue);
}

std::optional<std::string> GetCurrencyFromDict(const Json& dict)
{
    // Without the outer object the inner lookup gets null and finds nothing.
    return GetStringFromDict(GetObjectFromDict(dict, "currency"), "user_currency");
}

} // namespace Tessarine
