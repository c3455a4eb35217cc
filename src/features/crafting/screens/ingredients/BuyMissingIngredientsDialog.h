#pragma once

#include "features/crafting/screens/card/PowerFormula.h"
#include "ui/dialogs/Dialog.h"

namespace Tessarine {

namespace Ui {
class IngredientItemWidget;
}

/// Sells the halo gems that a recipe lacks. It stays open until they are bought or it is skipped.
class BuyMissingIngredientsDialog : public Dialog {
public:
    static void Describe(Engine::Fields<BuyMissingIngredientsDialog>& fields);

    /// `source` goes to the coin store. False when no dialog was shown.
    static Engine::Handle<BuyMissingIngredientsDialog> Create(ObjectHandle prefab, std::unique_ptr<IOffer> offer,
                                                              const RecipeDescription& recipe, std::string source);

    void HandleBuyOnClickCallback();
    void HandleSkipOnClickCallback();
    void OnCloseClick() override { HandleSkipOnClickCallback(); }

    Engine::Event<const IOffer&> OnSuccess;
    /// With the purchase's error code, or 0 for a skip.
    Engine::Event<const IOffer&, int> OnCancelled;
    Engine::Event<const IOffer&> OnDeferred;

private:
    void OnFirstRun() override;
    void AddRow(const IContentItem& item, int amount);
    void OnOfferSuccessful();

    Engine::Handle<Engine::Label> Title;
    Engine::Handle<Engine::Label> Description;
    Engine::Handle<Engine::Label> BuyLabel;
    Engine::Handle<PowerFormula> Formula;
    ObjectHandle purchasedIngredientLayoutGroup;
    Engine::Handle<Ui::IngredientItemWidget> ingredientPrefab;

    std::unique_ptr<IOffer> Offer;
    const RecipeDescription* recipe = nullptr;
    std::string sourceForMetrics;
};

} // namespace Tessarine
