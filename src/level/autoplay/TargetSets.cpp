/*
 * Sorts pressable targets into groups and presses one at a time. Groups are stored oldest first
 * and are never empty, and the count of presses since the last change decides whose turn it is.
 * Adding or removing a target resets that count, which brings the newest group back to the front.
 */
#include "level/autoplay/TargetSets.h"

#include "engine/scene/SceneObject.h"
#include "engine/util/Random.h"
#include "level/autoplay/AutoPlayTarget.h"

#include <algorithm>

namespace Tessarine {

namespace {

constexpr std::size_t PRESSES_BEFORE_AN_OLDER_GROUP = 5;

// Targets without a parent share one group under the empty handle.
Engine::Handle<Engine::SceneObject> GroupOf(const AutoPlayTarget& target)
{
    const Engine::Handle<Engine::SceneObject> parent = target.Owner().Parent();
    const auto marker = parent ? parent->FindInParents<AutoPlayGroupMarker>() : nullptr;
    return marker ? marker->Owner() : parent;
}

} // namespace

// Adds in the same order as ClickOne, so the running sum there ends on this same total.
float TargetSets::TargetSet::TotalSelectionWeight() const
{
    float total = 0;
    for (const auto& target : AutoPlayTargets) {
        total += target->SelectionWeight;
    }
    return total;
}

void TargetSets::Add(AutoPlayTarget& target)
{
    pressesInVain = 0;
    const Engine::Handle<Engine::SceneObject> group = GroupOf(target);
    auto set = std::ranges::find(sets, group, &TargetSet::GroupParent);
    // A new group goes to the end as the newest. A target joining a known group leaves that
    // group's place unchanged.
    if (set == sets.end()) {
        set = sets.insert(set, {group, {}});
    }
    set->AutoPlayTargets.emplace_back(target);
    std::ranges::stable_sort(set->AutoPlayTargets, {}, [](const auto& member) { return member->SelectionWeight; });
}

void TargetSets::Remove(AutoPlayTarget& target)
{
    pressesInVain = 0;
    for (TargetSet& set : sets) {
        std::erase(set.AutoPlayTargets, Engine::Handle<AutoPlayTarget>(target));
    }
    std::erase_if(sets, [](const TargetSet& set) { return set.AutoPlayTargets.empty(); });
}

// Needs at least one group, since it divides by their number. With three, presses 0 to 4 go to the
// newest, 5 to 9 to the middle one, 10 to 14 to the oldest, and 15 starts over.
const TargetSets::TargetSet& TargetSets::SetInTurn() const
{
    const std::size_t groupsPassedOver = pressesInVain / PRESSES_BEFORE_AN_OLDER_GROUP % sets.size();
    return sets[sets.size() - 1 - groupsPassedOver];
}

void TargetSets::ClickOne()
{
    // A copy, since a click changes what is registered.
    const TargetSet set = SetInTurn();
    // Counted before the click, so that a change the click causes can still reset it to 0.
    ++pressesInVain;
    const float draw = Engine::Random::Range(0.0f, set.TotalSelectionWeight());
    float sum = 0;
    for (const auto& target : set.AutoPlayTargets) {
        sum += target->SelectionWeight;
        // Weights 1, 1 and 3 give sums 1, 2 and 5: a draw of 2.5 takes the third target.
        if (draw <= sum) {
            if (target->TrySendOnClickMessage()) {
                return;
            }
            break;
        }
    }
    for (const auto& target : set.AutoPlayTargets) {
        if (target->TrySendOnClickMessage()) {
            return;
        }
    }
}

} // namespace Tessarine
