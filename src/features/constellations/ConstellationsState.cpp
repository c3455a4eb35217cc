/*
 * Keeps star progress on two levels: a list of constellations, each with a list of
 * sub-constellations, and on both levels an index that marks the current entry. New stars go to
 * the current sub-constellation alone, and the caller gets back what did not fit. To place that
 * rest, the caller first has to advance the index, which is allowed only from a complete entry.
 */
#include "features/constellations/ConstellationsState.h"

#include <algorithm>
#include <functional>
#include <numeric>
#include <stdexcept>

#include <fmt/format.h>

namespace Tessarine {
namespace {

template <class State>
int FirstIncompleteOrLast(const std::vector<State>& states)
{
    // The search leaves out the last entry, so that finding nothing yields the last index and not
    // the size. With three entries of which only the first is complete the result is 1; with all
    // three complete it is 2. The list must not be empty, which holds because both callers push
    // first.
    const auto found = std::find_if(states.begin(), states.end() - 1, [](auto& state) { return !state.isComplete(); });
    return static_cast<int>(found - states.begin());
}

} // namespace

int SubConstellationState::AdvanceStars(int delta)
{
    // With 8 of 10 stars placed and a delta of 5, min(5, 2) places 2 and 3 are returned.
    const int placed = std::min(delta, total - count);
    count += placed;
    return delta - placed;
}

void ConstellationState::AddSubConstelation(SubConstellationState state)
{
    states.push_back(state);
    index = FirstIncompleteOrLast(states);
}

const SubConstellationState& ConstellationState::GetSubConstellationState(int position) const
{
    return states.at(static_cast<std::size_t>(position));
}

bool ConstellationState::isComplete() const
{
    // The index stays on the last entry once that is full, so its position alone does not prove
    // completeness. Needs at least one entry: the index of an empty list is -1, for which at()
    // throws std::out_of_range.
    return index == subConstellationCount() - 1 && GetCurrentSubConstellationState().isComplete();
}

int ConstellationState::starCount() const
{
    return std::transform_reduce(states.begin(), states.end(), 0, std::plus(),
                                 std::mem_fn(&SubConstellationState::starCount));
}

int ConstellationState::starTotal() const
{
    return std::transform_reduce(states.begin(), states.end(), 0, std::plus(),
                                 std::mem_fn(&SubConstellationState::starTotal));
}

int ConstellationState::AdvanceStars(int delta)
{
    return states.at(static_cast<std::size_t>(index)).AdvanceStars(delta);
}

void ConstellationState::AdvanceSubConstellation()
{
    if (!GetCurrentSubConstellationState().isComplete()) {
        throw std::logic_error(fmt::format("Tried to advance incomplete subconstellation with index: {}", index));
    }
    // Of three entries, index 2 stays at min(3, 2) = 2.
    index = std::min(index + 1, subConstellationCount() - 1);
}

void ConstellationsState::AddConstellation(ConstellationState state)
{
    states.push_back(std::move(state));
    index = FirstIncompleteOrLast(states);
}

const ConstellationState& ConstellationsState::GetConstellationState(int position) const
{
    return states.at(static_cast<std::size_t>(position));
}

bool ConstellationsState::isComplete() const
{
    return index == constellationCount() - 1 && GetCurrentConstellationState().isComplete();
}

void ConstellationsState::AdvanceConstellation()
{
    if (!GetCurrentConstellationState().isComplete()) {
        throw std::logic_error(fmt::format("Tried to advance incomplete constellation with index: {}", index));
    }
    index = std::min(index + 1, constellationCount() - 1);
}

} // namespace Tessarine
