#pragma once

#include "engine/scene/SceneObject.h"
#include "features/crafting/screens/CraftingSupport.h"
#include "ui/AutomationInterfaces.h"
#include "ui/dialogs/LeavingPicture.h"

namespace Engine {
class Animator;
class Image;
} // namespace Engine

namespace Tessarine {

/// A cell of the level's strip of halo gems: a count, and for a recipe whether that is enough.
class IngredientInventoryWidget : public Engine::Component, public Automation::IAutomationNameSuffix {
public:
    enum class DisplayState { InventoryOnly, HaveInventory, DontHaveInventory };

    static void Describe(Engine::Fields<IngredientInventoryWidget>& fields);

    void SetIngredient(const InventoryItem& item);
    void UpdateIngredientStateForRecipe(const RecipeDescription& recipe);
    void UpdateDimOverlay(bool dimmed) { dimmedOverlay->SetActive(dimmed); }

private:
    void OnEnable() override;
    void OnDisable() override;
    std::string AutomationNameSuffix() const override;

    void Refresh();
    void UpdateQuantity();
    void UpdateState();
    void SetDefaultState();
    std::string_view GetAnimationName(DisplayState oldState) const;

    Engine::Handle<Engine::Image> icon;
    Engine::Handle<Engine::Label> quantity;
    Engine::Handle<Engine::Label> haveQuantity;
    Engine::Handle<Engine::Label> haveRequired;
    Engine::Handle<Engine::Label> dontHaveQuantity;
    Engine::Handle<Engine::Label> dontHaveRequired;
    Engine::Handle<Engine::Animator> stateAnimator;
    Engine::Handle<Engine::SceneObject> dimmedOverlay;

    const InventoryItem* ingredient = nullptr;
    int requiredCount = 0;
    int currentCount = 0;
    DisplayState displayState = DisplayState::InventoryOnly;
    Crafting::Listening listening;
};

/// The strip that shows the player's halo gems during a level. It is dimmed while the lab is busy.
class IngredientInventory : public Engine::Component {
public:
    static void Describe(Engine::Fields<IngredientInventory>& fields);

    void UpdateIngredientStateForRecipe(const RecipeDescription& recipe);
    void OnClick() { HideInMotion(Owner()); }

private:
    void OnFirstRun() override;
    void OnEnable() override;
    void OnDisable() override;

    /// The lab is still busy while it reports a craft as collected.
    void UpdateDimState(bool fromRedeem);

    std::vector<InventoryItem*> haloGems;
    std::vector<Engine::Handle<Engine::SceneObject>> ingredientParents;
    Engine::Handle<IngredientInventoryWidget> ingredientPrefab;

    std::vector<Engine::Handle<IngredientInventoryWidget>> ingredientList;
    const RecipeDescription* currentRecipe = nullptr;
    Crafting::Listening listening;
};

} // namespace Tessarine
