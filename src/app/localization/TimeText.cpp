/*
 * Writes a time span as localized units or as a plain clock. The unit form turns a run of fields,
 * from the largest one reached, into texts of their own, then puts these into a layout text chosen
 * by their number.
 */
#include "app/localization/TimeText.h"

namespace Tessarine {
namespace {

// Indexes both UNITS and the values in Write, so the order must stay the same in all three,
// largest unit first.
enum Field { Days, Hours, Minutes, Seconds, FieldCount };

/// The token of a unit, and the ids of its texts.
struct Unit {
    const char* token;
    const char* brief;
    const char* singular;
    const char* plural;
};

constexpr std::array<Unit, FieldCount> UNITS = {{
    {ILocalizer::DAYS, "TimeFormat_Days", "TimeFormat_Days_Long", "TimeFormat_Days_Long_Plural"},
    {ILocalizer::HOURS, "TimeFormat_Hours", "TimeFormat_Hours_Long", "TimeFormat_Hours_Long_Plural"},
    {ILocalizer::MINUTES, "TimeFormat_Minutes", "TimeFormat_Minutes_Long", "TimeFormat_Minutes_Long_Plural"},
    {ILocalizer::SECONDS, "TimeFormat_Seconds", "TimeFormat_Seconds_Long", "TimeFormat_Seconds_Long_Plural"},
}};
constexpr std::array TIME_FORMAT_FIELD_COUNTS = {"TimeFormat_1Field", "TimeFormat_2Field", "TimeFormat_3Field",
                                                 "TimeFormat_4Field"};
constexpr std::array TIME_FORMAT_FIELD_COUNTS_LONG = {"TimeFormat_1Field_Long", "TimeFormat_2Field_Long",
                                                      "TimeFormat_3Field_Long", "TimeFormat_4Field_Long"};
constexpr std::array TIME_FORMAT_FIELD_COUNT_VARS = {"{TIMEFIELD1}", "{TIMEFIELD2}", "{TIMEFIELD3}", "{TIMEFIELD4}"};

std::string UnitText(const ILocalizer& localizer, const Unit& unit, std::int64_t value, bool longName)
{
    // Only exactly 1 is singular; 0 takes the plural.
    const char* longId = value == 1 ? unit.singular : unit.plural;
    return localizer.GetLocalizedString(longName ? longId : unit.brief, {{unit.token, std::to_string(value)}});
}

} // namespace

std::string TimeText::Write(Engine::TimeSpan span, const ILocalizer& localizer) const
{
    // Negative spans end here too. Past this point some unit is at least 1, so the search below
    // finds a first field.
    if (span.TotalSeconds() < 1) {
        return UnitText(localizer, UNITS[Seconds], span.Seconds(), false);
    }

    std::array<std::int64_t, FieldCount> values = {span.Days(), span.Hours(), span.Minutes(), span.Seconds()};
    int first = static_cast<int>(std::ranges::find_if(values, [](auto value) { return value >= 1; }) - values.begin());
    if (forceMinutesOnly) {
        // Days and hours fold into the minutes: 1 h 30 min 5 s gives 90. Seconds still follow if
        // maxTimeFields is above 1.
        values[Minutes] = span.Ticks() / Engine::TimeSpan::TICKS_PER_MINUTE;
        first = Minutes;
    }
    const int end = first + std::clamp(maxTimeFields, 1, FieldCount - first);

    Replacements placed;
    for (int field = first; field < end; ++field) {
        // A dropped zero still uses up one of the fields: 1 day 0 hours 4 minutes with a limit of
        // two shows the day alone. With three, the minutes move up into {TIMEFIELD2}, as slots go
        // by what has been placed.
        if (values[field] != 0 || displayZeroFields) {
            placed.emplace_back(TIME_FORMAT_FIELD_COUNT_VARS[placed.size()],
                                UnitText(localizer, UNITS[field], values[field], useLongTimeNames));
        }
    }
    // Reached when forced minutes come to 0 and no seconds are placed, as for 30 s with one field.
    if (placed.empty()) {
        return UnitText(localizer, UNITS[first], 0, useLongTimeNames);
    }
    const auto& layouts = useLongTimeNames ? TIME_FORMAT_FIELD_COUNTS_LONG : TIME_FORMAT_FIELD_COUNTS;
    return localizer.GetLocalizedString(layouts[placed.size() - 1], placed);
}

std::string ClockText(Engine::TimeSpan remaining)
{
    const Engine::TimeSpan shown = std::max(remaining, Engine::TimeSpan());
    // Hours are not cut at a day: 1 day 2 h 3 min 4 s shows as 26:03:04.
    return fmt::format("{:02}:{:02}:{:02}", static_cast<int>(shown.TotalHours()), shown.Minutes(), shown.Seconds());
}

} // namespace Tessarine
