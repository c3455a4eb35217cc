/*
 * Holds the triggers that deal with constellations, crafting and rewards. Those for opening and
 * closing a panel whitelist it, listen for their event, and take the panel off the whitelist again
 * before they advance. The offer trigger acts once and advances, and the skip triggers supply just
 * the answer of `ShouldSkip`.
 */
#include "tutorial/triggers/FeatureTriggers.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "features/constellations/ConstellationEvents.h"
#include "features/constellations/screens/panel/ConstellationsHUD.h"
#include "features/crafting/CraftingEvents.h"
#include "features/crafting/ICraftLabs.h"
#include "features/crafting/Recipes.h"
#include "features/crafting/screens/panel/SelectARecipe.h"
#include "features/rewards/loot/SurpriseLootTableItems.h"
#include "shell/hud/Hud.h"
#include "tutorial/FUEHelper.h"

namespace Tessarine {

// Defined in the source file, which suffices because both events it is used with are named below.
template <class Event>
void ConstellationsTrigger::LiftPanelUntil()
{
    if (const auto panel = Hud::Instance()->GetConstellations()) {
        // Remembered so that `Abort` takes back this very object, even if the HUD has another
        // panel by then.
        liftedPanel = panel->Owner();
        FUEHelper::Instance()->WhitelistGameObject(liftedPanel);
    }
    // Registered even without a panel, so the event can still move the sequence on.
    App::EventManager().RegisterListenerForEvent<Event>(this, [this](const Event&) {
        // Comes before `Advance`, which can make the sequence drop this trigger.
        Abort();
        Advance();
    });
}

void ConstellationsTrigger::Abort()
{
    // The exchange empties the handle, so a repeated call no longer names the panel.
    FUEHelper::Instance()->RemoveGameObjectFromWhitelist(std::exchange(liftedPanel, {}));
}

void ConstellationsOpened::Watch()
{
    LiftPanelUntil<Events::ConstellationsDialogOpening>();
}

void ConstellationsClosed::Watch()
{
    LiftPanelUntil<Events::ConstellationsDialogClosing>();
}

template <class Event>
void CraftingPanelTrigger::LiftPanelUntil()
{
    LiftPanel(true);
    App::EventManager().RegisterListenerForEvent<Event>(this, [this](const Event&) {
        LiftPanel(false);
        Advance();
    });
}

void CraftingPanelTrigger::LiftPanel(bool lift)
{
    // Looked up on each call and not remembered: lowering applies to the panel that is current
    // then, and does nothing if there is none.
    const auto craftingHUD = Ui::SelectARecipe::Current();
    if (!craftingHUD) {
        return;
    }
    // The blocker and the whitelist entry are switched together, on with the lift and off with the
    // lowering.
    craftingHUD->InputBlockerCraftingTutorial->SetActive(lift);
    if (lift) {
        FUEHelper::Instance()->WhitelistGameObject(craftingHUD->Owner());
    } else {
        FUEHelper::Instance()->RemoveGameObjectFromWhitelist(craftingHUD->Owner());
    }
}

void CraftingOpened::Watch()
{
    LiftPanelUntil<Events::CraftingDialogOpened>();
}

void CraftingClosed::Watch()
{
    LiftPanelUntil<Events::CraftingDialogClosed>();
}

void SetFreeHurryOfferTrigger::Watch()
{
    NextFrame([this] {
        const auto& recipes = Recipes::All()->Recipes;
        const auto recipe = std::ranges::find(recipes, TextParameter(0), &RecipeDescription::Key);
        // The end of the list is ruled out before the recipe is read. Without a panel or a recipe
        // of that key no offer is made, and the sequence advances all the same.
        if (const auto panel = Ui::SelectARecipe::Current(); panel && recipe != recipes.end()) {
            panel->SetFUEOffer(*(*recipe)->InstantOffer);
        }
        Advance();
    });
}

bool SkipToIndexWhenAlreadyCraftingTrigger::ShouldSkip() const
{
    return Crafting::IsBusy(Crafting::FocusedLab());
}

bool SkipToIndexIfCraftComplete::ShouldSkip() const
{
    return Crafting::IsComplete(Crafting::FocusedLab());
}

bool SkipToWhenEggIsWaiting::ShouldSkip() const
{
    // One waiting reward is enough, and the daily table is asked only if the first has none.
    return SurpriseLootTableItems::SurpriseChickenLootTable()->HasPendingReward() ||
           SurpriseLootTableItems::SurpriseChickenDailyLootTable()->HasPendingReward();
}

} // namespace Tessarine
