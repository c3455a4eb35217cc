#include "features/crafting/CraftingTypes.h"

#include "engine/reflect/TypeRegistry.h"
#include "features/crafting/CraftingDeeplinkHandler.h"
#include "features/crafting/CraftingGemTarget.h"
#include "features/crafting/Recipes.h"
#include "features/crafting/screens/CraftingSceneInitializer.h"
#include "features/crafting/screens/card/CraftingHurryButton.h"
#include "features/crafting/screens/card/IngredientItemWidgetFormula.h"
#include "features/crafting/screens/card/PowerFormula.h"
#include "features/crafting/screens/ingredients/BuyMissingIngredientsDialog.h"
#include "features/crafting/screens/ingredients/FullIngredientInventory.h"
#include "features/crafting/screens/ingredients/IngredientInventory.h"
#include "features/crafting/screens/lessons/CraftingFUE.h"
#include "features/crafting/screens/list/PowerFormulaDialog.h"
#include "features/crafting/screens/list/PowerFormulaList.h"
#include "features/crafting/screens/panel/CraftingContent.h"
#include "features/crafting/screens/panel/CraftingScenery.h"
#include "features/crafting/screens/panel/FailedDeeplinkDialog.h"
#include "features/crafting/screens/panel/RecipeWidgetManager.h"
#include "features/crafting/screens/panel/SelectARecipe.h"
#include "features/crafting/screens/panel/SelectARecipeWidget.h"
#include "features/crafting/screens/signs/CraftingMapButton.h"
#include "features/crafting/screens/signs/CraftingNavigationButton.h"
#include "features/crafting/screens/signs/CraftingTooltip.h"
#include "features/crafting/screens/signs/SagaCraftLab.h"

namespace Tessarine {

void RegisterCraftingTypes(Engine::TypeRegistry& types)
{
    using namespace Ui;
    types.Add<RecipeDescription, RecipeBook, CraftingGemTarget, CraftingDeeplinkHandler, CraftingSceneInitializer>();
    types.Add<PowerFormula, CraftingHurryButton, IngredientItemWidgetFormula>();
    types.Add<PowerFormulaList, FormulaListItemControl, FormulaListItemContent, PowerFormulaDialog>();
    types.Add<FullIngredientInventory, IngredientItemWidget, CraftingInventoryGemController, IngredientInventory,
              IngredientInventoryWidget, BuyMissingIngredientsDialog>();
    types.Add<SelectARecipe, RecipeWidgetManager, SelectARecipeWidget, BoostInfoComponent, FailedDeeplinkDialog>();
    types.Add<CraftingEmptyContent, CraftingCreateContent, CraftingProgressContent, CraftingCollectContent,
              CraftingListContent>();
    types.Add<CraftingBackgroundController, Crafting::CraftingStormController, RecipeBoostIcon,
              EmptryCraftingEffectState>();
    types.Add<CraftingNavigationButton, CraftingTooltip, CraftingGate, CraftingTimerDisplay,
              EnableIfNewCraftingItemIsFinished, Meta::Saga::SagaCraftLab>();
    types.Add<CraftingFUE, CraftingFUE2>();
}

} // namespace Tessarine
