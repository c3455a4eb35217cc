/*
 * Parses, rounds and prints numbers. Parsing goes through one template around std::from_chars.
 * Formatting by a pattern takes three steps: Decimal turns the value into digits, ReadPattern
 * turns the pattern into a Layout, and Write rounds the digits and assembles the text. Empty
 * patterns, hex and values that are not finite branch off before those steps.
 */
#include "engine/util/Numbers.h"

#include "engine/util/Text.h"

#include <fmt/format.h>

#include <algorithm>
#include <charconv>
#include <cmath>

namespace Engine::Numbers {

namespace {

constexpr int DOUBLE_DIGITS = 15;
constexpr int FLOAT_DIGITS = 7;
constexpr int MOST_PATTERN_DIGITS = 99;

template <class Number>
std::optional<Number> Parse(std::string_view text)
{
    const std::string trimmed = Text::Trim(text);
    // from_chars accepts a minus but no plus, so a plus is skipped here. "+-5" keeps its plus and
    // fails, instead of reading as -5.
    const bool plusSign = trimmed.starts_with('+') && !trimmed.starts_with("+-");
    const char* end = trimmed.data() + trimmed.size();
    Number number{};
    const auto [stop, error] = std::from_chars(trimmed.data() + (plusSign ? 1 : 0), end, number);
    // Stopping short of the end means that something follows the number, as in "12px", and gives
    // nothing.
    return error == std::errc() && stop == end ? std::optional(number) : std::nullopt;
}

std::string Significant(double value, int digits)
{
    if (std::isnan(value)) {
        return "NaN";
    }
    if (std::isinf(value)) {
        return value > 0 ? "Infinity" : "-Infinity";
    }
    // Negative zero compares equal to 0 and so loses its sign here.
    return value == 0 ? "0" : fmt::format("{:.{}G}", value, digits);
}

/// A number as decimal digits, so that it rounds as it reads: 1.005 to two places is 1.01.
struct Decimal {
    bool negative = false;
    std::string digits;
    /// How many of the digits stand before the point.
    int wholeCount = 0;

    static Decimal From(double value)
    {
        // Fifteen significant digits hide the binary error: 1.005 is stored slightly too low, but
        // reads 1.00500000000000 here and so rounds up to 1.01.
        const std::string scientific = fmt::format("{:.{}e}", std::abs(value), DOUBLE_DIGITS - 1);
        const std::size_t exponentAt = scientific.find('e');
        // The exponent plus one counts the digits before the point: 1234.5 has exponent 3, so 4.
        // For 0.05 it is -1, which becomes one leading zero and a count of 0.
        const int wholeCount = ParseInt(scientific.substr(exponentAt + 1)).value_or(0) + 1;
        const std::string leadingZeros(std::max(-wholeCount, 0), '0');
        const std::string digits = Text::Replace(scientific.substr(0, exponentAt), ".", "");
        return {value < 0, leadingZeros + digits, std::max(wholeCount, 0)};
    }

    static Decimal From(int64_t value)
    {
        // The sign is cut from the text because negating the lowest int64_t would overflow.
        const std::string digits = Text::TrimStart(std::to_string(value), "-");
        return {value < 0, digits, static_cast<int>(digits.size())};
    }

    /// Halves go away from zero.
    void RoundTo(int decimals)
    {
        const std::size_t kept = wholeCount + decimals;
        bool carry = kept < digits.size() && digits[kept] >= '5';
        // Cuts the surplus or pads with zeros, so that Write can split the digits at wholeCount.
        // The deciding digit had to be read before this.
        digits.resize(kept, '0');
        for (auto digit = digits.rbegin(); carry && digit != digits.rend(); ++digit) {
            carry = *digit == '9';
            *digit = carry ? '0' : static_cast<char>(*digit + 1);
        }
        // The carry ran past the first digit: 9.99 to one place keeps "99", turns it into "00" and
        // ends as "100" with two whole digits, 10.0.
        if (carry) {
            digits.insert(0, "1");
            ++wholeCount;
        }
        // Drops the sign of what rounded to nothing: -0.4 to no places is "0", not "-0".
        negative = negative && digits.find_first_not_of('0') != std::string::npos;
    }
};

/// What a pattern asks for.
struct Layout {
    std::string prefix;
    std::string suffix;
    int leastWhole = 1;
    int leastDecimals = 0;
    int mostDecimals = 0;
    bool grouped = false;
};

Layout ReadPicture(std::string_view pattern)
{
    const std::size_t first = std::min(pattern.find_first_of("0#."), pattern.size());
    // Without a digit mark, npos + 1 wraps to 0 and first is the pattern's size, so the whole
    // pattern becomes the prefix.
    const std::size_t last = std::max(pattern.find_last_of("0#") + 1, first);
    const std::string_view picture = pattern.substr(first, last - first);
    const std::string_view whole = picture.substr(0, picture.find('.'));
    const std::string_view decimals = picture.substr(std::min(whole.size() + 1, picture.size()));
    // "$#,##0.00 net" gives prefix "$", suffix " net", one whole digit at least, two decimals and
    // grouping, so 1234.5 reads "$1,234.50 net".
    return {.prefix = std::string(pattern.substr(0, first)),
            .suffix = std::string(pattern.substr(last)),
            .leastWhole = static_cast<int>(std::ranges::count(whole, '0')),
            .leastDecimals = static_cast<int>(std::ranges::count(decimals, '0')),
            .mostDecimals = static_cast<int>(decimals.size()),
            .grouped = Text::Contains(whole, ",")};
}

/// The count after a pattern's letter; nothing when the pattern is not a letter and a count.
std::optional<int> DigitCount(std::string_view pattern, int fallback)
{
    // The pattern must not be empty, since substr(1) would throw; both formatting functions deal
    // with an empty one first.
    const std::optional<int> count = pattern.size() == 1 ? fallback : ParseInt(pattern.substr(1));
    return count && *count >= 0 && *count <= MOST_PATTERN_DIGITS ? count : std::nullopt;
}

Layout ReadPattern(std::string_view pattern)
{
    const std::string letter = Text::ToUpper(pattern.substr(0, 1));
    const std::optional<int> count = DigitCount(pattern, letter == "D" ? 1 : 2);
    // A picture such as "00" also yields a count, so the letter has to be checked too.
    if (!count || !Text::Contains("DFNP", letter)) {
        return ReadPicture(pattern);
    }
    Layout layout;
    if (letter == "D") {
        layout.leastWhole = std::max(*count, 1);
        return layout;
    }
    layout.leastDecimals = layout.mostDecimals = *count;
    layout.grouped = letter != "F";
    layout.suffix = letter == "P" ? "%" : "";
    return layout;
}

std::string Write(Decimal number, const Layout& layout)
{
    if (Text::Contains(layout.prefix + layout.suffix, "%")) {
        // Moves the point before rounding, so that the decimals count for the percentage: 0.256
        // under "P0" becomes 26%.
        number.wholeCount += 2;
    }
    number.RoundTo(layout.mostDecimals);

    // Leading zeros go, and only as many as the pattern demands come back: 0.5 under "#.#" reads
    // ".5".
    const std::string significant = Text::TrimStart(number.digits.substr(0, number.wholeCount), "0");
    std::string whole = std::string(std::max<int>(layout.leastWhole - std::ssize(significant), 0), '0') + significant;
    // Works from the right, so that an inserted comma does not shift the places still to come:
    // 1234567 becomes 1234,567 and then 1,234,567.
    for (auto comma = std::ssize(whole) - 3; layout.grouped && comma > 0; comma -= 3) {
        whole.insert(comma, ",");
    }
    // Trailing zeros stay only up to the least count: 1.5 under "0.00#" reads "1.50".
    std::string decimals = Text::TrimEnd(number.digits.substr(number.wholeCount), "0");
    decimals.resize(std::max<std::size_t>(decimals.size(), layout.leastDecimals), '0');

    return (number.negative ? "-" : "") + layout.prefix + whole + (decimals.empty() ? "" : ".") + decimals +
           layout.suffix;
}

} // namespace

double RoundToEven(double value)
{
    // Follows the current floating-point rounding mode, which by default takes halves to even: 2.5
    // gives 2.
    return std::nearbyint(value);
}

double RoundToEven(double value, int decimals)
{
    const double scale = std::pow(10.0, decimals);
    // 0.125 to two places scales to 12.5 and gives 0.12. A value too large to scale is returned as
    // it is.
    return std::isfinite(value * scale) ? RoundToEven(value * scale) / scale : value;
}

int RoundToInt(double value)
{
    return Saturate(RoundToEven(value));
}

int FloorToInt(double value)
{
    return Saturate(std::floor(value));
}

std::optional<int> ParseInt(std::string_view text)
{
    return Parse<int>(text);
}

std::optional<uint32_t> ParseUInt(std::string_view text)
{
    return Parse<uint32_t>(text);
}

std::optional<int64_t> ParseInt64(std::string_view text)
{
    return Parse<int64_t>(text);
}

std::optional<float> ParseFloat(std::string_view text)
{
    return Parse<float>(text);
}

std::optional<double> ParseDouble(std::string_view text)
{
    return Parse<double>(text);
}

std::string ToString(double value)
{
    return Significant(value, DOUBLE_DIGITS);
}

std::string ToString(float value)
{
    // Seven digits hide what widening to double reveals: 0.1f would otherwise show as
    // 0.100000001490116.
    return Significant(value, FLOAT_DIGITS);
}

std::string Format(double value, std::string_view pattern)
{
    // Infinity and NaN have no exponent for Decimal to read.
    if (pattern.empty() || !std::isfinite(value)) {
        return ToString(value);
    }
    return Write(Decimal::From(value), ReadPattern(pattern));
}

std::string FormatInteger(int64_t value, std::string_view pattern)
{
    if (pattern.empty()) {
        return std::to_string(value);
    }
    if (const std::optional<int> count = DigitCount(pattern, 1); count && (pattern[0] == 'x' || pattern[0] == 'X')) {
        // A negative value prints as its 64-bit two's complement, so -1 gives sixteen f's.
        const std::string hex = fmt::format("{:0{}x}", static_cast<uint64_t>(value), *count);
        return pattern[0] == 'X' ? Text::ToUpper(hex) : hex;
    }
    return Write(Decimal::From(value), ReadPattern(pattern));
}

} // namespace Engine::Numbers
