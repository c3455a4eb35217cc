/*
 * Splits, trims, maps, escapes and fills UTF-8 text. Functions that count or change characters
 * take code points off the front of a shrinking view until it is empty, and read ill-formed bytes
 * as U+FFFD instead of failing. Splitting, searching, trimming and the URL functions work on
 * bytes. Filling a format walks it once, hands what stands between braces to a helper, and copies
 * what cannot be filled.
 */
#include "engine/util/Text.h"

#include "engine/util/Numbers.h"

#include <fmt/format.h>
#include <unicode/uchar.h>
#include <unicode/utf16.h>
#include <unicode/utf8.h>

#include <algorithm>
#include <charconv>

namespace Engine::Text {

namespace {

constexpr std::size_t NOT_FOUND = std::string_view::npos;
constexpr int WIDEST_PADDING = 1000;

/// `findSeparator` gives the position of the first separator in a text.
std::vector<std::string> SplitWith(std::string_view text, auto findSeparator, std::size_t width, Empties empties)
{
    std::vector<std::string> pieces;
    while (true) {
        const std::size_t end = findSeparator(text);
        if (const std::string_view piece = text.substr(0, end); !piece.empty() || empties == Empties::Keep) {
            pieces.emplace_back(piece);
        }
        // Leaves before the prefix is removed, since NOT_FOUND plus the width would wrap. The last
        // piece is the whole rest: "a,b," with empties kept gives "a", "b" and an empty piece.
        if (end == NOT_FOUND) {
            return pieces;
        }
        text.remove_prefix(end + width);
    }
}

// The text must not be empty, as the macro reads the first byte unchecked. It uses at least one
// byte even of ill-formed input, so the loops that call this come to an end.
UChar32 TakeCodePoint(std::string_view& text)
{
    const auto* bytes = reinterpret_cast<const uint8_t*>(text.data());
    std::size_t used = 0;
    UChar32 codePoint = 0;
    U8_NEXT_OR_FFFD(bytes, used, text.size(), codePoint);
    text.remove_prefix(used);
    return codePoint;
}

void AppendCodePoint(std::string& text, UChar32 codePoint)
{
    char bytes[U8_MAX_LENGTH];
    std::size_t used = 0;
    U8_APPEND_UNSAFE(bytes, used, codePoint);
    text.append(bytes, used);
}

// Maps one code point to one, so "ß" stays as it is in upper case. The length in bytes may still
// change; the reserve is only a first guess.
std::string MapCodePoints(std::string_view text, UChar32 (*map)(UChar32))
{
    std::string mapped;
    mapped.reserve(text.size());
    while (!text.empty()) {
        AppendCodePoint(mapped, map(TakeCodePoint(text)));
    }
    return mapped;
}

bool IsSafeInUrl(char byte)
{
    const bool letter = (byte >= 'a' && byte <= 'z') || (byte >= 'A' && byte <= 'Z');
    return letter || (byte >= '0' && byte <= '9') || std::string_view("-_.~").find(byte) != NOT_FOUND;
}

/// The byte that a leading "%xx" stands for.
std::optional<char> LeadingEscape(std::string_view text)
{
    if (text.size() < 3 || text[0] != '%') {
        return std::nullopt;
    }
    uint8_t byte = 0;
    const char* end = text.data() + 3;
    // Both digits must be read for the end to be reached: "%4g" stops after the 4 and gives
    // nothing.
    return std::from_chars(text.data() + 1, end, byte, 16).ptr == end ? std::optional<char>(byte) : std::nullopt;
}

/// `place` is what stands between the braces: "index[,width][:pattern]".
std::optional<std::string> FillPlace(std::string_view place, std::span<const Argument> arguments)
{
    const std::string_view head = place.substr(0, place.find(':'));
    // Without a colon the head is the whole place, and the minimum keeps the start inside it,
    // giving an empty pattern. "2,5:0.00" gives the head "2,5" and the pattern "0.00".
    const std::string_view pattern = place.substr(std::min(head.size() + 1, place.size()));
    const std::size_t comma = head.find(',');
    const std::optional<uint32_t> index = Numbers::ParseUInt(head.substr(0, comma));
    const std::optional<int> width = comma == NOT_FOUND ? 0 : Numbers::ParseInt(head.substr(comma + 1));
    if (!index || *index >= arguments.size() || !width || *width > WIDEST_PADDING || *width < -WIDEST_PADDING) {
        return std::nullopt;
    }
    const std::string value = arguments[*index].ToString(pattern);
    // Counts code points, not bytes. "ab" with width 5 gets three spaces before it, with -5 three
    // after it; a value that is already wider is not cut.
    const std::string padding(std::max(std::abs(*width) - static_cast<int>(Length(value)), 0), ' ');
    return *width < 0 ? value + padding : padding + value;
}

} // namespace

std::vector<std::string> Split(std::string_view text, char separator, Empties empties)
{
    return Split(text, std::string_view(&separator, 1), empties);
}

std::vector<std::string> Split(std::string_view text, std::string_view separator, Empties empties)
{
    const auto find = [separator](std::string_view rest) {
        // An empty separator would be found at 0 with width 0 and the splitting would not end, so
        // the text stays one piece.
        return separator.empty() ? NOT_FOUND : rest.find(separator);
    };
    return SplitWith(text, find, separator.size(), empties);
}

std::vector<std::string> SplitAny(std::string_view text, std::string_view separators, Empties empties)
{
    const auto find = [separators](std::string_view rest) { return rest.find_first_of(separators); };
    return SplitWith(text, find, 1, empties);
}

std::string Trim(std::string_view text, std::string_view characters)
{
    // If nothing but trimmed characters is there, npos plus 1 wraps to 0 and leaves an empty text.
    return TrimStart(text.substr(0, text.find_last_not_of(characters) + 1), characters);
}

std::string TrimStart(std::string_view text, std::string_view characters)
{
    return std::string(text.substr(std::min(text.find_first_not_of(characters), text.size())));
}

std::string TrimEnd(std::string_view text, std::string_view characters)
{
    return std::string(text.substr(0, text.find_last_not_of(characters) + 1));
}

std::string ToLower(std::string_view text)
{
    return MapCodePoints(text, u_tolower);
}

std::string ToUpper(std::string_view text)
{
    return MapCodePoints(text, u_toupper);
}

bool EqualsIgnoreCase(std::string_view a, std::string_view b)
{
    while (!a.empty() && !b.empty()) {
        if (u_toupper(TakeCodePoint(a)) != u_toupper(TakeCodePoint(b))) {
            return false;
        }
    }
    return a.empty() && b.empty();
}

bool Contains(std::string_view text, std::string_view part)
{
    return text.find(part) != NOT_FOUND;
}

std::string Replace(std::string_view text, std::string_view from, std::string_view to)
{
    // Empty pieces are kept, so neighbours survive: "a--b" with "-" replaced by "+" splits into
    // "a", "" and "b" and joins as "a++b". The new text is not searched again, and an empty `from`
    // changes nothing.
    return Join(Split(text, from), to);
}

std::u16string ToUtf16(std::string_view text)
{
    std::u16string units;
    while (!text.empty()) {
        const UChar32 codePoint = TakeCodePoint(text);
        if (U_IS_BMP(codePoint)) {
            units += static_cast<char16_t>(codePoint);
        } else {
            units += {U16_LEAD(codePoint), U16_TRAIL(codePoint)};
        }
    }
    return units;
}

std::size_t Length(std::string_view text)
{
    std::size_t length = 0;
    for (; !text.empty(); ++length) {
        TakeCodePoint(text);
    }
    return length;
}

std::string Left(std::string_view text, std::size_t count)
{
    std::string_view rest = text;
    for (; count > 0 && !rest.empty(); --count) {
        TakeCodePoint(rest);
    }
    // What is gone from the rest is the size in bytes of the part to keep, so no code point is cut
    // in two.
    return std::string(text.substr(0, text.size() - rest.size()));
}

std::string FromBool(bool value)
{
    return value ? "True" : "False";
}

std::optional<bool> ParseBool(std::string_view text)
{
    const std::string word = ToLower(Trim(text));
    return word == "true" || word == "false" ? std::optional(word == "true") : std::nullopt;
}

std::string UrlEscape(std::string_view text)
{
    std::string escaped;
    for (const char byte : text) {
        if (IsSafeInUrl(byte)) {
            escaped += byte;
        } else {
            // The cast keeps bytes above 7F from being negative where char is signed; "é" becomes
            // "%c3%a9".
            escaped += byte == ' ' ? "+" : fmt::format("%{:02x}", static_cast<uint8_t>(byte));
        }
    }
    return escaped;
}

std::string UrlUnescape(std::string_view text)
{
    std::string plain;
    while (!text.empty()) {
        const std::optional<char> escaped = LeadingEscape(text);
        // A "%" without two hex digits stays as it is, and a "+" that comes from "%2b" is not
        // turned into a space.
        plain += escaped.value_or(text.front() == '+' ? ' ' : text.front());
        text.remove_prefix(escaped ? 3 : 1);
    }
    return plain;
}

std::string Argument::ToString(std::string_view pattern) const
{
    if (const auto* integer = std::get_if<int64_t>(&value)) {
        return Numbers::Format(*integer, pattern);
    }
    if (const auto* single = std::get_if<float>(&value)) {
        // Through its text, so that 2.675f rounds as 2.675 and not as 2.67499995.
        const std::string text = Numbers::ToString(*single);
        return pattern.empty() ? text : Numbers::Format(Numbers::ParseDouble(text).value_or(*single), pattern);
    }
    if (const auto* number = std::get_if<double>(&value)) {
        return Numbers::Format(*number, pattern);
    }
    return std::get<std::string>(value);
}

std::string FormatList(std::string_view format, std::span<const Argument> arguments)
{
    std::string text;
    while (!format.empty()) {
        const bool doubledBrace = format.starts_with("{{") || format.starts_with("}}");
        const std::size_t close = format.front() == '{' && !doubledBrace ? format.find('}') : NOT_FOUND;
        if (const auto filled = close == NOT_FOUND ? std::nullopt : FillPlace(format.substr(1, close - 1), arguments)) {
            text += *filled;
            format.remove_prefix(close + 1);
        } else {
            // Only the brace is copied when a place cannot be filled, so a later one still can be:
            // in "{a {0}" the first attempt takes "a {0" and fails, then "{0}" is filled in its
            // turn. Filled values are not scanned again.
            text += format.front();
            format.remove_prefix(doubledBrace ? 2 : 1);
        }
    }
    return text;
}

} // namespace Engine::Text
