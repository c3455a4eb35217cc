#include "features/crafting/CraftingLaboratory.h"

#include "app/App.h"
#include "app/IHeartbeatProvider.h"
#include "app/events/EventManager.h"
#include "app/platform/IPlatform.h"
#include "app/platform/TimeOfDayClock.h"
#include "content/maps/InventoryItems.h"
#include "features/crafting/CraftingEvents.h"
#include "features/crafting/RecipeDescription.h"
#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"
#include "profile/save/LocalPlayerSettings.h"

namespace Tessarine::Crafting {

using CraftLab = CraftingLaboratory::CraftLab;

namespace {

Engine::DateTime Now()
{
    return App::Platform().TimeOfDayClock().CurrentTime();
}

} // namespace

Engine::TimeSpan CraftLab::TimeRemaining() const
{
    return std::min(startTime, Now()) + totalTime - Now();
}

bool CraftLab::BeginCrafting(const RecipeDescription& newRecipe, bool sendMetrics)
{
    if (IsBusy()) {
        return false;
    }
    Load(&newRecipe, Now(), newRecipe.GetTimeToCraft(), false);
    OnCraftStarted(*this, recipe, sendMetrics);
    return true;
}

void CraftLab::Load(const RecipeDescription* savedRecipe, Engine::DateTime start, Engine::TimeSpan duration,
                    bool isComplete)
{
    recipe = savedRecipe;
    startTime = start;
    totalTime = std::min(duration, RecipeDescription::LONGEST_CRAFT);
    complete = savedRecipe && isComplete;
}

void CraftLab::Redeem()
{
    if (!recipe) {
        return;
    }
    complete = false;
    // The listeners still find the recipe here. If one throws, the lab must not be left to pay a second time.
    try {
        OnCraftRedeemed(*this, recipe);
    } catch (...) {
        recipe = nullptr;
        throw;
    }
    recipe = nullptr;
}

void CraftLab::Hurry(bool isInstantBuy)
{
    if (IsRunning()) {
        LocalPlayerSettings::SetRedeemedFromHurry(true);
        Finish(isInstantBuy);
    }
}

void CraftLab::ReduceTimeRemaining(Engine::TimeSpan timeToDeduct)
{
    startTime -= timeToDeduct;
    OnCraftStartTimeChanged(*this, recipe);
}

void CraftLab::SetForImmediateRedemption()
{
    startTime = Now();
}

void CraftLab::Update()
{
    if (IsRunning() && startTime > Now()) {
        // The clock was put back: this craft begins now.
        ReduceTimeRemaining(startTime - Now());
    }
    if (IsRunning() && TimeRemaining() < Engine::TimeSpan::Zero()) {
        Finish(false);
    }
}

void CraftLab::Finish(bool instantBuy)
{
    complete = true;
    OnCraftFinished(*this, recipe, instantBuy);
}

CraftingLaboratory::CraftingLaboratory(IHeartbeatProvider& heartbeatProvider)
{
    for (int slot = 0; slot < MAX_LAB_COUNT; ++slot) {
        CraftLab& lab = labs.emplace_back(slot);
        lab.OnCraftFinished.Add(this, &CraftingLaboratory::HandleCraftFinished);
        lab.OnCraftStarted.Add(this, &CraftingLaboratory::HandleCraftStarted);
        lab.OnCraftRedeemed.Add(this, &CraftingLaboratory::HandleCraftRedeemed);
        lab.OnCraftStartTimeChanged.Add(this, &CraftingLaboratory::HandleCraftStartTimeChanged);
    }
    heartbeatProvider.OnHeartbeatPerSecond.Add(this, &CraftingLaboratory::UpdateLabs);
}

int CraftingLaboratory::UnlockedLabCount() const
{
    return Inventory().QuantityInInventory(InventoryItems::CraftFactory());
}

ICraftLab* CraftingLaboratory::GetLab(int index)
{
    const bool isUnlocked = index >= 0 && index < std::min(UnlockedLabCount(), MAX_LAB_COUNT);
    return isUnlocked ? &labs[static_cast<std::size_t>(index)] : nullptr;
}

ICraftLab* CraftingLaboratory::FindFreeLab()
{
    for (int index = 0; ICraftLab* lab = GetLab(index); ++index) {
        if (!lab->IsBusy()) {
            return lab;
        }
    }
    return nullptr;
}

void CraftingLaboratory::UpdateLabs()
{
    for (CraftLab& lab : labs) {
        lab.Update();
    }
}

void CraftingLaboratory::HandleCraftFinished(ICraftLab& lab, const RecipeDescription* recipe, bool instantBuy)
{
    OnCraftFinished(lab, recipe);
    App::EventManager().SendEvent(Events::CraftingFinished{&lab, recipe, instantBuy});
}

void CraftingLaboratory::HandleCraftStarted(ICraftLab& lab, const RecipeDescription* recipe, bool sendMetrics)
{
    OnCraftStarted(lab, recipe);
    App::EventManager().SendEvent(Events::CraftingStarted{&lab, recipe, sendMetrics});
}

void CraftingLaboratory::HandleCraftRedeemed(ICraftLab& lab, const RecipeDescription* recipe)
{
    OnCraftRedeemed(lab, recipe);
    App::EventManager().SendEvent(Events::CraftingRedeemed{&lab, recipe});
}

void CraftingLaboratory::HandleCraftStartTimeChanged(ICraftLab& lab, const RecipeDescription* recipe)
{
    OnCraftStartTimeChanged(lab, recipe);
    App::EventManager().SendEvent(Events::CraftingStartTimeChanged{&lab, recipe});
}

} // namespace Tessarine::Crafting
