#include "features/crafting/CraftingTypes.h"

#include "engine/reflect/TypeRegistry.h"
#include "features/crafting/CraftingGemTarget.h"
#include "features/crafting/Recipes.h"

namespace Tessarine {

void RegisterCraftingTypes(Engine::TypeRegistry& types)
{
    types.Add<RecipeDescription, RecipeBook, CraftingGemTarget>();
}

} // namespace Tessarine
