#pragma once

#include "app/localization/Language.h"
#include "content/maps/GenericContentMap.h"

namespace Tessarine {

/// The asset that lists the languages.
class LanguageList : public ContentList<Language> {};

/// The languages that the game speaks.
class Languages : public GenericContentMap<Languages, LanguageList, Language> {
public:
    static constexpr std::string_view ResourceFile = "AllLanguages_List";

    /// The first language with exactly that locale, or null.
    static Language* GetLanguageFromLocale(std::string_view locale);

    /// The first language with exactly that language code, or null.
    static Language* GetLanguageFromLanguageCode(std::string_view languageCode);

    static inline const Slot English{"English"};
    static inline const Slot French{"French"};
    static inline const Slot German{"German"};
    static inline const Slot Italian{"Italian"};
    static inline const Slot Portuguese{"Portuguese"};
    static inline const Slot Spanish{"Spanish"};
};

} // namespace Tessarine
