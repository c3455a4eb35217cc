/*
 * Turns crafting events into what three components of the map show. On an event each works its
 * answer out again from the inventory, the labs or the player's level, instead of relying on what
 * the event carries. The badge adds two flags for open dialogs and plays its scaling one run at a
 * time. The timer display runs a routine for its countdown and drops its listeners when disabled.
 */
#include "features/crafting/screens/signs/CraftingMapButton.h"

#include "app/events/PlayerEvents.h"
#include "app/localization/ILocalizer.h"
#include "engine/animation/Tween.h"
#include "engine/ui/Label.h"
#include "features/constellations/ConstellationEvents.h"
#include "profile/IMetagame.h"
#include "profile/LocalRecords.h"

namespace Tessarine {

using namespace Crafting;
using Badge = EnableIfNewCraftingItemIsFinished;
using Ui::CraftingTimerDisplay;

void CraftingGate::Describe(Engine::Fields<CraftingGate>& fields)
{
    fields.Add("previewFromLevel", &CraftingGate::previewFromLevel);
}

// Nothing stops this listening when the object goes inactive: Refresh switches off the gate's own
// object, and a later unlock must still be able to switch it on.
void CraftingGate::OnCreate()
{
    listening.To(Inventory().OnInventoryItemUnlocked, [this] { Refresh(); });
    listening.To<Events::NetworkDataLoaded>([this] { Refresh(); });
}

void CraftingGate::Refresh()
{
    const Meta::IMetagame& metagame = Metagame();
    // With previewFromLevel at 20, level 19 is not near and level 20 is. At 0 the first test
    // fails, so that only the unlock counts.
    const bool isNear = previewFromLevel > 0 && metagame.GetCurrentLevel(metagame.MainCampaign()) >= previewFromLevel;
    Owner().SetActive(IsUnlocked() || isNear);
}

void EnableIfNewCraftingItemIsFinished::Describe(Engine::Fields<Badge>& fields)
{
    fields.Add("tweenInTime", &Badge::tweenInTime);
    fields.Add("tweenInType", &Badge::tweenInType);
    fields.Add("tweenOutTime", &Badge::tweenOutTime);
    fields.Add("tweenOutType", &Badge::tweenOutType);
}

// The handler keeps a reference to the flag long after this call returns, so pass only members of
// this component, never a local variable.
template <class Event>
void EnableIfNewCraftingItemIsFinished::SetOn(bool& flag, bool value)
{
    listening.To<Event>([this, &flag, value] {
        flag = value;
        CheckCraftingState(true);
    });
}

void EnableIfNewCraftingItemIsFinished::OnFirstRun()
{
    listening.To<Events::CraftingFinished>([this] { CheckCraftingState(true); });
    listening.To<Events::CraftingLabsReloaded>([this] { CheckCraftingState(true); });
    SetOn<Events::CraftingDialogOpened>(isCraftingDialogOpen, true);
    SetOn<Events::CraftingDialogClosed>(isCraftingDialogOpen, false);
    SetOn<Events::ConstellationsDialogOpening>(isConstellationsDialogOpen, true);
    SetOn<Events::ConstellationsDialogClosed>(isConstellationsDialogOpen, false);
    // The first look is taken without tweens, so the badge starts in its right state instead of
    // animating into it.
    CheckCraftingState(false);
}

void EnableIfNewCraftingItemIsFinished::CheckCraftingState(bool doTweens)
{
    // Counted afresh on each call, so a redeemed craft drops out. The walk ends at the first index
    // without a lab, and one complete lab is enough.
    craftingIsWaiting = false;
    for (int index = 0; const ICraftLab* lab = Labs().GetLab(index); ++index) {
        craftingIsWaiting |= lab->IsComplete();
    }
    SetActivationState(doTweens);
}

void EnableIfNewCraftingItemIsFinished::SetActivationState(bool doTweens)
{
    const bool shouldShow = craftingIsWaiting && !isCraftingDialogOpen && !isConstellationsDialogOpen;
    // A badge that is shrinking is still active, so its active state tells nothing until the tween
    // ends. The tween's completion calls this method again.
    if (safeScaleTweenInProgress || shouldShow == Owner().IsActiveSelf()) {
        return;
    }
    if (!doTweens) {
        Owner().SetActive(shouldShow);
    } else if (shouldShow) {
        SafeScale(0, 1, tweenInTime, tweenInType);
    } else {
        SafeScale(1, 0, tweenOutTime, tweenOutType);
    }
}

/// One at a time. Whatever has changed meanwhile is shown when it ends.
void EnableIfNewCraftingItemIsFinished::SafeScale(float from, float to, float seconds, Engine::Ease ease)
{
    safeScaleTweenInProgress = true;
    // The object must be active before it grows, or the tween would run unseen.
    Owner().SetActive(true);
    Owner().SetLocalScale(from);
    Engine::Tween::Scale(Owner(), Engine::Vec3(to), seconds).SetEase(ease).OnComplete([this, to] {
        // Cleared before SetActivationState below, which would otherwise return at once and leave
        // a change made during the tween unshown.
        safeScaleTweenInProgress = false;
        Owner().SetActive(to > 0);
        // After shrinking from 1 to 0 the object is off, and its scale goes back to 1 so that
        // switching it on without a tween shows it at full size.
        Owner().SetLocalScale(1);
        SetActivationState(true);
    });
}

void CraftingTimerDisplay::Describe(Engine::Fields<CraftingTimerDisplay>& fields)
{
    fields.Add("textField", &CraftingTimerDisplay::textField);
    fields.Add("timeFields", &CraftingTimerDisplay::timeFields);
    fields.Add("lockedStateObject", &CraftingTimerDisplay::lockedStateObject);
    fields.Add("emptyStateObject", &CraftingTimerDisplay::emptyStateObject);
    fields.Add("inProgressStateObject", &CraftingTimerDisplay::inProgressStateObject);
    fields.Add("completeStateObject", &CraftingTimerDisplay::completeStateObject);
}

void CraftingTimerDisplay::OnEnable()
{
    const auto refresh = [this] { RefreshCraftingState(); };
    listening.To(Inventory().OnInventoryItemUnlocked, refresh);
    listening.To(Labs().OnCraftStarted, refresh);
    listening.To(Labs().OnCraftFinished, refresh);
    listening.To(Labs().OnCraftRedeemed, refresh);
    listening.To<Events::CraftingLabsReloaded>(refresh);
    listening.To<Events::NetworkDataLoaded>(refresh);
    // Covers whatever changed while the component was disabled and had no listeners.
    refresh();
}

void CraftingTimerDisplay::RefreshCraftingState()
{
    // Ends an earlier countdown first, or two events in a row would leave two routines writing the
    // same label.
    StopAllRoutines();
    // Tested before the lab, so that Locked wins whatever the lab holds.
    if (!IsUnlocked()) {
        SetState(CraftingState::Locked);
    } else if (IsRunning(FocusedLab())) {
        SetState(CraftingState::InProgress);
        StartRoutine(CountDown());
    } else {
        SetState(IsComplete(FocusedLab()) ? CraftingState::Complete : CraftingState::Empty);
    }
}

void CraftingTimerDisplay::SetState(CraftingState state)
{
    lockedStateObject->SetActive(state == CraftingState::Locked);
    emptyStateObject->SetActive(state == CraftingState::Empty);
    inProgressStateObject->SetActive(state == CraftingState::InProgress);
    completeStateObject->SetActive(state == CraftingState::Complete);
}

Engine::Routine CraftingTimerDisplay::CountDown()
{
    while (IsBusy(FocusedLab())) {
        ShowText(textField, App::Localizer().GetTimeString(TimeLeft(*FocusedLab()), timeFields, true));
        co_await Engine::Seconds(1);
    }
    RefreshCraftingState();
}

} // namespace Tessarine
