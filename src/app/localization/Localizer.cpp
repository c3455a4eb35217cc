/*
 * Picks the player's language, builds the table of its texts, and answers from that table and from
 * the native plug-ins. Loading runs from the constructor through MergeTables to Merge, which
 * overwrites by id, so the order of merges decides which text wins. Reading goes through
 * GetLocalizedString. Fitting a name or text works by trial: it is set on the label and measured
 * there.
 */
#include "app/localization/Localizer.h"

#include "app/localization/Language.h"
#include "app/localization/TimeText.h"
#include "app/platform/IPlugIns.h"
#include "app/util/TzvUtil.h"
#include "content/maps/Languages.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/ui/Label.h"
#include "engine/util/Text.h"

namespace Tessarine {
namespace {

namespace Text = Engine::Text;

constexpr int DIGITS_PER_GROUP = 3;

// Wider than the European Union: GB, CH, NO and TR, for instance, also make IsEUCountryCode true.
constexpr std::array EUCountriesList = {"AT", "BE", "BG", "HR", "CY", "CZ", "DK", "EE", "FI", "FR", "DE", "GR",
                                        "HU", "IE", "IT", "LV", "LT", "LU", "MT", "NL", "PL", "PT", "RO", "SK",
                                        "SI", "ES", "SE", "GB", "AL", "AD", "BA", "GE", "XK", "MK", "MD", "MC",
                                        "ME", "SM", "RS", "TR", "VA", "IS", "LI", "NO", "CH"};

const Language& ChooseLanguage(IPlugIns& plugIns)
{
    if (const Language* exact = Languages::GetLanguageFromLocale(plugIns.GetCurrLocaleCode(true))) {
        return *exact;
    }
    // A related language marked onlyUseForExactLocaleMatch is passed over for the default one; no
    // other language with the same code is tried.
    const Language* related = Languages::GetLanguageFromLanguageCode(plugIns.GetCurrLanguageCode());
    if (related && !related->onlyUseForExactLocaleMatch) {
        return *related;
    }
    if (const Language* fallback = Languages::GetLanguageFromLocale(Localizer::LOCALE_DEFAULT)) {
        return *fallback;
    }
    // The result is bound to a reference member, which has no null state, so construction has to
    // fail instead.
    throw std::runtime_error("The list of languages lacks the default one");
}

bool ShowIfItFits(Engine::Label& label, std::string_view text)
{
    // Measuring needs the text on the label, so a failed try stays visible until the caller sets
    // something shorter.
    label.SetText(text);
    return TzvUtil::DoesTextFit(label);
}

} // namespace

Localizer::Localizer(IPlugIns& nativeSide) : plugIns(nativeSide), currentLanguage(ChooseLanguage(nativeSide))
{
    // The default texts must go in first: the current language then overwrites them id by id, and
    // what it lacks stays in the default language.
    MergeTables(LOCALE_DEFAULT);
    if (currentLanguage.LanguageFile != LOCALE_DEFAULT) {
        MergeTables(currentLanguage.LanguageFile);
    }
}

void Localizer::MergeTables(const std::string& languageFile)
{
    // Several files can share this ending. Where two hold the same id, the one listed later wins.
    for (const Engine::AssetFile* file :
         Engine::Resources::Library().FilesEndingIn("strings/" + languageFile + ".json")) {
        Engine::Log::Guard(file->path, [&] { Merge(Engine::ParseJson(file->read())); });
    }
}

void Localizer::Merge(const Engine::Json& table)
{
    for (const auto& [id, text] : table.items()) {
        // A value that is not a string is skipped, and an earlier text for its id stays.
        if (text.is_string()) {
            stringDictionaries[id] = text.get<std::string>();
        }
    }
}

void Localizer::UpdateDictionaryWithEventStrings(const Engine::Json& eventStrings)
{
    if (!eventStrings.is_object()) {
        return;
    }
    auto ownStrings = std::exchange(stringDictionaries, {});
    Merge(eventStrings);
    const auto isInEvent = [&](const auto& entry) { return stringDictionaries.contains(entry.first); };
    // Say the game has ids A and B. An event with A, B and C becomes the whole table. One with
    // only A and C lacks B, so the game's table is swapped back, and map::merge, which does not
    // overwrite, adds C alone: A keeps the game's text.
    if (!std::ranges::all_of(ownStrings, isInEvent)) {
        stringDictionaries.swap(ownStrings);
        stringDictionaries.merge(ownStrings);
    }
}

const std::string& Localizer::CurrentLocale() const
{
    return currentLanguage.locale;
}

std::string Localizer::GetLocalizedString(std::string_view key, const Replacements& replacements) const
{
    const auto found = stringDictionaries.find(key);
    if (found == stringDictionaries.end()) {
        return std::string(MISSING_PREFIX).append(key);
    }
    std::string text = found->second;
    // Each pair works on the result of the one before, so a token inside an inserted value is
    // replaced too if its own pair comes later.
    for (const auto& [token, value] : replacements) {
        text = Text::Replace(text, token, value);
    }
    return text;
}

std::string Localizer::GetTimeString(Engine::TimeSpan span, int maxTimeFields, bool displayZeroFields,
                                     bool forceMinutesOnly) const
{
    return TimeText{maxTimeFields, displayZeroFields, forceMinutesOnly, false}.Write(span, *this);
}

std::string Localizer::GetTimeStringLong(Engine::TimeSpan span, int maxTimeFields, bool displayZeroFields,
                                         bool forceMinutesOnly) const
{
    return TimeText{maxTimeFields, displayZeroFields, forceMinutesOnly, true}.Write(span, *this);
}

std::string Localizer::FormatNumber(int number) const
{
    return plugIns.FormatNumberWithLocaleAwareness(number, DIGITS_PER_GROUP);
}

std::string Localizer::FormatDate(Engine::DateTime date) const
{
    if (!HasString("Date")) {
        return date.ToString("MM/dd/yyyy");
    }
    return GetLocalizedString(
        "Date", {{YEAR, std::to_string(date.Year())}, {MONTH, date.ToString("MM")}, {DAY, date.ToString("dd")}});
}

std::string Localizer::FormatLinkForLocale(std::string_view urlToProcess) const
{
    return Text::Format(urlToProcess, GetCurrentCountryCode());
}

std::string Localizer::GetCurrencySymbol() const
{
    return plugIns.GetCurrencySymbol();
}

std::string Localizer::GetCurrentCountryCode() const
{
    return plugIns.GetCurrCountryCode();
}

std::string Localizer::GetCarrierCountryCode() const
{
    return plugIns.GetCarrierCountryCode();
}

bool Localizer::IsEUCountryCode() const
{
    const std::string code = GetCarrierCountryCode();
    return code.empty() || std::find(EUCountriesList.begin(), EUCountriesList.end(), code) != EUCountriesList.end();
}

bool Localizer::IsGermany() const
{
    const std::string code = GetCarrierCountryCode();
    return code.empty() || Text::ToUpper(code) == "DE";
}

void Localizer::UpdateTextWithLocalizedString(Engine::Label& label, std::string_view key,
                                              const Replacements& replacements) const
{
    UpdateTextWithString(label, GetLocalizedString(key, replacements));
}

void Localizer::UpdateTextWithString(Engine::Label& label, std::string_view newString) const
{
    if (!label.IsRich()) {
        // The lookup starts from the label's present font. After a first call that is the
        // replacement, which would be swapped again if it were itself listed as an original font.
        label.SetFont(GetReplacementFont(label.Font()));
    }
    label.SetText(newString);
}

std::string Localizer::GetReplacementFont(const std::string& font) const
{
    return currentLanguage.GetReplacementFont(font);
}

std::string Localizer::GetAbbreviatedName(const PersonName& person) const
{
    if (person.lastName.empty()) {
        return person.firstName;
    }
    // "Ann" and "lee" give "Ann L".
    return fmt::format("{0} {1}", person.firstName, Text::ToUpper(Text::Left(person.lastName, 1)));
}

void Localizer::FitNameToText(Engine::Label& label, const PersonName& person, bool tryEntireNameFirst) const
{
    if (tryEntireNameFirst && ShowIfItFits(label, person.name)) {
        return;
    }
    if (!ShowIfItFits(label, GetAbbreviatedName(person))) {
        FitStringToText(label, person.firstName);
    }
}

void Localizer::FitStringToText(Engine::Label& label, std::string_view content) const
{
    if (ShowIfItFits(label, content)) {
        return;
    }
    // Drops one character per round: "Anna" is tried as "Anna...", then "Ann...", down to "A...".
    // If even that is too wide, it stays on the label.
    for (std::size_t length = Text::Length(content); length > 0; --length) {
        if (ShowIfItFits(label, fmt::format("{0}{1}", Text::Left(content, length), "..."))) {
            return;
        }
    }
}

} // namespace Tessarine
