#pragma once

#include "tutorial/scripts/DialogSequenceController.h"

// The scripts that keep the boosts' introductions in step with what the player has.
namespace Tessarine {

class BoostDescription;
class RecipeDescription;

/// Takes a boost and its recipe back at one point of the campaign, so that it can be introduced anew.
class FUE_LockOldPower : public DialogSequenceController {
public:
    static void Describe(Engine::Fields<FUE_LockOldPower>& fields);

private:
    void OnFirstRun() override;

    BoostDescription* Boost1Description = nullptr;
    RecipeDescription* Boost1Recipe = nullptr;
    /// The highest completed level, from 0, at which it acts.
    int LevelToUpdate = 18;
};

/// Skips the part of a boost's introduction that no longer applies.
class FUE_Scrambler_Flame_SafeUnlock : public DialogSequenceController {
public:
    static void Describe(Engine::Fields<FUE_Scrambler_Flame_SafeUnlock>& fields);

private:
    void OnFirstRun() override;

    BoostDescription* Boost1Description = nullptr;
    /// The element to go on with while that boost is locked, and once it is unlocked.
    int Boost1Index = 2;
    int Boost2Index = 0;
};

} // namespace Tessarine
