#pragma once

#include "engine/core/Event.h"
#include "engine/scene/SceneObject.h"
#include "ui/dialogs/LeavingPicture.h"

namespace Tessarine {

class BoostInfoComponent;
class OfferDescription;

namespace Ui {
class SelectARecipe;
}

/// The open crafting panel's bar, and the buttons that belong to no card. It forwards them to the panel.
class RecipeWidgetManager : public Engine::Component {
public:
    static void Describe(Engine::Fields<RecipeWidgetManager>& fields);

    void ShowCollectButton(bool show) { ShowOrHideInMotion(collectButton, show); }
    void EnableCollectButton(bool enable);
    void EnableCraftingButton(bool enable);
    /// The open view is the look for opening the list.
    void ShowFormulaListButton(bool show, bool useOpenView);
    void SetListButtonView(bool useOpenView);
    /// For a dialog of recipes that was opened from the bar.
    void OnFormulaDialogClosed() { ShowFormulaListButton(true, true); }

    void SetFUEOffer(const OfferDescription& offer);
    bool InFUE() const;
    /// That of the recipe in view; false while there is none.
    Engine::Handle<BoostInfoComponent> GetCurrentBoostInfo() const;

    /// These two lie on the card's own, and show only when the lesson lifts them.
    ObjectHandle craftButton;
    ObjectHandle hurryButton;
    ObjectHandle collectButton;

    Engine::Handle<Ui::SelectARecipe> owner;
    Engine::Event<> OnCollectClickE;

private:
    void OnCreate() override { collectButton->SetActive(false); }
    void OnEnable() override;

    void OnShowFormulaDialogClick();
    void HandleOnCraftClickCallback();
    void HandleOnHurryClickCallback();
    void HandleOnCollectClickCallback() { OnCollectClickE(); }

    ObjectHandle listButtonContainer;
    ObjectHandle ListButtonOpenView;
    ObjectHandle ListButtonCloesView;
    ObjectHandle HUDBackground;
    ObjectHandle HUDBackgroundNotch;
};

} // namespace Tessarine
