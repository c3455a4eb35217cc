/*
 * Converts TimeSpan and DateTime between tick counts, calendar fields and text. Both Parse methods
 * trim the text and pass one Scanner through the Scan helpers; each helper takes its piece off the
 * front, so the calls must follow the order of the text, and a bad piece or leftover text gives
 * nullopt. In the other direction, ToString cuts a pattern into runs of equal letters for
 * FormatField. Calendar fields are not stored but worked out from the ticks through std::chrono at
 * each call. Sums go through TimeSpan's saturating operators, after which DateTime's constructor
 * clamps them to its own range.
 */
#include "engine/time/DateTime.h"

#include "engine/util/Numbers.h"
#include "engine/util/Text.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>
#include <chrono>
#include <cmath>

namespace Engine {

namespace {

constexpr int LAST_YEAR = 9999;
// A second has 10,000,000 ticks, so a fraction written with exactly seven digits is already a tick
// count.
constexpr int FRACTION_DIGITS = 7;
// Days from the start of year 1 to 1970-01-01: 719162. It shifts between tick days and the days of
// std::chrono, which count from 1970.
constexpr int64_t UNIX_EPOCH_DAY = DateTime::UNIX_EPOCH_TICKS / TimeSpan::TICKS_PER_DAY;

constexpr std::array<std::string_view, 12> MONTH_NAMES = {"January",   "February", "March",    "April",
                                                          "May",       "June",     "July",     "August",
                                                          "September", "October",  "November", "December"};
constexpr std::array<std::string_view, 7> DAY_NAMES = {"Sunday",   "Monday", "Tuesday", "Wednesday",
                                                       "Thursday", "Friday", "Saturday"};

TimeSpan FromUnits(double count, int64_t ticksPerUnit)
{
    return TimeSpan(Numbers::Saturate<int64_t>(std::round(count * static_cast<double>(ticksPerUnit))));
}

TimeSpan Limit(bool negative)
{
    return negative ? TimeSpan::MinValue() : TimeSpan::MaxValue();
}

std::chrono::year_month_day CalendarDate(int64_t ticks)
{
    // A DateTime never holds negative ticks, so the division rounds down to the start of the day.
    return std::chrono::sys_days(std::chrono::days(ticks / TimeSpan::TICKS_PER_DAY - UNIX_EPOCH_DAY));
}

/// Takes the pieces of a date or a span off the front of a text.
class Scanner {
public:
    // Only a view is kept, so the text must outlive the scanner. That is why both Parse methods
    // hold the trimmed string in a local.
    explicit Scanner(std::string_view text) : rest(text) {}

    bool AtEnd() const { return rest.empty(); }

    // Ignores case. On a mismatch nothing is consumed, so callers can try one word after another.
    bool Take(std::string_view word)
    {
        if (!Text::EqualsIgnoreCase(rest.substr(0, word.size()), word)) {
            return false;
        }
        rest.remove_prefix(word.size());
        return true;
    }

    // The search gives npos when only spaces, or nothing, remain; the cap keeps remove_prefix
    // within the text.
    void SkipSpaces() { rest.remove_prefix(std::min(rest.find_first_not_of(' '), rest.size())); }

    std::string_view Digits(std::size_t most = std::string_view::npos)
    {
        const std::string_view digits = rest.substr(0, std::min(rest.find_first_not_of("0123456789"), most));
        rest.remove_prefix(digits.size());
        return digits;
    }

    /// -1 when no number comes next.
    int Number(std::size_t mostDigits = std::string_view::npos)
    {
        return Numbers::ParseInt(Digits(mostDigits)).value_or(-1);
    }

    /// The digits after a decimal point, as ticks.
    int Fraction()
    {
        // Padding on the right gives each digit its place: ".5" becomes "5000000", half a second
        // in ticks. Digits past the seventh are cut off, not rounded.
        std::string digits(Digits());
        digits.resize(FRACTION_DIGITS, '0');
        return Numbers::ParseInt(digits).value_or(0);
    }

private:
    std::string_view rest;
};

/// "H:mm[:ss[.fffffff]]".
std::optional<TimeSpan> ScanTime(Scanner& scanner)
{
    const int hours = scanner.Number();
    // Minutes are required, so a missing colon yields -1, which the range check rejects. Missing
    // seconds or fraction count as 0.
    const int minutes = scanner.Take(":") ? scanner.Number() : -1;
    const int seconds = scanner.Take(":") ? scanner.Number() : 0;
    const int fraction = scanner.Take(".") ? scanner.Fraction() : 0;
    if (hours < 0 || hours > 23 || minutes < 0 || minutes > 59 || seconds < 0 || seconds > 59) {
        return std::nullopt;
    }
    return TimeSpan(hours, minutes, seconds) + TimeSpan(fraction);
}

std::optional<TimeSpan> ScanTimeOfDay(Scanner& scanner)
{
    const std::optional<TimeSpan> time = ScanTime(scanner);
    const TimeSpan noon = TimeSpan::FromHours(12);
    scanner.SkipSpaces();
    // 1:15 PM becomes 13:15, while 12:15 PM is already right and stays. An hour of 13 or more with
    // PM is also left as it is.
    if (time && scanner.Take("PM")) {
        return *time < noon ? *time + noon : *time;
    }
    if (time && scanner.Take("AM")) {
        // The hour after midnight is written as 12, so 12:30 AM becomes 0:30.
        return time->Hours() == 12 ? *time - noon : *time;
    }
    return time;
}

std::optional<DateTime> ScanDate(Scanner& scanner)
{
    // Kept as text because the number of digits, not the value, decides the order of the fields.
    const std::string_view first = scanner.Digits();
    const std::string_view separator = scanner.Take("/") ? "/" : (scanner.Take("-") ? "-" : "");
    const int second = scanner.Number();
    // The second separator must equal the first: "2024-03/05" leaves -1 here and is refused.
    const int third = scanner.Take(separator) ? scanner.Number() : -1;
    const int leading = Numbers::ParseInt(first).value_or(-1);

    const bool yearFirst = first.size() == 4;
    // "2024-03-05" is read as year, month, day; "3/5/2024" puts the third number first and gives
    // the same 5 March.
    const auto [year, month, day] = yearFirst ? std::array{leading, second, third} : std::array{third, leading, second};
    // Checked beforehand because the DateTime constructor throws on a bad date, while parsing
    // reports failure with nullopt.
    if (!DateTime::IsValidDate(year, month, day)) {
        return std::nullopt;
    }
    return DateTime(year, month, day);
}

/// "Z", "+hh", "+hhmm" or "+hh:mm".
std::optional<TimeSpan> ScanZone(Scanner& scanner)
{
    if (scanner.Take("Z") || scanner.Take("GMT") || scanner.Take("UTC")) {
        return TimeSpan::Zero();
    }
    const int sign = scanner.Take("+") ? 1 : (scanner.Take("-") ? -1 : 0);
    // The limit of two digits splits "+0530" into 05 and 30 even without a colon.
    const int hours = scanner.Number(2);
    scanner.Take(":");
    const int minutes = scanner.AtEnd() ? 0 : scanner.Number(2);
    if (sign == 0 || hours < 0 || hours > 14 || minutes < 0 || minutes > 59) {
        return std::nullopt;
    }
    // The sign covers the minutes too: "-03:30" is minus three and a half hours.
    return TimeSpan(hours, minutes, 0) * sign;
}

std::string Padded(int64_t number, std::size_t width)
{
    return fmt::format("{:0{}}", number, width);
}

std::string NumberOrName(int number, std::string_view name, std::size_t width)
{
    // One or two letters give the number, three the first three letters of the name, and more the
    // full name.
    return width < 3 ? Padded(number, width) : std::string(width == 3 ? name.substr(0, 3) : name);
}

/// What a run of `width` equal letters in a pattern stands for.
std::string FormatField(const DateTime& time, char letter, std::size_t width)
{
    switch (letter) {
    case 'y':
        return Padded(width <= 2 ? time.Year() % 100 : time.Year(), width);
    case 'M':
        return NumberOrName(time.Month(), MONTH_NAMES[time.Month() - 1], width);
    case 'd':
        return NumberOrName(time.Day(), DAY_NAMES[static_cast<int>(time.DayOfWeek())], width);
    case 'H':
        return Padded(time.Hour(), width);
    case 'h':
        // Maps 0 to 12, 12 to 12 and 13 to 1, so the clock runs from 12 through 11 without a zero.
        return Padded((time.Hour() + 11) % 12 + 1, width);
    case 'm':
        return Padded(time.Minute(), width);
    case 's':
        return Padded(time.Second(), width);
    case 'f':
        // All seven digits are written first, so leading zeros survive, and then cut without
        // rounding: 1,234,567 ticks as "fff" give "123".
        return Padded(time.Ticks() % TimeSpan::TICKS_PER_SECOND, FRACTION_DIGITS).substr(0, width);
    case 't':
        return std::string(time.Hour() < 12 ? "AM" : "PM").substr(0, width);
    default:
        return std::string(width, letter);
    }
}

} // namespace

TimeSpan::TimeSpan(int days, int hours, int minutes, int seconds, int milliseconds)
{
    // Widening the days to 64 bits first keeps the whole sum from overflowing an int. Parts may
    // exceed their usual range or be negative; only the final product with the ticks can saturate.
    const int64_t totalSeconds = ((int64_t{days} * 24 + hours) * 60 + minutes) * 60 + seconds;
    *this = TimeSpan(TICKS_PER_MILLISECOND) * (totalSeconds * 1000 + milliseconds);
}

TimeSpan TimeSpan::FromDays(double days)
{
    return FromUnits(days, TICKS_PER_DAY);
}

TimeSpan TimeSpan::FromHours(double hours)
{
    return FromUnits(hours, TICKS_PER_HOUR);
}

TimeSpan TimeSpan::FromMinutes(double minutes)
{
    return FromUnits(minutes, TICKS_PER_MINUTE);
}

TimeSpan TimeSpan::FromSeconds(double seconds)
{
    return FromUnits(seconds, TICKS_PER_SECOND);
}

TimeSpan TimeSpan::FromMilliseconds(double milliseconds)
{
    return FromUnits(milliseconds, TICKS_PER_MILLISECOND);
}

TimeSpan TimeSpan::operator+(TimeSpan other) const
{
    int64_t sum = 0;
    // A sum overflows only when both signs agree, so the sign of one operand tells which limit was
    // passed.
    return __builtin_add_overflow(ticks, other.ticks, &sum) ? Limit(other.ticks < 0) : TimeSpan(sum);
}

TimeSpan TimeSpan::operator-(TimeSpan other) const
{
    int64_t difference = 0;
    // Here overflow needs opposite signs, and taking away a positive span passes the lower limit.
    // Negating MinValue() also lands here and gives MaxValue().
    return __builtin_sub_overflow(ticks, other.ticks, &difference) ? Limit(other.ticks > 0) : TimeSpan(difference);
}

TimeSpan TimeSpan::operator*(int64_t factor) const
{
    int64_t product = 0;
    return __builtin_mul_overflow(ticks, factor, &product) ? Limit((ticks < 0) != (factor < 0)) : TimeSpan(product);
}

std::optional<TimeSpan> TimeSpan::Parse(std::string_view text)
{
    const std::string trimmed = Text::Trim(text);
    Scanner scanner(trimmed);
    const int sign = scanner.Take("-") ? -1 : 1;

    const auto colons = std::ranges::count(trimmed, ':');
    // Without colons the number is days. With three, or with a dot before the first colon, days
    // lead, as in "1:02:03:04" and "1.02:30:00"; a dot after a colon starts the fraction instead.
    const bool hasDays = colons == 0 || colons == 3 || trimmed.find('.') < trimmed.find(':');
    const int days = hasDays ? scanner.Number() : 0;
    // The day limit, 10675199, is the whole days in MaxValue(). When a time follows, its separator
    // must be present.
    if (days < 0 || days > MaxValue().Days() || (hasDays && colons > 0 && !scanner.Take(colons == 3 ? ":" : "."))) {
        return std::nullopt;
    }
    const std::optional<TimeSpan> time = colons == 0 ? Zero() : ScanTime(scanner);
    if (!time || !scanner.AtEnd()) {
        return std::nullopt;
    }
    // Each part gets the sign before the sum. "-10675199.02:48:05.4775808" thus reaches MinValue()
    // exactly; a positive sum would saturate one tick short.
    return TimeSpan(days, 0, 0, 0) * sign + *time * sign;
}

std::string TimeSpan::ToString() const
{
    std::string text = ticks < 0 ? "-" : "";
    if (Days() != 0) {
        text += fmt::format("{}.", std::abs(Days()));
    }
    // Division truncates towards zero, so every part of a negative span is zero or negative: minus
    // 90 minutes has hours -1 and minutes -30, written "-01:30:00". Negating the whole span first
    // would fail for MinValue(), which has no positive counterpart.
    text += fmt::format("{:02}:{:02}:{:02}", std::abs(Hours()), std::abs(Minutes()), std::abs(Seconds()));
    if (const int64_t fraction = ticks % TICKS_PER_SECOND; fraction != 0) {
        text += "." + Padded(std::abs(fraction), FRACTION_DIGITS);
    }
    return text;
}

DateTime::DateTime(int year, int month, int day, int hour, int minute, int second, DateTimeKind kind) : kind(kind)
{
    const bool validTime = hour >= 0 && hour < 24 && minute >= 0 && minute < 60 && second >= 0 && second < 60;
    if (!IsValidDate(year, month, day) || !validTime) {
        throw std::out_of_range(fmt::format("No such time: {}-{}-{} {}:{}:{}", year, month, day, hour, minute, second));
    }
    const std::chrono::sys_days date = std::chrono::year(year) / month / day;
    const int64_t days = date.time_since_epoch().count() + UNIX_EPOCH_DAY;
    ticks = days * TimeSpan::TICKS_PER_DAY + TimeSpan(hour, minute, second).Ticks();
}

DateTime DateTime::FromUnixSeconds(double seconds)
{
    // The result is Utc, since the epoch carries that kind and addition keeps it.
    return UnixEpoch().AddSeconds(seconds);
}

int DateTime::DaysInMonth(int year, int month)
{
    // Leap years come from the calendar: February has 29 days in 2024 and 28 in 1900. The month
    // must be 1 to 12.
    return static_cast<int>(static_cast<unsigned>((std::chrono::year(year) / month / std::chrono::last).day()));
}

bool DateTime::IsValidDate(int year, int month, int day)
{
    // The order matters: DaysInMonth is reached only once the month is known to be valid.
    return year >= 1 && year <= LAST_YEAR && month >= 1 && month <= 12 && day >= 1 && day <= DaysInMonth(year, month);
}

std::optional<DateTime> DateTime::Parse(std::string_view text)
{
    const std::string trimmed = Text::Trim(text);
    Scanner scanner(trimmed);
    const std::optional<DateTime> date = ScanDate(scanner);
    // Passes on a failed date as nullopt, and a date alone as its midnight.
    if (!date || scanner.AtEnd()) {
        return date;
    }

    scanner.Take("T");
    scanner.SkipSpaces();
    const std::optional<TimeSpan> time = ScanTimeOfDay(scanner);
    if (!time) {
        return std::nullopt;
    }
    if (scanner.AtEnd()) {
        return *date + *time;
    }

    // Needed after an AM or PM mark, as in "1:00 PM +02:00".
    scanner.SkipSpaces();
    const std::optional<TimeSpan> zone = ScanZone(scanner);
    if (!zone || !scanner.AtEnd()) {
        return std::nullopt;
    }
    // Local time runs ahead of UTC by the offset, so it is subtracted: 2024-01-01 01:00 at +02:00
    // is 2023-12-31 23:00 UTC.
    return (*date + *time - *zone).WithKind(DateTimeKind::Utc);
}

std::string DateTime::ToString() const
{
    return ToString("yyyy-MM-dd HH:mm:ss");
}

std::string DateTime::ToString(std::string_view pattern) const
{
    std::string text;
    bool quoted = false;
    while (!pattern.empty()) {
        const char letter = pattern.front();
        const std::size_t run = std::min(pattern.find_first_not_of(letter), pattern.size());
        if (letter == '\'') {
            // Quotes are never printed. An odd run switches quoting on or off; an even run leaves
            // it unchanged.
            quoted ^= run % 2 == 1;
        } else {
            text += quoted ? std::string(run, letter) : FormatField(*this, letter, run);
        }
        pattern.remove_prefix(run);
    }
    return text;
}

int DateTime::Year() const
{
    return static_cast<int>(CalendarDate(ticks).year());
}

int DateTime::Month() const
{
    return static_cast<int>(static_cast<unsigned>(CalendarDate(ticks).month()));
}

int DateTime::Day() const
{
    return static_cast<int>(static_cast<unsigned>(CalendarDate(ticks).day()));
}

// Day 0 gives 1, Monday; 1970-01-01, day 719162, gives 719163 % 7 = 4, Thursday.
DayOfWeek DateTime::DayOfWeek() const
{
    // Year 1 began on a Monday.
    return static_cast<Engine::DayOfWeek>((ticks / TimeSpan::TICKS_PER_DAY + 1) % 7);
}

int64_t DateTime::ToUnixSeconds() const
{
    // Each count is divided before subtracting, because neither is negative and so both round
    // down. Half a second before 1970 gives -1; subtracting first would give 0.
    return ticks / TimeSpan::TICKS_PER_SECOND - UNIX_EPOCH_TICKS / TimeSpan::TICKS_PER_SECOND;
}

DateTime DateTime::AddMonths(int64_t count) const
{
    constexpr int64_t ALL_MONTHS = LAST_YEAR * 12;
    // Counts months from January of year 1. The clamp prevents overflow, yet a clamped count still
    // lands outside the range from any starting month.
    const int64_t months = (Year() - 1) * 12 + (Month() - 1) + std::clamp(count, -ALL_MONTHS, ALL_MONTHS);
    if (months < 0 || months >= ALL_MONTHS) {
        return (months < 0 ? MinValue() : MaxValue()).WithKind(kind);
    }
    const int year = static_cast<int>(months / 12) + 1;
    const int month = static_cast<int>(months % 12) + 1;
    // 31 January 2024 plus one month is month 24277, so year 2024, month 2, and the day drops to
    // 29. The constructor starts at midnight, so the time of day is added back.
    return DateTime(year, month, std::min(Day(), DaysInMonth(year, month))).WithKind(kind) + TimeOfDay();
}

} // namespace Engine
