#pragma once

#include "content/maps/IContentItem.h"
#include "engine/assets/Asset.h"

#include <vector>

namespace Tessarine {

/// A language that the game speaks.
class Language : public Engine::Asset, public IContentItem {
public:
    /// A font that lacks the language's letters, and the one to use instead.
    struct FontMapping {
        static void Describe(Engine::Fields<FontMapping>& fields);

        std::string originalFont;
        std::string replacementFont;
    };

    static void Describe(Engine::Fields<Language>& fields);

    const std::string& Key() const override { return Name(); }

    /// The font itself when it has no mapping.
    std::string GetReplacementFont(const std::string& font) const;

    /// The language's texts are those of every file strings/<LanguageFile>.json among the assets.
    std::string LanguageFile;
    /// Such as "en-US".
    std::string locale;
    /// Such as "en": tried when no language has the device's locale.
    std::string languageCode;
    bool onlyUseForExactLocaleMatch = false;
    std::vector<FontMapping> fontMapping;
};

} // namespace Tessarine
