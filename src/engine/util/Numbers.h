#pragma once

#include <concepts>
#include <cstdint>
#include <limits>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <utility>

/// Arithmetic and number text that give the same result on every machine and in every locale.
namespace Engine::Numbers {

/// Rounds to a whole number, halves to the even neighbour.
double RoundToEven(double value);
/// Rounds to a count of decimal places, halves to the even neighbour.
double RoundToEven(double value, int decimals);

/// Drops the fraction. A value beyond the type's range gives the nearest limit, and NaN gives 0.
template <std::integral Int = int>
constexpr Int Saturate(double value)
{
    using Limits = std::numeric_limits<Int>;
    if (value != value) {
        return 0;
    }
    if (value <= static_cast<double>(Limits::min())) {
        return Limits::min();
    }
    return value >= static_cast<double>(Limits::max()) ? Limits::max() : static_cast<Int>(value);
}

/// Drops the fraction. Throws std::overflow_error for NaN or a value beyond the type's range.
template <std::integral Int = int>
constexpr Int Checked(double value)
{
    using Limits = std::numeric_limits<Int>;
    const bool fits = value - static_cast<double>(Limits::min()) > -1 && value < static_cast<double>(Limits::max()) + 1;
    if (!fits) {
        throw std::overflow_error("The number is too large or too small");
    }
    return static_cast<Int>(value);
}

/// Converts between integer types. Throws std::overflow_error when the value does not fit.
template <std::integral To, std::integral From>
constexpr To Narrow(From value)
{
    if (!std::in_range<To>(value)) {
        throw std::overflow_error("The number is too large or too small");
    }
    return static_cast<To>(value);
}

/// These two saturate. RoundToInt takes halves to the even neighbour.
int RoundToInt(double value);
int FloorToInt(double value);

template <std::integral Int>
constexpr Int WrapAdd(Int a, std::type_identity_t<Int> b)
{
    return static_cast<Int>(static_cast<uint64_t>(a) + static_cast<uint64_t>(b));
}

template <std::integral Int>
constexpr Int WrapSub(Int a, std::type_identity_t<Int> b)
{
    return static_cast<Int>(static_cast<uint64_t>(a) - static_cast<uint64_t>(b));
}

/// Parsing allows white space around the number and a leading sign. Anything else, or overflow, gives nothing.
std::optional<int> ParseInt(std::string_view text);
std::optional<uint32_t> ParseUInt(std::string_view text);
std::optional<int64_t> ParseInt64(std::string_view text);
std::optional<float> ParseFloat(std::string_view text);
std::optional<double> ParseDouble(std::string_view text);

/// Up to 15 significant digits: "0.1", "1E+20", "NaN", "Infinity".
std::string ToString(double value);
/// Up to 7 significant digits.
std::string ToString(float value);

/// Formats by a pattern: a picture such as "00", "0.##" or "#,##0", or a letter with an optional digit count:
/// "N0" (grouped), "F2" (fixed), "D3" (zero-padded), "P0" (per cent), "X2" (hex). Halves round away from zero.
std::string Format(double value, std::string_view pattern);
std::string FormatInteger(int64_t value, std::string_view pattern);

template <std::integral Int>
std::string Format(Int value, std::string_view pattern)
{
    return FormatInteger(static_cast<int64_t>(value), pattern);
}

} // namespace Engine::Numbers
