/*
 * Gives the crafting screen and the crafting labs their sounds. ListenToCrafting subscribes the
 * handlers, which build event names from a prefix and the recipe's name through PlayRecipeEvent.
 * Opening the dialog on a lab or starting a craft also runs MonitorCrafting, which feeds the lab's
 * progress to the sound engine once a second. The routine in monitorCraftingCoroutine is stopped
 * before a new one takes its place, so at most one lab is watched.
 */
#include "audio/SoundManager.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "features/crafting/CraftingEvents.h"
#include "features/crafting/ICraftLabs.h"
#include "features/crafting/RecipeDescription.h"
#include "features/crafting/screens/panel/SelectARecipe.h"

namespace Kestro::Audio {

using namespace Tessarine::Events;
using Tessarine::Ui::SelectARecipe;

namespace {

const Tessarine::Crafting::ICraftLab* LabOfPanel()
{
    // The focus is asked for only while the panel exists; without a panel there is no lab.
    return SelectARecipe::Current() ? SelectARecipe::CurrentLabFocus() : nullptr;
}

} // namespace

void SoundManager::ListenToCrafting()
{
    Tessarine::IEventManager& events = Tessarine::App::EventManager();
    events.RegisterListenerForEvent<CraftingDialogClosed>(this, &SoundManager::HandleCraftingDialogClosed);
    events.RegisterListenerForEvent<CraftingStarted>(this, &SoundManager::HandleCraftingStarted);
    events.RegisterListenerForEvent<CraftingFinished>(this, &SoundManager::HandleCraftingFinished);
    events.RegisterListenerForEvent<CraftingHurried>(this, &SoundManager::HandleCraftingHurried);
    events.RegisterListenerForEvent<CraftingRedeemed>(this, &SoundManager::HandleCraftingRedeemed);
    events.RegisterListenerForEvent<CraftingDeeplink>(this, &SoundManager::HandleRecipeSelected);
}

void SoundManager::CraftingDialogOpened()
{
    PlaySoundEvent(AudioEventList::PLAY_UI_CRAFTING_MENU_OPEN);
    if (const auto* lab = LabOfPanel()) {
        monitorCraftingCoroutine.Stop();
        monitorCraftingCoroutine = StartRoutine(MonitorCrafting(*lab));
    }
}

void SoundManager::HandleCraftingDialogClosed(const CraftingDialogClosed&)
{
    PlaySoundEvent(AudioEventList::PLAY_UI_CRAFTING_MENU_CLOSE);
    // The recipe's closing sound needs a panel with a lab in focus; the watch ends either way.
    if (const auto* lab = LabOfPanel()) {
        PlayRecipeEvent("Play_UI_Crafting_Closed_ActiveRecipe_", lab->CurrentRecipe());
    }
    monitorCraftingCoroutine.Stop();
}

void SoundManager::HandleCraftingStarted(const CraftingStarted& event)
{
    PlayRecipeEvent("Play_UI_Crafting_Started_", event.Recipe);
    monitorCraftingCoroutine.Stop();
    monitorCraftingCoroutine = StartRoutine(MonitorCrafting(*event.Lab));
}

void SoundManager::HandleCraftingFinished(const CraftingFinished& event)
{
    // An instant buy is silent here and in HandleCraftingHurried; HandleCraftingRedeemed makes no
    // such exception.
    if (!event.isInstantBuy) {
        PlayRecipeEvent("Play_UI_Crafting_Finished_", event.Recipe);
    }
}

void SoundManager::HandleCraftingHurried(const CraftingHurried& event)
{
    if (!event.isInstantBuy) {
        PlayRecipeEvent("Play_UI_Crafting_Hurried_", event.Recipe);
    }
}

void SoundManager::HandleCraftingRedeemed(const CraftingRedeemed& event)
{
    PlayRecipeEvent("Play_UI_Crafting_Redeemed_", event.Recipe);
}

void SoundManager::HandleRecipeSelected(const CraftingDeeplink& event)
{
    PlayRecipeEvent("Play_UI_Crafting_RecipeSelected_", event.recipeDescription);
}

void SoundManager::PlayRecipeEvent(std::string_view prefix, const Tessarine::RecipeDescription* recipe)
{
    // Callers pass the recipe on untested, and a null one posts nothing.
    if (recipe) {
        PlayEventOfFamily(prefix, recipe->AuthoredName());
    }
}

/// The labs last for the whole run.
Engine::Routine SoundManager::MonitorCrafting(const Tessarine::Crafting::ICraftLab& lab)
{
    if (!lab.IsComplete()) {
        PlayRecipeEvent("Play_UI_Crafting_Open_ActiveRecipe_", lab.CurrentRecipe());
    }
    // Ends when the lab falls idle or completes, and leaves both parameters at the values of the
    // last tick.
    while (lab.IsBusy() && !lab.IsComplete()) {
        const auto total = static_cast<float>(lab.TimeTotal().TotalSeconds());
        const auto remaining = static_cast<float>(lab.TimeRemaining().TotalSeconds());
        SetGameParameter(AudioRTPCList::CRAFTINGTIMEREMAINING, remaining);
        // A fraction, not a figure out of 100: 600 s in all with 150 left gives 450 / 600 = 0.75.
        // A total of 0 counts as complete, which avoids dividing by it.
        SetGameParameter(AudioRTPCList::CRAFTINGPERCENTCOMPLETE, total > 0 ? (total - remaining) / total : 1);
        co_await Engine::Seconds(1);
    }
}

} // namespace Kestro::Audio
