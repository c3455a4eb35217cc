#pragma once

#include "engine/core/JsonFwd.h"
#include "engine/time/DateTime.h"

#include <array>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace Engine {
class Label;
} // namespace Engine

namespace Tessarine {

class Language;

/// Tokens and what they become, applied in order: `{{ILocalizer::COUNT, "3"}}`.
using Replacements = std::vector<std::pair<std::string, std::string>>;

/// The names of a person, such as a friend's profile carries.
struct PersonName {
    std::string name;
    std::string firstName;
    std::string lastName;
};

/// Turns string ids into the player's language, and answers what depends on the player's country.
class ILocalizer {
public:
    static constexpr const char* HAVE = "{HAVE}";
    static constexpr const char* REQUIRED = "{REQUIRED}";
    static constexpr const char* VERSION = "{VERSION}";
    static constexpr const char* TIMESTAMP = "{TIMESTAMP}";
    static constexpr const char* PLAYERID = "{PLAYERID}";
    static constexpr const char* GOALS = "{GOALS}";
    static constexpr const char* LIMITS = "{LIMITS}";
    static constexpr const char* COST = "{COST}";
    static constexpr const char* LEVELNUMBER = "{LEVEL_NUMBER}";
    static constexpr const char* COUNT = "{COUNT}";
    static constexpr const char* COUNT2 = "{COUNT2}";
    static constexpr const char* ITEM_NAME = "{ITEM_NAME}";
    static constexpr const char* TOTAL = "{TOTAL}";
    static constexpr const char* PLAYERNAME = "{PLAYER_NAME}";
    static constexpr const char* ACTION = "{ACTION}";
    static constexpr const char* OBJECT = "{OBJECT}";
    static constexpr const char* DAYSLEFT = "{DAYSLEFT}";
    static constexpr const char* RARITY = "{RARITY}";
    static constexpr const char* CONSTELLATION = "{CONSTELLATION}";
    static constexpr const char* YEAR = "{YEAR}";
    static constexpr const char* MONTH = "{MONTH}";
    static constexpr const char* DAY = "{DAY}";
    static constexpr const char* DAYS = "{DAYS}";
    static constexpr const char* HOURS = "{HOURS}";
    static constexpr const char* MINUTES = "{MINUTES}";
    static constexpr const char* SECONDS = "{SECONDS}";
    static constexpr std::array GOAL_TOKENS = {"{GOAL_TEXT1}", "{GOAL_TEXT2}", "{GOAL_TEXT3}"};
    static constexpr std::array LIMIT_TOKENS = {"{LIMIT_TEXT1}", "{LIMIT_TEXT2}"};

    /// The id of the text that shows HAVE out of REQUIRED.
    static constexpr const char* RATIO_DISPLAY = "RatioDisplay";
    /// What stands before the id in the text of an id that has none.
    static constexpr const char* MISSING_PREFIX = "!!!MISSING: ";

    virtual ~ILocalizer() = default;

    virtual const Language& CurrentLanguage() const = 0;
    virtual const std::string& CurrentLocale() const = 0;

    virtual bool HasString(std::string_view key) const = 0;
    virtual std::string GetLocalizedString(std::string_view key, const Replacements& replacements = {}) const = 0;

    /// "1d 4h": at most `maxTimeFields` units, from the largest that the span reaches.
    virtual std::string GetTimeString(Engine::TimeSpan span, int maxTimeFields = 2, bool displayZeroFields = false,
                                      bool forceMinutesOnly = false) const = 0;
    /// "1 day 4 hours".
    virtual std::string GetTimeStringLong(Engine::TimeSpan span, int maxTimeFields = 2, bool displayZeroFields = false,
                                          bool forceMinutesOnly = false) const = 0;
    virtual std::string FormatNumber(int number) const = 0;
    virtual std::string FormatDate(Engine::DateTime date) const = 0;
    /// Puts the country code in place of each "{0}".
    virtual std::string FormatLinkForLocale(std::string_view urlToProcess) const = 0;

    virtual std::string GetCurrencySymbol() const = 0;
    virtual std::string GetCurrentCountryCode() const = 0;
    virtual std::string GetCarrierCountryCode() const = 0;
    /// Both go by the carrier, and without one they assume the stricter law.
    virtual bool IsEUCountryCode() const = 0;
    virtual bool IsGermany() const = 0;

    /// Replaces the whole table by an event's. One that lacks any of its ids was packed for an older game, and only
    /// adds the texts that the game has not.
    virtual void UpdateDictionaryWithEventStrings(const Engine::Json& eventStrings) = 0;

    virtual void UpdateTextWithLocalizedString(Engine::Label& label, std::string_view key,
                                               const Replacements& replacements = {}) const = 0;
    /// Sets the text, and for a plain label the font that the current language wants.
    virtual void UpdateTextWithString(Engine::Label& label, std::string_view newString) const = 0;
    virtual std::string GetReplacementFont(const std::string& font) const = 0;

    /// The first name and the initial of the last.
    virtual std::string GetAbbreviatedName(const PersonName& person) const = 0;
    /// Shows the longest form of the name that fits.
    virtual void FitNameToText(Engine::Label& label, const PersonName& person, bool tryEntireNameFirst) const = 0;
    /// Shows as much of the content as fits, followed by "..." when it had to be cut.
    virtual void FitStringToText(Engine::Label& label, std::string_view content) const = 0;
};

} // namespace Tessarine
