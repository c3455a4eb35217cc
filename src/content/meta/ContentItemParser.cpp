/*
 * Resolves a dotted name to a content item in two lookups, first the map by its type name and then
 * the accessor within that map. A failed lookup logs a warning and gives null.
 */
#include "content/meta/ContentItemParser.h"

#include "content/maps/ContentAccessor.h"
#include "engine/core/Log.h"

namespace Tessarine {

IContentItem* ContentItemParser::FromString(std::string_view itemText)
{
    // Splits at the last dot, so "A.B.C" looks for `C` in "Tessarine.A.B".
    const auto lastDot = itemText.rfind('.');
    if (lastDot == std::string_view::npos) {
        return nullptr;
    }
    const std::string typeName = fmt::format("Tessarine.{}", itemText.substr(0, lastDot));
    const std::type_info* map = ContentAccessor::FindMap(typeName);
    if (!map) {
        Engine::Log::Warning("Type does not exist for item parsed type text: {}", typeName);
        return nullptr;
    }
    const std::string_view propertyName = itemText.substr(lastDot + 1);
    const ContentAccessor* accessor = ContentAccessor::Find(*map, propertyName);
    if (!accessor) {
        Engine::Log::Warning("Cannot find property in type: {}::{}", typeName, propertyName);
        return nullptr;
    }
    return accessor->Item();
}

} // namespace Tessarine
