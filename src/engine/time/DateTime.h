#pragma once

#include <compare>
#include <cstdint>
#include <limits>
#include <optional>
#include <string>
#include <string_view>

namespace Engine {

/// A signed length of time, counted in ticks of 100 ns. Arithmetic saturates at MinValue and MaxValue.
class TimeSpan {
public:
    static constexpr int64_t TICKS_PER_MILLISECOND = 10'000;
    static constexpr int64_t TICKS_PER_SECOND = 1000 * TICKS_PER_MILLISECOND;
    static constexpr int64_t TICKS_PER_MINUTE = 60 * TICKS_PER_SECOND;
    static constexpr int64_t TICKS_PER_HOUR = 60 * TICKS_PER_MINUTE;
    static constexpr int64_t TICKS_PER_DAY = 24 * TICKS_PER_HOUR;

    constexpr TimeSpan() = default;
    constexpr explicit TimeSpan(int64_t ticks) : ticks(ticks) {}
    TimeSpan(int hours, int minutes, int seconds) : TimeSpan(0, hours, minutes, seconds) {}
    TimeSpan(int days, int hours, int minutes, int seconds, int milliseconds = 0);

    static constexpr TimeSpan Zero() { return {}; }
    static constexpr TimeSpan MinValue() { return TimeSpan(std::numeric_limits<int64_t>::min()); }
    static constexpr TimeSpan MaxValue() { return TimeSpan(std::numeric_limits<int64_t>::max()); }
    static constexpr TimeSpan FromTicks(int64_t ticks) { return TimeSpan(ticks); }
    static TimeSpan FromDays(double days);
    static TimeSpan FromHours(double hours);
    static TimeSpan FromMinutes(double minutes);
    static TimeSpan FromSeconds(double seconds);
    static TimeSpan FromMilliseconds(double milliseconds);

    /// Reads "[-]d", "[-][d.]hh:mm[:ss[.fffffff]]" or "[-]d:hh:mm:ss[.fffffff]".
    static std::optional<TimeSpan> Parse(std::string_view text);
    /// "[-][d.]hh:mm:ss[.fffffff]": days and the fraction appear only when they are not zero.
    std::string ToString() const;

    constexpr int64_t Ticks() const { return ticks; }
    constexpr int Days() const { return static_cast<int>(ticks / TICKS_PER_DAY); }
    constexpr int Hours() const { return static_cast<int>(ticks / TICKS_PER_HOUR % 24); }
    constexpr int Minutes() const { return static_cast<int>(ticks / TICKS_PER_MINUTE % 60); }
    constexpr int Seconds() const { return static_cast<int>(ticks / TICKS_PER_SECOND % 60); }

    constexpr double TotalHours() const { return static_cast<double>(ticks) / TICKS_PER_HOUR; }
    constexpr double TotalMinutes() const { return static_cast<double>(ticks) / TICKS_PER_MINUTE; }
    constexpr double TotalSeconds() const { return static_cast<double>(ticks) / TICKS_PER_SECOND; }

    TimeSpan operator+(TimeSpan other) const;
    TimeSpan operator-(TimeSpan other) const;
    TimeSpan operator*(int64_t factor) const;
    TimeSpan operator-() const { return Zero() - *this; }
    TimeSpan& operator+=(TimeSpan other) { return *this = *this + other; }
    TimeSpan& operator-=(TimeSpan other) { return *this = *this - other; }
    constexpr auto operator<=>(const TimeSpan&) const = default;

private:
    int64_t ticks = 0;
};

enum class DateTimeKind { Unspecified, Utc, Local };
enum class DayOfWeek { Sunday, Monday, Tuesday, Wednesday, Thursday, Friday, Saturday };

/// A calendar date and time between the years 1 and 9999, counted in ticks of 100 ns from the start of year 1.
/// The kind is only a label: comparison and subtraction ignore it. Arithmetic saturates at MinValue and MaxValue.
class DateTime {
public:
    static constexpr int64_t MAX_TICKS = 3'155'378'975'999'999'999;
    static constexpr int64_t UNIX_EPOCH_TICKS = 621'355'968'000'000'000;

    constexpr DateTime() = default;
    constexpr explicit DateTime(int64_t ticks, DateTimeKind kind = DateTimeKind::Unspecified)
        : ticks(ticks < 0 ? 0 : (ticks > MAX_TICKS ? MAX_TICKS : ticks)), kind(kind)
    {
    }
    /// Throws std::out_of_range for a date or time that does not exist.
    DateTime(int year, int month, int day, int hour = 0, int minute = 0, int second = 0,
             DateTimeKind kind = DateTimeKind::Unspecified);

    static constexpr DateTime MinValue() { return {}; }
    static constexpr DateTime MaxValue() { return DateTime(MAX_TICKS); }
    static constexpr DateTime UnixEpoch() { return DateTime(UNIX_EPOCH_TICKS, DateTimeKind::Utc); }
    static DateTime FromUnixSeconds(double seconds);

    static int DaysInMonth(int year, int month);
    static bool IsValidDate(int year, int month, int day);

    /// Reads "yyyy-MM-dd", "yyyy/MM/dd" or "M/d/yyyy", then optionally a time "H:mm[:ss[.fffffff]] [AM|PM]" after a
    /// space or "T". A closing "Z" or "+hh:mm" gives the UTC moment; otherwise nothing is shifted and the kind is
    /// Unspecified.
    static std::optional<DateTime> Parse(std::string_view text);
    /// The one form used in saved data, "yyyy-MM-dd HH:mm:ss", whatever the kind.
    std::string ToString() const;
    /// Fills in yyyy yy MMMM MMM MM M dddd ddd dd d HH H hh h mm m ss s f..fffffff tt (English names). Other letters,
    /// and anything between single quotes, are copied.
    std::string ToString(std::string_view pattern) const;

    constexpr int64_t Ticks() const { return ticks; }
    constexpr DateTimeKind Kind() const { return kind; }
    constexpr DateTime WithKind(DateTimeKind newKind) const { return DateTime(ticks, newKind); }

    int Year() const;
    int Month() const;
    int Day() const;
    Engine::DayOfWeek DayOfWeek() const;
    constexpr int Hour() const { return TimeOfDay().Hours(); }
    constexpr int Minute() const { return TimeOfDay().Minutes(); }
    constexpr int Second() const { return TimeOfDay().Seconds(); }
    constexpr TimeSpan TimeOfDay() const { return TimeSpan(ticks % TimeSpan::TICKS_PER_DAY); }
    /// Midnight at the start of this day.
    constexpr DateTime Date() const { return DateTime(ticks - TimeOfDay().Ticks(), kind); }

    /// Whole seconds since 1970, rounded down; no zone is applied.
    int64_t ToUnixSeconds() const;

    DateTime AddTicks(int64_t count) const { return *this + TimeSpan(count); }
    DateTime AddSeconds(double count) const { return *this + TimeSpan::FromSeconds(count); }
    DateTime AddMinutes(double count) const { return *this + TimeSpan::FromMinutes(count); }
    DateTime AddHours(double count) const { return *this + TimeSpan::FromHours(count); }
    DateTime AddDays(double count) const { return *this + TimeSpan::FromDays(count); }
    /// A day that the new month lacks becomes that month's last day.
    DateTime AddMonths(int64_t count) const;
    DateTime AddYears(int count) const { return AddMonths(int64_t{12} * count); }

    DateTime operator+(TimeSpan span) const { return DateTime((TimeSpan(ticks) + span).Ticks(), kind); }
    DateTime operator-(TimeSpan span) const { return DateTime((TimeSpan(ticks) - span).Ticks(), kind); }
    DateTime& operator+=(TimeSpan span) { return *this = *this + span; }
    DateTime& operator-=(TimeSpan span) { return *this = *this - span; }
    constexpr TimeSpan operator-(DateTime other) const { return TimeSpan(ticks - other.ticks); }
    constexpr bool operator==(const DateTime& other) const { return ticks == other.ticks; }
    constexpr auto operator<=>(const DateTime& other) const { return ticks <=> other.ticks; }

private:
    int64_t ticks = 0;
    DateTimeKind kind = DateTimeKind::Unspecified;
};

} // namespace Engine
