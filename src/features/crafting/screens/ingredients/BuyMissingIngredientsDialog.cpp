/*
 * Shows an offer for the ingredients of a recipe and carries out its purchase. Create opens the
 * dialog and hands it the offer, the recipe and the source, from which OnFirstRun fills the texts
 * and adds a row per inventory item. The outcome goes out through the events, and the dialog
 * closes itself only after a success or a skip. It owns the offer but merely points to the recipe,
 * which must outlive it.
 */
#include "features/crafting/screens/ingredients/BuyMissingIngredientsDialog.h"

#include "app/localization/ILocalizer.h"
#include "engine/core/Log.h"
#include "engine/ui/Label.h"
#include "features/crafting/screens/ingredients/IngredientItemWidget.h"
#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"
#include "profile/files/FileTransaction.h"
#include "store/offers/CoinPurchase.h"
#include "ui/dialogs/DialogManager.h"

namespace Tessarine {

using Self = BuyMissingIngredientsDialog;

void BuyMissingIngredientsDialog::Describe(Engine::Fields<Self>& fields)
{
    fields.Base<Dialog>();
    fields.Add("Title", &Self::Title);
    fields.Add("Description", &Self::Description);
    fields.Add("BuyLabel", &Self::BuyLabel);
    fields.Add("Formula", &Self::Formula);
    fields.Add("purchasedIngredientLayoutGroup", &Self::purchasedIngredientLayoutGroup);
    fields.Add("ingredientPrefab", &Self::ingredientPrefab);
    fields.Method("HandleBuyOnClickCallback", &Self::HandleBuyOnClickCallback);
    fields.Method("HandleSkipOnClickCallback", &Self::HandleSkipOnClickCallback);
}

Engine::Handle<Self> BuyMissingIngredientsDialog::Create(ObjectHandle prefab, std::unique_ptr<IOffer> offer,
                                                         const RecipeDescription& recipe, std::string source)
{
    const auto dialog = DialogManager::Instance()->ShowDialog<Self>(prefab);
    // If no dialog opens, the offer is destroyed with the parameter and the caller gets the empty
    // handle.
    if (dialog) {
        dialog->Offer = std::move(offer);
        dialog->recipe = &recipe;
        dialog->sourceForMetrics = std::move(source);
    }
    return dialog;
}

// Reads the offer and the recipe unchecked, so it must run after Create has stored them.
void BuyMissingIngredientsDialog::OnFirstRun()
{
    ShowText(Title, Offer->DisplayName());
    ShowText(Description, Offer->Description());
    Formula->SetRecipe(*recipe, false, true);
    for (const auto& [item, amount] : Offer->Items()) {
        AddRow(*item, amount);
    }
    App::Localizer().UpdateTextWithLocalizedString(*BuyLabel, "BuyWithCost", {{ILocalizer::COST, Offer->CostString()}});
}

void BuyMissingIngredientsDialog::AddRow(const IContentItem& item, int amount)
{
    // Only the row is left out for another kind of item. The offer itself stays unchanged.
    if (const auto* ingredient = dynamic_cast<const IInventoryItem*>(&item)) {
        Instantiate(ingredientPrefab, purchasedIngredientLayoutGroup)->SetItemAndQuantity(ingredient, amount);
    } else {
        Engine::Log::Error("Offer: {} included non-inventory item : {}", Offer->Key(), item.Key());
    }
}

void BuyMissingIngredientsDialog::HandleBuyOnClickCallback()
{
    // If the player can't afford the offer, the click ends here and the dialog stays open for
    // another try.
    if (IsClosing() || !CanAffordElseShowStore(*Offer, sourceForMetrics)) {
        return;
    }
    // The offer is paid in coins, so that the answer comes before this returns.
    const Persistence::FileTransaction transaction;
    // A failed or deferred purchase only raises its event and leaves the dialog open.
    Profile().PurchaseOffer(
        Offer.get(), [this](IOffer*) { OnOfferSuccessful(); }, [this](IOffer*, int code) { OnCancelled(*Offer, code); },
        [this](IOffer*) { OnDeferred(*Offer); });
}

void BuyMissingIngredientsDialog::OnOfferSuccessful()
{
    // Listeners get a reference to the offer that this dialog owns, so they are told before it
    // closes.
    OnSuccess(*Offer);
    Close();
}

void BuyMissingIngredientsDialog::HandleSkipOnClickCallback()
{
    // Keeps a second click, or one made while the dialog closes after a purchase, from reporting a
    // cancellation.
    if (!IsClosing()) {
        OnCancelled(*Offer, 0);
        Close();
    }
}

} // namespace Tessarine
