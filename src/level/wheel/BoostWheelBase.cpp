/*
 * Keeps the boost icons in step with the inventory, the board and the tooltips. Enabling resets
 * the state, filters the boosts and lets the derived class build the icons through BuildIcons;
 * disabling destroys them and drops the subscriptions made on enabling. Events from outside change
 * a few shared flags, which are then passed on to the icons. Locks and board motion go to shown
 * and spare icons alike, whereas button states are refreshed for visible ones.
 */
#include "level/wheel/BoostWheelBase.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/flow/IGameStateProvider.h"
#include "board/view/ViewBoard.h"
#include "features/crafting/CraftingEvents.h"
#include "level/boosts/BoostDescription.h"
#include "level/boosts/Boosts.h"
#include "level/wheel/RecipeIcon.h"
#include "profile/IPlayerInventory.h"
#include "profile/LocalRecords.h"
#include "tutorial/tooltips/TooltipEvents.h"
#include "tutorial/tooltips/TooltipHelper.h"

namespace Tessarine {

void BoostWheelBase::Describe(Engine::Fields<BoostWheelBase>& fields)
{
    fields.Add("minimumNumberOfBoostForScrolling", &BoostWheelBase::minimumNumberOfBoostForScrolling);
    fields.Add("scrollSpeed", &BoostWheelBase::scrollSpeed);
    fields.Add("boostIconPrefab", &BoostWheelBase::boostIconPrefab);
}

void BoostWheelBase::OnCreate()
{
    // Registered once at creation and not dropped in OnDisable. A redemption while disabled finds
    // no icons to update, since RemoveIcons has emptied the lists.
    App::EventManager().RegisterListenerForEvent<Events::CraftingRedeemed>(
        this, [this](const auto& /*event*/) { UpdateButtonStates(); });
}

void BoostWheelBase::OnEnable()
{
    // The flags are reset before the icons are built, because CreateIcon copies the lock and
    // motion flags into new ones.
    activeBoost = nullptr;
    isControlDisabled = false;
    isTooltipShown = false;
    areIconsLocked = false;
    isBoardInMotion = false;
    ShowUnlockedBoosts();

    Inventory().OnInventoryItemUnlocked.Add(this, &BoostWheelBase::OnItemUnlocked);
    View::ViewBoard::BoostActiveEvent().Add(this, &BoostWheelBase::OnBoostActiveEvent);
    App::GameState().OnActionsActive.Add(this, &BoostWheelBase::HandleOnActionsActive);
}

void BoostWheelBase::OnDisable()
{
    RemoveIcons();
    // Matches the subscriptions in OnEnable. Without this, enabling again would add the handlers a
    // second time.
    Inventory().OnInventoryItemUnlocked.RemoveAll(this);
    View::ViewBoard::BoostActiveEvent().RemoveAll(this);
    App::GameState().OnActionsActive.RemoveAll(this);
}

void BoostWheelBase::ShowUnlockedBoosts()
{
    boostData = Boosts::All()->Items();
    // Filters this object's own list, and the boosts that remain keep their order.
    std::erase_if(boostData, [](const BoostDescription* boost) { return !Inventory().IsUnlocked(boost); });
    BuildIcons();
    UpdateButtonStates();
}

void BoostWheelBase::RemoveIcons()
{
    for (const IconHandle& icon : AllIcons()) {
        Destroy(icon->Owner());
    }
    visibleBoostIcons.clear();
    unusedBoostIcons.clear();
}

void BoostWheelBase::OnItemUnlocked(const IUnlockableItem* item)
{
    if (const auto* boost = dynamic_cast<const BoostDescription*>(item)) {
        // The selection ends while its icon still exists. Then the order matters again: the new
        // boost must be built and brought into view before GetIconForBoost, which searches the
        // shown icons and not the spare ones.
        CancelSelection();
        RemoveIcons();
        ShowUnlockedBoosts();
        CenterOnBoost(boost);
        if (const IconHandle icon = GetIconForBoost(boost)) {
            icon->Grow();
        }
    }
}

BoostWheelBase::IconHandle BoostWheelBase::GetIconForBoost(const BoostDescription* boost) const
{
    const auto icon =
        std::ranges::find(visibleBoostIcons, boost, [](const IconHandle& shown) { return shown->Boost(); });
    return icon != visibleBoostIcons.end() ? *icon : IconHandle();
}

std::vector<BoostWheelBase::IconHandle> BoostWheelBase::GetVisibleIcons(int count) const
{
    // Out of range counts are cut to fit: with 5 icons shown, 8 gives all 5 and -1 gives none.
    const auto taken = std::clamp<std::ptrdiff_t>(count, 0, std::ssize(visibleBoostIcons));
    return {visibleBoostIcons.begin(), visibleBoostIcons.begin() + taken};
}

std::vector<BoostWheelBase::IconHandle> BoostWheelBase::AllIcons() const
{
    std::vector<IconHandle> icons = visibleBoostIcons;
    icons.insert(icons.end(), unusedBoostIcons.begin(), unusedBoostIcons.end());
    return icons;
}

BoostWheelBase::IconHandle BoostWheelBase::CreateIcon(Engine::SceneObject& parent)
{
    const IconHandle icon = Instantiate(boostIconPrefab, parent);
    icon->SetActiveEvent.Add(this, &BoostWheelBase::SetRecipeIconActive);
    icon->tooltipHelper->tooltipShown.Add(this, &BoostWheelBase::OnBoostTooltipShown);
    // Hidden until AssignBoost gives it a boost. The lock and motion state is copied here because
    // the icon is in neither list yet, so LockAll and HandleOnActionsActive cannot have reached
    // it.
    icon->SetVisibility(false);
    icon->LockBoosts(areIconsLocked);
    icon->SetBoardInMotion(isBoardInMotion);
    return icon;
}

void BoostWheelBase::AssignBoost(RecipeIcon& icon, BoostDescription* boost)
{
    icon.SetBoost(boost);
    icon.Owner().SetName(std::string(boostButtonPrefix) + boost->Key());
    icon.SetVisibility(true);
}

void BoostWheelBase::UpdateButtonStates() const
{
    for (const IconHandle& icon : visibleBoostIcons) {
        // An icon in the shown list can still be hidden, for want of a boost, and is then skipped.
        if (icon->IsVisible()) {
            icon->UpdateState(activeBoost);
        }
    }
}

void BoostWheelBase::SetRecipeIconActive(RecipeIcon* icon)
{
    // Takes the boost from the icon and not the icon itself, so the selection does not depend on
    // which icon shows it.
    activeBoost = icon ? icon->Boost() : nullptr;
    UpdateButtonStates();
}

void BoostWheelBase::CancelSelection()
{
    // The field is cleared before the call, so code that runs during the toggle finds no
    // selection. A second cancel finds null and does not toggle the mode back.
    if (BoostDescription* selected = std::exchange(activeBoost, nullptr)) {
        BoardTouchControl::Instance()->ToggleHammerMode(selected);
    }
}

void BoostWheelBase::LockItDown()
{
    CancelSelection();
    LockAll(true);
}

void BoostWheelBase::LockAll(bool locked)
{
    areIconsLocked = locked;
    for (const IconHandle& icon : AllIcons()) {
        icon->LockBoosts(locked);
    }
}

void BoostWheelBase::OnBoostActiveEvent(bool isActive)
{
    // The end of a boost does not unlock the icons by itself: with isActive false but a tooltip
    // still shown, IsFrozen keeps them locked.
    LockAll(isActive || IsFrozen());
    UpdateButtonStates();
}

void BoostWheelBase::HandleOnActionsActive(bool areActive)
{
    isBoardInMotion = areActive;
    // The spare too: it may be turned into view before the next notification.
    for (const IconHandle& icon : AllIcons()) {
        icon->SetBoardInMotion(areActive);
    }
    UpdateButtonStates();
}

void BoostWheelBase::OnBoostTooltipShown()
{
    isTooltipShown = true;
    LockItDown();
    // Listens just for as long as the tooltip is shown; OnTooltipsHidden takes the registration
    // back.
    App::EventManager().RegisterListenerForEvent<Events::HideTooltips>(this, &BoostWheelBase::OnTooltipsHidden);
}

void BoostWheelBase::OnTooltipsHidden(const Events::HideTooltips& /*event*/)
{
    App::EventManager().UnregisterListenerForEvent<Events::HideTooltips>(this, &BoostWheelBase::OnTooltipsHidden);
    // Must be cleared before UnlockItUp, which asks IsFrozen and would otherwise lock the icons
    // again. If isControlDisabled is set, they stay locked even so.
    isTooltipShown = false;
    UnlockItUp();
}

} // namespace Tessarine
