#pragma once

#include "features/crafting/screens/ingredients/IngredientItemWidget.h"

namespace Tessarine {

/// The crafting panel's strip of halo gems. Its animations pass along the cells one after another.
class FullIngredientInventory : public Engine::Component {
public:
    struct HaloGemGridObject {
        static void Describe(Engine::Fields<HaloGemGridObject>& fields);

        InventoryItem* HaloGem = nullptr;
        /// Raises the gem's art in its cell.
        float VerticalOffset = 0;
    };

    static void Describe(Engine::Fields<FullIngredientInventory>& fields);

    /// Makes the cells that it still lacks.
    void InitContent();
    void InitGemsToIdle() { StartRoutine(StaggerLoad()); }
    /// The recipe may be null.
    void SetStateForRecipe(const RecipeDescription* recipe);
    void RefreshIngredients();

    void PlayCraftingUse(const RecipeDescription& recipe) { StartRoutine(StaggerUse(recipe.Inputs)); }
    void PlayGemsBought();
    void PlayCraftingAnim(Ui::CraftingPanelState state, float staggerSeconds);

private:
    void OnFirstRun() override { InitContent(); }

    Engine::Routine StaggerLoad();
    Engine::Routine StaggerUse(std::vector<Descriptor*> inputs);
    Engine::Routine StaggerState(Ui::CraftingPanelState state, float staggerSeconds);

    float TimePerIngredientUsed = 0;
    std::vector<HaloGemGridObject> haloGems;
    Engine::Handle<Engine::SceneObject> gemLayoutGroup;
    Engine::Handle<Ui::IngredientItemWidget> ingredientPrefab;

    std::vector<Engine::Handle<Ui::IngredientItemWidget>> ingredients;
};

} // namespace Tessarine
