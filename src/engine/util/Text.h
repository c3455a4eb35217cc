#pragma once

#include <concepts>
#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

/// Operations on UTF-8 text. None depends on the locale.
namespace Engine::Text {

enum class Empties { Keep, Remove };

/// With Empties::Keep an empty text gives one empty piece.
std::vector<std::string> Split(std::string_view text, char separator, Empties empties = Empties::Keep);
std::vector<std::string> Split(std::string_view text, std::string_view separator, Empties empties = Empties::Keep);
/// Splits at each of several characters.
std::vector<std::string> SplitAny(std::string_view text, std::string_view separators, Empties empties = Empties::Keep);

template <class Range>
std::string Join(const Range& pieces, std::string_view separator)
{
    std::string joined;
    std::string_view gap;
    for (const auto& piece : pieces) {
        joined.append(gap).append(piece);
        gap = separator;
    }
    return joined;
}

inline constexpr std::string_view WHITE_SPACE = " \t\n\v\f\r";

std::string Trim(std::string_view text, std::string_view characters = WHITE_SPACE);
std::string TrimStart(std::string_view text, std::string_view characters = WHITE_SPACE);
std::string TrimEnd(std::string_view text, std::string_view characters = WHITE_SPACE);

std::string ToLower(std::string_view text);
std::string ToUpper(std::string_view text);
bool EqualsIgnoreCase(std::string_view a, std::string_view b);
bool Contains(std::string_view text, std::string_view part);
/// Replaces every occurrence.
std::string Replace(std::string_view text, std::string_view from, std::string_view to);

/// Ill-formed input becomes U+FFFD.
std::u16string ToUtf16(std::string_view text);
/// The number of code points.
std::size_t Length(std::string_view text);
/// The first `count` code points.
std::string Left(std::string_view text, std::size_t count);

/// "True" or "False".
std::string FromBool(bool value);
/// Reads "true" or "false" in any case, with white space around it.
std::optional<bool> ParseBool(std::string_view text);

/// Form escaping for a query: a space becomes "+", an unsafe byte "%" and two lower-case hex digits.
std::string UrlEscape(std::string_view text);
std::string UrlUnescape(std::string_view text);

/// One value for a numbered place in a format.
class Argument {
public:
    Argument(std::string text) : value(std::move(text)) {}
    Argument(std::string_view text) : value(std::string(text)) {}
    Argument(const char* text) : value(std::string(text)) {}
    Argument(bool flag) : value(FromBool(flag)) {}
    Argument(char letter) : value(std::string(1, letter)) {}
    Argument(std::integral auto number) : value(static_cast<int64_t>(number)) {}
    Argument(float number) : value(number) {}
    Argument(double number) : value(number) {}

    /// A number takes a pattern of Numbers::Format; a text ignores it.
    std::string ToString(std::string_view pattern = {}) const;

private:
    std::variant<std::string, int64_t, float, double> value;
};

/// Fills "{0}", "{1:00}" and "{2,5}" (padded) in a format known only at run time, such as a translated text. "{{" and
/// "}}" are braces. A place that is malformed or has no argument is left as it stands.
std::string FormatList(std::string_view format, std::span<const Argument> arguments);

template <class... Args>
std::string Format(std::string_view format, const Args&... arguments)
{
    return FormatList(format, std::vector<Argument>{Argument(arguments)...});
}

} // namespace Engine::Text
