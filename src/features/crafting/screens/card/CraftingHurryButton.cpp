/*
 * Works out the price of hurrying a craft from the time it still needs, and writes it on the
 * button at each update.
 */
#include "features/crafting/screens/card/CraftingHurryButton.h"

#include "engine/ui/Label.h"
#include "features/crafting/screens/panel/SelectARecipe.h"
#include "profile/IMetagame.h"
#include "profile/LocalRecords.h"

namespace Tessarine {

void CraftingHurryButton::Describe(Engine::Fields<CraftingHurryButton>& fields)
{
    fields.Add("buttonNumberText", &CraftingHurryButton::buttonNumberText);
}

void CraftingHurryButton::SetButtonData(const RecipeDescription* hurriedRecipe, const Crafting::ICraftLab* lab)
{
    recipe = hurriedRecipe;
    craftingLab = lab;
    UpdatePrice();
}

void CraftingHurryButton::UpdatePrice()
{
    // The label keeps its last number in these cases.
    if (!recipe || !craftingLab || craftingLab->IsComplete()) {
        return;
    }
    // A free lab still has the time of its last craft.
    const Engine::TimeSpan time = craftingLab->IsBusy() ? craftingLab->TimeRemaining() : recipe->GetTimeToCraft();
    const auto panel = Ui::SelectARecipe::Current();
    // During the panel's InFUE the price reads 0, whatever time is left. Without a panel the
    // normal price holds.
    const bool isFree = panel && panel->InFUE();
    Crafting::ShowNumber(buttonNumberText, isFree ? 0 : Metagame().GetCostForTime(time));
}

} // namespace Tessarine
