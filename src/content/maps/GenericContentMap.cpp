/*
 * Reports a content map's loading failures: a missing list is logged, an empty entry throws.
 */
#include "content/maps/GenericContentMap.h"

#include "engine/core/Log.h"

#include <fmt/format.h>
#include <stdexcept>

namespace Tessarine {

void ContentMapErrors::LogMissingList(std::string_view resource, const std::type_info& list)
{
    const std::string fullName = ContentAccessor::FullNameOf(list);
    // "Tessarine.CounterList" has its last dot at 9, so the text from 10 is kept; without a dot,
    // npos + 1 wraps to 0 and keeps the whole name.
    Engine::Log::Error("Can't load '{}' as '{}'!", resource, fullName.substr(fullName.rfind('.') + 1));
}

void ContentMapErrors::ThrowEmptyEntry(std::string_view resource)
{
    throw std::runtime_error(fmt::format("The content list '{}' has an empty entry", resource));
}

} // namespace Tessarine
