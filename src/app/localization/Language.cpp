/*
 * Binds a language's data fields by name and looks up replacement fonts in its mapping list.
 */
#include "app/localization/Language.h"

namespace Tessarine {

void Language::FontMapping::Describe(Engine::Fields<FontMapping>& fields)
{
    fields.Add("originalFont", &FontMapping::originalFont);
    fields.Add("replacementFont", &FontMapping::replacementFont);
}

void Language::Describe(Engine::Fields<Language>& fields)
{
    fields.Add("LanguageFile", &Language::LanguageFile);
    fields.Add("locale", &Language::locale);
    fields.Add("languageCode", &Language::languageCode);
    fields.Add("onlyUseForExactLocaleMatch", &Language::onlyUseForExactLocaleMatch);
    fields.Add("fontMapping", &Language::fontMapping);
}

std::string Language::GetReplacementFont(const std::string& font) const
{
    // The first match wins, so a second mapping for the same original font has no effect. Names
    // must be equal to the letter, case included.
    const auto found = std::ranges::find(fontMapping, font, &FontMapping::originalFont);
    return found == fontMapping.end() ? font : found->replacementFont;
}

} // namespace Tessarine
