/*
 * Starts a level's tutorial sequences when the board reports a moment of play. Each public
 * function walks the level's triggers through one shared filter, which passes on those of the
 * wanted type whose sequence is still due, and differs only in what it does with them.
 */
#include "board/view/LevelTutorials.h"
#include "tutorial/DialogSequence.h"

namespace Tessarine::View::LevelTutorials {

namespace {

using FUETrigger = LevelDescription::FUETrigger;
using FUETriggerType = LevelDescription::FUETriggerType;

bool HasFUESequence(const FUETrigger& trigger)
{
    // Triggers without a sequence are dropped here, which is why the visitors may dereference it
    // unchecked.
    return trigger.Sequence && trigger.Sequence->IsDue();
}

/// The triggers of a type whose sequences the player still has to see. Each is tested as the walk reaches it.
template <class Visitor>
void RunCallbackOnTriggerType(const LevelDescription* level, FUETriggerType type, Visitor visit)
{
    if (!level) {
        return;
    }
    for (const FUETrigger& trigger : level->FUETriggers) {
        if (trigger.Trigger == type && HasFUESequence(trigger)) {
            visit(trigger);
        }
    }
}

const char* MetricsLocation(FUETriggerType type)
{
    switch (type) {
    case FUETriggerType::GameStart:
        return "PreLevel";
    case FUETriggerType::GameWon:
    case FUETriggerType::GameLost:
    case FUETriggerType::GameEnd:
        return "LevelEnd";
    case FUETriggerType::AfterMovesTaken:
        return "DuringLevel";
    default:
        return "";
    }
}

void UnlockAndStartFUEEvent(const FUETrigger& trigger)
{
    trigger.Sequence->Begin(MetricsLocation(trigger.Trigger));
}

} // namespace

void FireFUETrigger(const LevelDescription* level, FUETriggerType type)
{
    RunCallbackOnTriggerType(level, type, UnlockAndStartFUEEvent);
}

void CheckForMovesTrigger(const LevelDescription* level, int movesTaken)
{
    RunCallbackOnTriggerType(level, FUETriggerType::AfterMovesTaken, [movesTaken](const FUETrigger& trigger) {
        // The count must match exactly: a trigger set to 5 starts on move 5 and not on move 6.
        if (trigger.TriggerAfterNumberOfMovesTaken == movesTaken) {
            UnlockAndStartFUEEvent(trigger);
        }
    });
}

std::optional<int> RandomSeedFromTrigger(const LevelDescription* level)
{
    std::optional<int> seed;
    // `value_or` keeps a seed once it is found, so seeds 7 and 12 in that order answer 7.
    RunCallbackOnTriggerType(level, FUETriggerType::RandomSeed,
                             [&](const FUETrigger& trigger) { seed = seed.value_or(trigger.Sequence->RandomSeed); });
    return seed;
}

} // namespace Tessarine::View::LevelTutorials
