/*
 * Shows, hides and enables the buttons of the crafting bar, and picks its background by whether
 * the display has a notch. List, craft and hurry clicks go straight to the owning panel, as do the
 * lesson's offer and queries, so the owner must be set right after the bar is instantiated. A
 * collect click is raised as an event instead, and does nothing until the panel has subscribed.
 */
#include "features/crafting/screens/panel/RecipeWidgetManager.h"

#include "app/platform/IPlugIns.h"
#include "engine/input/Input.h"
#include "engine/ui/controls/Button.h"
#include "features/crafting/screens/panel/SelectARecipe.h"

namespace Tessarine {

void RecipeWidgetManager::Describe(Engine::Fields<RecipeWidgetManager>& fields)
{
    using Self = RecipeWidgetManager;
    fields.Add("craftButton", &Self::craftButton);
    fields.Add("hurryButton", &Self::hurryButton);
    fields.Add("collectButton", &Self::collectButton);
    fields.Add("listButtonContainer", &Self::listButtonContainer);
    fields.Add("ListButtonOpenView", &Self::ListButtonOpenView);
    fields.Add("ListButtonCloesView", &Self::ListButtonCloesView);
    fields.Add("HUDBackground", &Self::HUDBackground);
    fields.Add("HUDBackgroundNotch", &Self::HUDBackgroundNotch);
    fields.Method("OnShowFormulaDialogClick", &Self::OnShowFormulaDialogClick);
    fields.Method("HandleOnCraftClickCallback", &Self::HandleOnCraftClickCallback);
    fields.Method("HandleOnHurryClickCallback", &Self::HandleOnHurryClickCallback);
    fields.Method("HandleOnCollectClickCallback", &Self::HandleOnCollectClickCallback);
}

void RecipeWidgetManager::OnEnable()
{
    // A height of 0 selects the plain background and 1 or more the notch one, so exactly one of
    // the two is active.
    const bool hasNotch = App::PlugIns().GetTopNotchDisplayHeight() >= 1;
    HUDBackground->SetActive(!hasNotch);
    HUDBackgroundNotch->SetActive(hasNotch);
}

void RecipeWidgetManager::EnableCollectButton(bool enable)
{
    // This decides whether the button can be pressed, not whether it is seen; ShowCollectButton
    // does that.
    collectButton->Find<Engine::Button>()->SetInteractable(enable);
}

void RecipeWidgetManager::EnableCraftingButton(bool enable)
{
    craftButton->Find<Engine::Button>()->SetInteractable(enable);
}

void RecipeWidgetManager::ShowFormulaListButton(bool show, bool useOpenView)
{
    if (listButtonContainer) {
        listButtonContainer->Find<Engine::Button>()->SetEnabled(show);
        // A button being hidden is put in its close view whatever the caller asked: show false
        // with useOpenView true gives false.
        SetListButtonView(show && useOpenView);
        listButtonContainer->SetActive(show);
    }
}

void RecipeWidgetManager::SetListButtonView(bool useOpenView)
{
    ListButtonOpenView->SetActive(useOpenView);
    ListButtonCloesView->SetActive(!useOpenView);
}

void RecipeWidgetManager::SetFUEOffer(const OfferDescription& offer)
{
    owner->SetFUEOffer(offer);
}

bool RecipeWidgetManager::InFUE() const
{
    return owner->InFUE();
}

Engine::Handle<BoostInfoComponent> RecipeWidgetManager::GetCurrentBoostInfo() const
{
    return owner->BoostInfoInView();
}

void RecipeWidgetManager::OnShowFormulaDialogClick()
{
    owner->OnShowFormulaListClick();
    Engine::Input::Instance().NoteNewMeaning();
}

void RecipeWidgetManager::HandleOnCraftClickCallback()
{
    owner->OnStartClicked();
}

void RecipeWidgetManager::HandleOnHurryClickCallback()
{
    owner->OnHurryClicked();
}

} // namespace Tessarine
