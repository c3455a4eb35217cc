/*
 * Declares the localizer that keeps its texts in one table in memory, keyed by string id. The
 * constructor picks the language and fills the table; after that only
 * UpdateDictionaryWithEventStrings changes it, and the other public calls are const. Questions
 * about country, currency and number format go to the native side instead.
 */
#pragma once

#include "app/localization/ILocalizer.h"

#include <map>

namespace Tessarine {

class IPlugIns;

/// Chooses the language from the device's locale, once, and holds its texts. An id that the language has not
/// translated yet gets the English text.
class Localizer final : public ILocalizer {
public:
    // Serves both as a locale, the last resort in choosing a language, and as the name of the
    // strings file that is loaded first.
    static constexpr const char* LOCALE_DEFAULT = "en-US";

    explicit Localizer(IPlugIns& nativeSide);

    const Language& CurrentLanguage() const override { return currentLanguage; }
    const std::string& CurrentLocale() const override;

    bool HasString(std::string_view key) const override { return stringDictionaries.contains(key); }
    std::string GetLocalizedString(std::string_view key, const Replacements& replacements = {}) const override;
    std::string GetTimeString(Engine::TimeSpan span, int maxTimeFields, bool displayZeroFields,
                              bool forceMinutesOnly) const override;
    std::string GetTimeStringLong(Engine::TimeSpan span, int maxTimeFields, bool displayZeroFields,
                                  bool forceMinutesOnly) const override;
    std::string FormatNumber(int number) const override;
    std::string FormatDate(Engine::DateTime date) const override;
    std::string FormatLinkForLocale(std::string_view urlToProcess) const override;

    std::string GetCurrencySymbol() const override;
    std::string GetCurrentCountryCode() const override;
    std::string GetCarrierCountryCode() const override;
    bool IsEUCountryCode() const override;
    bool IsGermany() const override;

    void UpdateDictionaryWithEventStrings(const Engine::Json& eventStrings) override;

    void UpdateTextWithLocalizedString(Engine::Label& label, std::string_view key,
                                       const Replacements& replacements) const override;
    void UpdateTextWithString(Engine::Label& label, std::string_view newString) const override;
    std::string GetReplacementFont(const std::string& font) const override;
    std::string GetAbbreviatedName(const PersonName& person) const override;
    void FitNameToText(Engine::Label& label, const PersonName& person, bool tryEntireNameFirst) const override;
    void FitStringToText(Engine::Label& label, std::string_view content) const override;

private:
    void MergeTables(const std::string& languageFile);
    void Merge(const Engine::Json& table);

    // Held by reference, so the native side must outlive the localizer.
    IPlugIns& plugIns;
    // Bound for the localizer's whole life: another language takes a new Localizer, and the
    // language object must outlive this one.
    const Language& currentLanguage;
    // std::less<> lets lookups take a string_view without building a std::string.
    std::map<std::string, std::string, std::less<>> stringDictionaries;
};

} // namespace Tessarine
