#include "features/crafting/CraftingTypes.h"

#include "engine/reflect/TypeRegistry.h"
#include "features/crafting/CraftingGemTarget.h"
#include "features/crafting/Recipes.h"
#include "features/crafting/screens/card/CraftingHurryButton.h"
#include "features/crafting/screens/card/IngredientItemWidgetFormula.h"
#include "features/crafting/screens/card/PowerFormula.h"

namespace Tessarine {

void RegisterCraftingTypes(Engine::TypeRegistry& types)
{
    types.Add<RecipeDescription, RecipeBook, CraftingGemTarget>();
    types.Add<PowerFormula, CraftingHurryButton, Ui::IngredientItemWidgetFormula>();
}

} // namespace Tessarine
