#include "features/crafting/CraftingOffers.h"

#include "app/localization/LocalText.h"
#include "content/maps/Currencies.h"
#include "features/crafting/ICraftLabs.h"
#include "features/crafting/RecipeDescription.h"
#include "profile/IMetagame.h"
#include "profile/LocalRecords.h"
#include "store/OfferDescription.h"
#include "tutorial/FUEHelper.h"

namespace Tessarine::Crafting {

const InventoryItem* CraftingOffer::Currency() const
{
    return Currencies::Gold();
}

HurryOffer::HurryOffer(const ICraftLab& lab) : originalOffer(lab.CurrentRecipe()->InstantOffer)
{
    calculatedCost = Metagame().GetCostForTime(lab.TimeRemaining());
}

const std::string& HurryOffer::Key() const
{
    return originalOffer->Key();
}

std::string HurryOffer::DisplayName() const
{
    return originalOffer->DisplayName();
}

std::string HurryOffer::Description() const
{
    return originalOffer->Description();
}

const InventoryItem* HurryOffer::Currency() const
{
    return originalOffer->Currency();
}

} // namespace Tessarine::Crafting

namespace Tessarine::Ui {

InstantBuyOffer::InstantBuyOffer(const RecipeDescription& recipe) : recipeDescription(&recipe)
{
    CalculateCost();
}

void InstantBuyOffer::CalculateCost()
{
    const Meta::IMetagame& metagame = Metagame();
    missingItems = metagame.MissingCraftIngredients(*recipeDescription);
    calculatedCost = metagame.GetCostForTime(recipeDescription->GetTimeToCraft());
    for (const auto& [item, count] : missingItems) {
        calculatedCost += item->CraftingCoinValue() * count;
    }
    if (FUEHelper::IsTutorialShowing()) {
        calculatedCost = 0;
    }
}

const std::string& InstantBuyOffer::Key() const
{
    static const std::string key = "BuyInstantlyOffer";
    return key;
}

MissingOffer::MissingOffer(ItemCounts missingItems) : MissingItems(std::move(missingItems))
{
    CalculateCost();
}

void MissingOffer::CalculateCost()
{
    calculatedCost = 0;
    for (const auto& [content, count] : MissingItems) {
        if (const auto* item = dynamic_cast<const IInventoryItem*>(content)) {
            calculatedCost += item->CraftingCoinValue() * count;
        }
    }
}

const std::string& MissingOffer::Key() const
{
    static const std::string key = "MissingIngredientsOffer";
    return key;
}

std::string MissingOffer::DisplayName() const
{
    return Localized("BuyMissingIngredientDialogTitle");
}

std::string MissingOffer::Description() const
{
    return Localized("BuyMissingIngredientDialogDescription");
}

} // namespace Tessarine::Ui
