/*
 * Selects the dialog sequences that are due on the map and starts them. One filter goes by the
 * highest level completed in the main campaign, the other by the win triggers of a single level.
 * The button calls use the first filter alone; the island calls turn to the second when the first
 * finds nothing. Asking and showing run the same selection afresh.
 */
#include "map/tutorial/FUEController.h"

#include "app/App.h"
#include "app/IPlayer.h"
#include "content/levels/LevelDescription.h"
#include "map/tutorial/DialogSequence.h"
#include "profile/IMetagame.h"

namespace Tessarine {

namespace {

using Sequences = std::vector<DialogSequence*>;

int HighestLevelCompleted()
{
    const Meta::IMetagame& metagame = App::LocalPlayer().Metagame();
    return metagame.GetHighestLevelCompleted(metagame.MainCampaign());
}

Sequences DueByProgress(std::span<const FUETrigger> triggers)
{
    const int highest = HighestLevelCompleted();
    Sequences due;
    for (const auto& [level, sequence] : triggers) {
        // Before the first win `highest` is -1, so a trigger for level 0 waits until that level is
        // won.
        if (sequence && !sequence->IsComplete() && level <= highest) {
            due.push_back(sequence);
        }
    }
    return due;
}

Sequences DueAfterWinning(const LevelDescription& level)
{
    Sequences due;
    for (const LevelDescription::FUETrigger& trigger : level.FUETriggers) {
        const bool isOnWin = trigger.Trigger == LevelDescription::FUETriggerType::GameWon;
        if (isOnWin && trigger.Sequence && !trigger.Sequence->IsComplete()) {
            due.push_back(trigger.Sequence);
        }
    }
    return due;
}

bool BeginAll(const Sequences& sequences)
{
    for (DialogSequence* sequence : sequences) {
        sequence->Begin("Map");
    }
    return !sequences.empty();
}

} // namespace

Sequences FUEController::DueOnIsland(std::span<const FUETrigger> triggers) const
{
    const Sequences due = DueByProgress(triggers);
    if (!due.empty() || !parent) {
        return due;
    }
    // Turns the campaign index into a place on this island: highest 12 on an island starting at 10
    // gives 2. A null level leaves the result empty.
    const int position = HighestLevelCompleted() - parent->GetStartingLevelIndex();
    const LevelDescription* level = parent->LevelDescriptionFromIndex(position);
    return level ? DueAfterWinning(*level) : due;
}

bool FUEController::ShouldShowFUE(std::span<const FUETrigger> triggers)
{
    return !DueOnIsland(triggers).empty();
}

bool FUEController::ShouldShowButtonFUE(std::span<const FUETrigger> triggers)
{
    return !DueByProgress(triggers).empty();
}

bool FUEController::ShowFUE(std::span<const FUETrigger> triggers)
{
    return BeginAll(DueOnIsland(triggers));
}

bool FUEController::ShowButtonFUE(std::span<const FUETrigger> triggers)
{
    return BeginAll(DueByProgress(triggers));
}

} // namespace Tessarine
