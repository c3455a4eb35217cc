/*
 * Registers a statistic's fields and joins its counter's key, lifetime and track into a key of its
 * own.
 */
#include "content/items/StatDescription.h"

#include <fmt/format.h>

namespace Tessarine {

void StatDescription::Describe(Engine::Fields<StatDescription>& fields)
{
    fields.Add("_Counter", &StatDescription::counter);
    fields.Add("_Lifetime", &StatDescription::lifetime);
    fields.Add("_TrackAs", &StatDescription::trackAs);
}

const std::string& StatDescription::Key() const
{
    static const std::string withoutCounter = "null";
    if (!counter) {
        return withoutCounter;
    }
    // Built on first use and then kept, so later changes to the counter's key, lifetime or track
    // do not alter it.
    if (key.empty()) {
        key = fmt::format("{}{}{}", counter->Key(), Engine::EnumName(lifetime), Engine::EnumName(trackAs));
    }
    return key;
}

} // namespace Tessarine
