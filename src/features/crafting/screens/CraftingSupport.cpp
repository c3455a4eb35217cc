/*
 * Short helpers through which the crafting screens reach the player's crafting and read a lab. The
 * yes-or-no questions accept a null lab; ShareDone and TimeLeft need a real one.
 */
#include "features/crafting/screens/CraftingSupport.h"

#include "engine/ui/Label.h"
#include "profile/IMetagame.h"

namespace Tessarine::Crafting {

Meta::IPassiveCrafter& Crafter()
{
    return Metagame();
}

ICraftLabs& Labs()
{
    return *Metagame().CraftingLabs();
}

bool IsUnlocked()
{
    return Crafter().ShouldShowCraftingUI();
}

ICraftLab* FocusedLab()
{
    return Labs().GetLab(0);
}

bool IsBusy(const ICraftLab* lab)
{
    return lab && lab->IsBusy();
}

bool IsComplete(const ICraftLab* lab)
{
    return lab && lab->IsComplete();
}

bool IsRunning(const ICraftLab* lab)
{
    return IsBusy(lab) && !lab->IsComplete();
}

float ShareDone(const ICraftLab& lab)
{
    const auto total = static_cast<float>(lab.TimeTotal().TotalSeconds());
    const auto remaining = static_cast<float>(lab.TimeRemaining().TotalSeconds());
    // With 200 seconds in total and 50 left, (200 - 50) / 200 gives 0.75. The test for zero avoids
    // the division.
    return total > 0 ? Engine::Clamp01((total - remaining) / total) : 1;
}

Engine::TimeSpan TimeLeft(const ICraftLab& lab)
{
    return std::max(lab.TimeRemaining(), Engine::TimeSpan::Zero());
}

void ShowNumber(Engine::Handle<Engine::Label> label, int number)
{
    ShowText(label, std::to_string(number));
}

} // namespace Tessarine::Crafting
