/*
 * Picks the tutorials that are due from trigger lists and begins them. Asking and showing run the
 * same selection, each on the progress as it stands at that moment. Island triggers go through
 * extra steps, which limit feature lessons and fall back on the latest completed level; button
 * triggers are filtered by progress alone.
 */
#include "tutorial/FUEController.h"

#include "content/levels/CampaignList.h"
#include "content/levels/LevelDescription.h"
#include "profile/IMetagame.h"
#include "profile/LocalRecords.h"
#include "tutorial/DialogSequence.h"
#include "tutorial/FUEHelper.h"

namespace Tessarine {

namespace {

using Sequences = std::vector<DialogSequence*>;

int HighestLevelCompleted()
{
    const Meta::IMetagame& metagame = Metagame();
    return metagame.GetHighestLevelCompleted(metagame.MainCampaign());
}

Sequences DueByProgress(std::span<const FUETrigger> triggers)
{
    const int highest = HighestLevelCompleted();
    Sequences due;
    for (const auto& [level, sequence] : triggers) {
        // A level equal to the highest completed one counts: with 12 completed, a trigger at 12 is
        // due and one at 13 is not.
        if (sequence && !sequence->IsComplete() && level <= highest) {
            due.push_back(sequence);
        }
    }
    return due;
}

/// The earliest lesson of a feature that the player's level has earned, on whichever island it belongs.
DialogSequence* NextFeatureLesson()
{
    // The helper raises this flag as a feature lesson begins and lowers it on the next won level,
    // which spaces such lessons out.
    if (FUEHelper::Instance()->HasIntroducedFeature()) {
        return nullptr;
    }
    for (const CampaignDescription* island : Metagame().MainCampaign()->campaignList) {
        const Sequences due = DueByProgress(island->GetFueTriggerList());
        if (const auto lesson = std::ranges::find_if(due, &DialogSequence::introducesFeature); lesson != due.end()) {
            return *lesson;
        }
    }
    return nullptr;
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

bool FUEController::IsLessonAtHand()
{
    // The handle is tested first because NextFeatureLesson uses the instance without a test of its
    // own.
    const auto helper = FUEHelper::Instance();
    return helper && (helper->InFUEMode() || helper->HasWaitingSequence() || helper->HasIntroducedFeature() ||
                      NextFeatureLesson());
}

Sequences FUEController::DueOnIsland(std::span<const FUETrigger> triggers) const
{
    Sequences due = DueByProgress(triggers);
    // Feature lessons from the triggers are taken out here, and at most one comes back below,
    // chosen across the main campaign's islands.
    std::erase_if(due, std::mem_fn(&DialogSequence::introducesFeature));
    // It comes last, since it may lead off the map.
    if (DialogSequence* lesson = NextFeatureLesson(); lesson && Metagame().AreWeOnTheMainCampaign()) {
        due.push_back(lesson);
    }
    if (!due.empty() || !parent) {
        return due;
    }
    // The position counts from the island's own start: with 25 completed and a start of 20, it is
    // 5. A null level leaves the result empty.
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
