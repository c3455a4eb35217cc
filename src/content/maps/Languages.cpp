/*
 * Finds a language by locale or by code with one linear search in list order.
 */
#include "content/maps/Languages.h"

#include <algorithm>

namespace Tessarine {
namespace {

Language* FirstWith(std::string Language::*field, std::string_view value)
{
    const auto& languages = Languages::All()->Items();
    // The member pointer is the projection: it is applied through the Language pointers, which are
    // not null because the map's constructor throws on an empty entry.
    const auto found = std::ranges::find(languages, value, field);
    return found != languages.end() ? *found : nullptr;
}

} // namespace

Language* Languages::GetLanguageFromLocale(std::string_view locale)
{
    return FirstWith(&Language::locale, locale);
}

Language* Languages::GetLanguageFromLanguageCode(std::string_view languageCode)
{
    return FirstWith(&Language::languageCode, languageCode);
}

} // namespace Tessarine
