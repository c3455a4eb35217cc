/*
 * Translates between the names of sorting layers and their ranks, by a short table and by a
 * numbered family whose number is the rank.
 */
#include "engine/render/SortingLayer.h"

#include <array>
#include <charconv>

namespace Engine {

namespace {

constexpr std::string_view NUMBERED_PREFIX = "Dynamic Layer ";
constexpr int HIGHEST_NUMBER = 999;

struct NamedRank {
    std::string_view name;
    int rank;
};

// The numbered layers take 1 to 999, so they lie between "Default" at 0 and "UI" at 1000.
constexpr std::array<NamedRank, 4> NAMED_RANKS{
    {{"Background", -1}, {"Default", 0}, {"UI", HIGHEST_NUMBER + 1}, {"Overlay", HIGHEST_NUMBER + 2}}};

} // namespace

std::optional<SortingLayer> SortingLayer::Named(std::string_view name)
{
    if (name.starts_with(NUMBERED_PREFIX)) {
        int number = 0;
        const char* end = std::from_chars(name.begin() + NUMBERED_PREFIX.size(), name.end(), number).ptr;
        // Digits must reach the end of the name, so "Dynamic Layer 7b" is refused. If no number
        // can be read, or it overflows, `number` stays 0 and fails the range.
        const bool isValid = end == name.end() && number >= 1 && number <= HIGHEST_NUMBER;
        return isValid ? std::optional(SortingLayer(number)) : std::nullopt;
    }
    const auto named = std::ranges::find(NAMED_RANKS, name, &NamedRank::name);
    return named != NAMED_RANKS.end() ? std::optional(SortingLayer(named->rank)) : std::nullopt;
}

std::string SortingLayer::Name() const
{
    const auto named = std::ranges::find(NAMED_RANKS, rank, &NamedRank::rank);
    return named != NAMED_RANKS.end() ? std::string(named->name) : fmt::format("{}{}", NUMBERED_PREFIX, rank);
}

} // namespace Engine
