#pragma once

#include <cstddef>
#include <string>
#include <string_view>
#include <vector>

namespace Kestro::Extensions {

/// Bit arrays that grow in whole words of 32 bits.
namespace BitArrayExtensions {

std::vector<bool> Expand(std::vector<bool> bits, std::size_t newLength);
/// The union of two arrays of any lengths.
std::vector<bool> SafeOr(const std::vector<bool>& bits, const std::vector<bool>& other);

} // namespace BitArrayExtensions

namespace EventExtension {

/// Empties a copy of the event: the caller's keeps its listeners.
template <class Event>
void Clear(Event event)
{
    event.Clear();
}

} // namespace EventExtension

namespace StringExtension {

std::string RemoveEnd(std::string_view text, std::string_view ending);
/// Splits at the first character of `separator`, and keeps empty parts.
std::vector<std::string> Split(std::string_view text, std::string_view separator);
/// Keeps empty parts, except one at the end.
std::vector<std::string> SplitFast(std::string_view text, char separator);
/// As SplitFast, but never between quote marks, which stay in the parts.
std::vector<std::string> SplitFastWithQuotes(std::string_view text, char separator, char quoteMark);

} // namespace StringExtension

/// Walks over lists of pointers or handles. They skip the absent elements and those that the action appends.
namespace ListExtension {

template <class List, class Action>
void ForEachNonNullElementWithIndex(const List& list, Action action)
{
    const std::size_t count = list.size();
    for (std::size_t index = 0; index < count; ++index) {
        if (const auto element = list.at(index)) {
            action(element, static_cast<int>(index));
        }
    }
}

template <class List, class Action>
void ForEachNonNullElement(const List& list, Action action)
{
    ForEachNonNullElementWithIndex(list, [&](const auto& element, int) { action(element); });
}

} // namespace ListExtension

} // namespace Kestro::Extensions
