#include "tutorial/triggers/FeatureTriggers.h"

#include "app/App.h"
#include "app/IPlayer.h"
#include "app/events/EventManager.h"
#include "features/constellations/ConstellationEvents.h"
#include "features/constellations/screens/panel/ConstellationsHUD.h"
#include "features/crafting/CraftingEvents.h"
#include "features/crafting/ICraftLabs.h"
#include "features/rewards/loot/SurpriseLootTableItems.h"
#include "profile/IMetagame.h"
#include "shell/hud/Hud.h"
#include "tutorial/FUEHelper.h"

namespace Tessarine {

namespace {

template <class Event>
void AdvanceOn(BaseFUEAdvancementTrigger* trigger)
{
    App::EventManager().RegisterListenerForEvent<Event>(trigger, [trigger](const Event&) { trigger->Advance(); });
}

const Crafting::ICraftLab* FocusedLab()
{
    Crafting::ICraftLabs* labs = App::LocalPlayer().Metagame().CraftingLabs();
    return labs ? labs->GetLab(0) : nullptr;
}

} // namespace

template <class Event>
void ConstellationsTrigger::LiftPanelUntil()
{
    if (const auto panel = Hud::Instance()->GetConstellations()) {
        liftedPanel = panel->Owner();
        FUEHelper::Instance()->WhitelistGameObject(liftedPanel);
    }
    App::EventManager().RegisterListenerForEvent<Event>(this, [this](const Event&) {
        Abort();
        Advance();
    });
}

void ConstellationsTrigger::Abort()
{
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

void CraftingOpened::Watch()
{
    // TODO(crafting): lift the panel and show its InputBlockerCraftingTutorial meanwhile, here and in CraftingClosed.
    AdvanceOn<Events::CraftingDialogOpened>(this);
}

void CraftingClosed::Watch()
{
    AdvanceOn<Events::CraftingDialogClosed>(this);
}

void SetFreeHurryOfferTrigger::Watch()
{
    // TODO(crafting): give the panel's SetFUEOffer the InstantOffer of the recipe whose key is the parameter.
    AdvanceAfter(0);
}

bool SkipToIndexWhenAlreadyCraftingTrigger::ShouldSkip() const
{
    const Crafting::ICraftLab* lab = FocusedLab();
    return lab && (lab->IsBusy() || lab->IsComplete());
}

bool SkipToIndexIfCraftComplete::ShouldSkip() const
{
    const Crafting::ICraftLab* lab = FocusedLab();
    return lab && lab->IsComplete();
}

bool SkipToWhenEggIsWaiting::ShouldSkip() const
{
    return SurpriseLootTableItems::SurpriseChickenLootTable()->HasPendingReward() ||
           SurpriseLootTableItems::SurpriseChickenDailyLootTable()->HasPendingReward();
}

} // namespace Tessarine
