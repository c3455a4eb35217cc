/*
 * Helpers for bit arrays and strings that return new values and leave their inputs as they were.
 * The two fast splits share one scanner and differ only in whether a quote mark is passed to it.
 * Split goes to the engine's text functions instead. SafeOr relies on Expand for a result that is
 * long enough for both inputs.
 */
#include "app/util/Extensions.h"

#include "engine/util/Text.h"

#include <algorithm>
#include <optional>

namespace Kestro::Extensions {
namespace {

// Cutting a,"b,c",d at commas with the double quote as mark gives a, "b,c" and d. An unclosed
// quote runs to the end of the text. Without a quote mark the first comparison is never true, so
// every separator cuts.
std::vector<std::string> SplitOutsideQuotes(std::string_view text, char separator, std::optional<char> quoteMark)
{
    std::vector<std::string> parts;
    std::size_t start = 0;
    bool quoted = false;
    for (std::size_t index = 0; index < text.size(); ++index) {
        if (text[index] == quoteMark) {
            quoted = !quoted;
        }
        if (text[index] == separator && !quoted) {
            parts.emplace_back(text.substr(start, index - start));
            start = index + 1;
        }
    }
    // Text that ends in a separator leaves start at its size, so "a,b," gives two parts and not
    // three. An empty text gives none.
    if (start < text.size()) {
        parts.emplace_back(text.substr(start));
    }
    return parts;
}

} // namespace

std::vector<bool> BitArrayExtensions::Expand(std::vector<bool> bits, std::size_t newLength)
{
    constexpr std::size_t WORD_SIZE = 32;
    // Rounds up to whole words: 33 becomes 64, 32 stays 32 and 0 stays 0. New bits are false. A
    // length below the present one cuts bits off.
    bits.resize((newLength + WORD_SIZE - 1) / WORD_SIZE * WORD_SIZE);
    return bits;
}

std::vector<bool> BitArrayExtensions::SafeOr(const std::vector<bool>& bits, const std::vector<bool>& other)
{
    // Sizes of 5 and 40 give 64 bits, so every index of the other array exists in the result.
    std::vector<bool> result = Expand(bits, std::max(bits.size(), other.size()));
    for (std::size_t index = 0; index < other.size(); ++index) {
        result[index] = result[index] || other[index];
    }
    return result;
}

std::string StringExtension::RemoveEnd(std::string_view text, std::string_view ending)
{
    // Takes off one occurrence at most: removing "ab" from "xabab" leaves "xab".
    if (text.ends_with(ending)) {
        text.remove_suffix(ending.size());
    }
    return std::string(text);
}

std::vector<std::string> StringExtension::Split(std::string_view text, std::string_view separator)
{
    return Engine::Text::Split(text, Engine::Text::Left(separator, 1));
}

std::vector<std::string> StringExtension::SplitFast(std::string_view text, char separator)
{
    return SplitOutsideQuotes(text, separator, std::nullopt);
}

std::vector<std::string> StringExtension::SplitFastWithQuotes(std::string_view text, char separator, char quoteMark)
{
    return SplitOutsideQuotes(text, separator, quoteMark);
}

} // namespace Kestro::Extensions
