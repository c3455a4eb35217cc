/*
 * Builds a row of gem cells from a configured list and passes quantities and animations on to them
 * in that order. InitContent makes the cells, and before it has run the other methods have none to
 * work on. SetStateForRecipe gives each cell its required amount. The staggered animations are
 * routines that wait between cells, so they go on after the call that started them.
 */
#include "features/crafting/screens/ingredients/FullIngredientInventory.h"

#include "content/items/InventoryItem.h"

namespace Tessarine {

void FullIngredientInventory::HaloGemGridObject::Describe(Engine::Fields<HaloGemGridObject>& fields)
{
    fields.Add("HaloGem", &HaloGemGridObject::HaloGem);
    fields.Add("VerticalOffset", &HaloGemGridObject::VerticalOffset);
}

void FullIngredientInventory::Describe(Engine::Fields<FullIngredientInventory>& fields)
{
    fields.Add("TimePerIngredientUsed", &FullIngredientInventory::TimePerIngredientUsed);
    fields.Add("haloGems", &FullIngredientInventory::haloGems);
    fields.Add("gemLayoutGroup", &FullIngredientInventory::gemLayoutGroup);
    fields.Add("ingredientPrefab", &FullIngredientInventory::ingredientPrefab);
}

void FullIngredientInventory::InitContent()
{
    // The number of cells is also the index of the next gem, so a repeated call adds nothing. With
    // 7 gems and 5 cells it would make those for indexes 5 and 6.
    while (ingredients.size() < haloGems.size()) {
        const HaloGemGridObject& gem = haloGems[ingredients.size()];
        const auto cell = Instantiate(ingredientPrefab, gemLayoutGroup);
        // A quantity of 0 gives the cell its unused look until a recipe is set.
        cell->SetItemAndQuantity(gem.HaloGem, 0);
        cell->HaloGemContainer->SetLocalPosition({0, gem.VerticalOffset, 0});
        ingredients.push_back(cell);
    }
}

void FullIngredientInventory::SetStateForRecipe(const RecipeDescription* recipe)
{
    // No recipe is kept apart from a recipe that needs 0 of a gem, because the cells show the two
    // differently.
    if (!recipe) {
        for (const auto& cell : ingredients) {
            cell->SetQuantity(Ui::IngredientItemWidget::NO_RECIPE);
        }
        return;
    }
    Meta::IPassiveCrafter::Ingredients required = Crafting::Crafter().RequiredIngredients(*recipe);
    for (const auto& cell : ingredients) {
        cell->SetQuantity(required[cell->GetItem()]);
    }
}

void FullIngredientInventory::RefreshIngredients()
{
    for (const auto& cell : ingredients) {
        cell->UpdateQuantityString();
    }
}

void FullIngredientInventory::PlayGemsBought()
{
    for (const auto& cell : ingredients) {
        // The bought animation starts from the unavailable look, so cells in other states are
        // passed over.
        if (cell->InUnavailableState()) {
            cell->PlayBoughtAnim();
        }
    }
}

void FullIngredientInventory::PlayCraftingAnim(Ui::CraftingPanelState state, float staggerSeconds)
{
    StartRoutine(StaggerState(state, staggerSeconds));
}

Engine::Routine FullIngredientInventory::StaggerLoad()
{
    for (const auto& cell : ingredients) {
        cell->PlayIdleAnim();
        co_await Engine::Seconds(ingredients.size() == 1 ? 1 : 0);
    }
}

// Takes the inputs by value, because the routine outlives the call and a reference to the recipe's
// list could dangle.
Engine::Routine FullIngredientInventory::StaggerUse(std::vector<Descriptor*> inputs)
{
    for (const auto& cell : ingredients) {
        if (cell->MatchesInputList(inputs)) {
            cell->PlayUseAnim();
            // Only matching cells cost time. With 0.2 seconds and three matches among seven cells,
            // the flights start at 0, 0.2 and 0.4 seconds.
            co_await Engine::Seconds(TimePerIngredientUsed);
        }
    }
}

Engine::Routine FullIngredientInventory::StaggerState(Ui::CraftingPanelState state, float staggerSeconds)
{
    for (const auto& cell : ingredients) {
        cell->PlayCraftingAnimState(state);
        co_await Engine::Seconds(staggerSeconds);
    }
}

} // namespace Tessarine
