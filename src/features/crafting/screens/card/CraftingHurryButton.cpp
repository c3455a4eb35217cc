#include "features/crafting/screens/card/CraftingHurryButton.h"

#include "app/IPlayer.h"
#include "engine/ui/Label.h"
#include "profile/IMetagame.h"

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
    if (!recipe || !craftingLab || craftingLab->IsComplete()) {
        return;
    }
    // A free lab still has the time of its last craft.
    const Engine::TimeSpan time = craftingLab->IsBusy() ? craftingLab->TimeRemaining() : recipe->GetTimeToCraft();
    // TODO(crafting): free in the lesson.
    Crafting::ShowNumber(buttonNumberText, App::LocalPlayer().Metagame().GetCostForTime(time));
}

} // namespace Tessarine
