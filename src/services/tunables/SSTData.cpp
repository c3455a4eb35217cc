/*
 * Turns the text of the tunables file into four typed lists plus one list of names. Parse hands
 * each member to ReadUnits, which checks every entry with Holds before converting it. A bad entry
 * costs only itself, while a member of the wrong shape costs the whole file.
 */
#include "services/tunables/SSTData.h"

#include "engine/core/Json.h"
#include "engine/core/Log.h"

#include <cmath>
#include <limits>

namespace Tessarine {
namespace {

using Engine::Json;

template <class T>
bool Holds(const Json& value)
{
    if constexpr (std::is_same_v<T, std::string>) {
        return value.is_string();
    } else if constexpr (std::is_same_v<T, bool>) {
        return value.is_boolean();
    } else {
        using Limits = std::numeric_limits<T>;
        if (!value.is_number()) {
            return false;
        }
        // Compared as a double, so that the range is tested before any narrowing. For an int, 3.0
        // passes, while 3.5 and 3000000000 do not.
        const auto number = value.get<double>();
        const bool inRange = number >= Limits::lowest() && number <= Limits::max();
        return inRange && (!Limits::is_integer || number == std::trunc(number));
    }
}

template <class T>
bool ReadUnits(Json& entries, std::vector<SSTDataUnit<T>>& units, std::vector<std::string>& keys)
{
    if (!entries.is_array()) {
        // An absent member reads as null and counts as an empty list; anything else that is no
        // array fails.
        return entries.is_null();
    }
    for (Json& entry : entries) {
        if (!entry.is_object() || !entry["name"].is_string()) {
            continue;
        }
        const auto name = entry["name"].get<std::string>();
        if (Holds<T>(entry["value"])) {
            units.push_back({name, entry["value"].get<T>()});
            // Added together with the unit, so a rejected entry leaves no name behind. A name used
            // in two arrays appears twice.
            keys.push_back(name);
        } else {
            Engine::Log::Warning("The tunable '{}' has a value of the wrong type and is ignored", name);
        }
    }
    return true;
}

} // namespace

std::optional<SSTData> SSTData::Parse(std::string_view body)
{
    std::optional<Json> file = Engine::TryParseJson(body);
    if (!file || !file->is_object()) {
        return std::nullopt;
    }
    SSTData data;
    const bool wellFormed = ReadUnits((*file)["StringProperties"], data.StringProperties, data.Keys) &&
                            ReadUnits((*file)["IntProperties"], data.IntProperties, data.Keys) &&
                            ReadUnits((*file)["BoolProperties"], data.BoolProperties, data.Keys) &&
                            ReadUnits((*file)["FloatProperties"], data.FloatProperties, data.Keys);
    return wellFormed ? std::optional(std::move(data)) : std::nullopt;
}

} // namespace Tessarine
