/*
 * Listens to the profile's statistics and begins a dialog sequence when a statistic reaches the
 * target of its trigger. OnFirstRun subscribes to the statistics that the triggers name, and
 * OnStatChanged then checks the whole trigger list at a change, so one statistic can serve several
 * triggers. Once the level is won or lost, the triggers' sequences are dropped from the queue and
 * aborted.
 */
#include "tutorial/FUEStatTracker.h"

#include "app/App.h"
#include "app/flow/IGameStateProvider.h"
#include "content/items/StatDescription.h"
#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"
#include "tutorial/DialogSequence.h"
#include "tutorial/FUEHelper.h"

namespace Tessarine {

void FUEStatTracker::FUEStatTriggerData::Describe(Engine::Fields<FUEStatTriggerData>& fields)
{
    fields.Add("statToTrack", &FUEStatTriggerData::statToTrack);
    fields.Add("targetValue", &FUEStatTriggerData::targetValue);
    fields.Add("allowAlreadySeenSequences", &FUEStatTriggerData::allowAlreadySeenSequences);
    fields.Add("dialogSequenceToTrigger", &FUEStatTriggerData::dialogSequenceToTrigger);
}

void FUEStatTracker::Describe(Engine::Fields<FUEStatTracker>& fields)
{
    fields.Add("FUETriggers", &FUEStatTracker::FUETriggers);
}

void FUEStatTracker::OnFirstRun()
{
    for (const FUEStatTriggerData& trigger : FUETriggers) {
        auto& changed = Profile().GetStats().OnStatChanged(trigger.statToTrack);
        // Two triggers may share a statistic. One subscription is enough for both, since
        // OnStatChanged goes through the whole list itself.
        if (!changed.Has(this, &FUEStatTracker::OnStatChanged)) {
            changed.Add(this, &FUEStatTracker::OnStatChanged);
        }
    }
    App::GameState().OnGameWon.Add(this, &FUEStatTracker::FallSilent);
    App::GameState().OnGameLost.Add(this, [this](LossDescription*) { FallSilent(); });
}

void FUEStatTracker::OnStatChanged(const IStatistic* statistic, int value)
{
    // Statistics can still change after the level has ended. While no game state is connected,
    // GameOver is not asked and the triggers count.
    if (App::GameState().IsConnected() && App::GameState().GameOver()) {
        return;
    }
    for (const FUEStatTriggerData& trigger : FUETriggers) {
        DialogSequence& sequence = *trigger.dialogSequenceToTrigger;
        // At or above the target, since a value may jump: from 4 to 7 still meets a target of 5.
        // Later changes meet it again, so IsDue decides about a repeat unless seen sequences are
        // allowed.
        const bool isReached = trigger.statToTrack == statistic && value >= trigger.targetValue;
        // The rest of a cascade counts on while the lesson is told, and must not start it over.
        const bool isBeingTold = FUEHelper::Instance()->CurrentSequence() == &sequence;
        if (isReached && !isBeingTold && (trigger.allowAlreadySeenSequences || sequence.IsDue())) {
            sequence.Begin("StatTriggered");
        }
    }
}

void FUEStatTracker::FallSilent()
{
    // First those that wait, since each would take its turn as soon as another ends.
    for (const FUEStatTriggerData& trigger : FUETriggers) {
        FUEHelper::Instance()->DropWaiting(*trigger.dialogSequenceToTrigger);
    }
    for (const FUEStatTriggerData& trigger : FUETriggers) {
        trigger.dialogSequenceToTrigger->Abort();
    }
}

} // namespace Tessarine
