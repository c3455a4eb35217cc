/*
 * Two sequence scripts that look once, on their first run, at what the player has unlocked. One
 * locks a boost and its recipe again at a set point of the campaign; the other picks the element
 * at which its dialog sequence goes on.
 */
#include "tutorial/scripts/BoostScripts.h"

#include "features/crafting/ICraftLabs.h"
#include "features/crafting/RecipeDescription.h"
#include "level/boosts/BoostDescription.h"
#include "profile/IMetagame.h"
#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"
#include "tutorial/DialogSequence.h"

namespace Tessarine {

void FUE_LockOldPower::Describe(Engine::Fields<FUE_LockOldPower>& fields)
{
    fields.Base<DialogSequenceController>();
    fields.Add("Boost1Description", &FUE_LockOldPower::Boost1Description);
    fields.Add("Boost1Recipe", &FUE_LockOldPower::Boost1Recipe);
    fields.Add("LevelToUpdate", &FUE_LockOldPower::LevelToUpdate);
}

void FUE_LockOldPower::OnFirstRun()
{
    const Meta::IMetagame& metagame = Metagame();
    Meta::IPlayerInventory& inventory = metagame.PlayerInventory();
    // Equal, not at least: with 18 it acts while 18 is the highest completed level, but not at 17
    // or 19.
    const bool isTime = metagame.GetHighestLevelCompleted(metagame.MainCampaign()) == LevelToUpdate;
    if (!isTime || !inventory.IsUnlocked(Boost1Description)) {
        return;
    }
    // A craft under way is redeemed while the boost and its recipe are still unlocked.
    if (auto* lab = metagame.CraftingLabs()->GetLab(0); lab && lab->IsBusy()) {
        lab->Redeem();
    }
    inventory.Lock(Boost1Description);
    inventory.Lock(Boost1Recipe);
}

void FUE_Scrambler_Flame_SafeUnlock::Describe(Engine::Fields<FUE_Scrambler_Flame_SafeUnlock>& fields)
{
    fields.Base<DialogSequenceController>();
    fields.Add("Boost1Description", &FUE_Scrambler_Flame_SafeUnlock::Boost1Description);
    fields.Add("Boost1Index", &FUE_Scrambler_Flame_SafeUnlock::Boost1Index);
    fields.Add("Boost2Index", &FUE_Scrambler_Flame_SafeUnlock::Boost2Index);
}

void FUE_Scrambler_Flame_SafeUnlock::OnFirstRun()
{
    const bool isUnlocked = Inventory().IsUnlocked(Boost1Description);
    const int indexToStart = isUnlocked ? Boost2Index : Boost1Index;
    // An index of 0 means no jump. With the default values, a locked boost leads to element 2
    // after the transition time, and an unlocked one leaves the sequence at its start.
    if (indexToStart >= 1) {
        CallAfter(bubbleTransitionTime, [this, indexToStart] { dialogSequence->FastAdvance(indexToStart); });
    }
}

} // namespace Tessarine
