/*
 * Declares a widget that ties one inventory item to the quantity a recipe needs of it, and shows
 * the two through a gem controller and count labels. Callers set the item and quantity and pick
 * the animation to play. The gem controller's animation state also serves as a record, since
 * InUnavailableState reads it back instead of a flag. The event subscriptions end when the widget
 * is disabled.
 */
#pragma once

#include "features/crafting/screens/CraftingSupport.h"
#include "features/crafting/screens/ingredients/CraftingInventoryGemController.h"
#include "features/crafting/screens/panel/CraftingPanelState.h"
#include "ui/AutomationInterfaces.h"

namespace Engine {
class Image;
}

namespace Tessarine {
class FadeCanvasGroup;
}

namespace Tessarine::Ui {

/// A halo gem with how many the player has, and how many a recipe needs. The count turns red when that is too few.
class IngredientItemWidget : public Engine::Component, public Automation::IAutomationNameSuffix {
public:
    // Negative, so that it cannot be mistaken for 0, which already stands for a gem that the
    // recipe leaves out.
    static constexpr int NO_RECIPE = -1;

    static void Describe(Engine::Fields<IngredientItemWidget>& fields);

    void SetItemAndQuantity(const IInventoryItem* item, int quantity);
    /// 0 for a gem that the recipe does not use, or NO_RECIPE.
    void SetQuantity(int quantity);
    const IInventoryItem* GetItem() const { return Item; }
    void UpdateQuantityString();

    void PlayIdleAnim();
    void PlayUseAnim();
    void PlayBoughtAnim();
    void PlayNotUsedAnim();
    void PlayCraftingAnimState(CraftingPanelState state);
    // Answers false while there is no gem controller. It depends on the literal state name, so
    // renaming that state in the animator changes the answer without any compile error.
    bool InUnavailableState() const { return gemController && gemController->IsInState("GemUnavailable_Idle"); }
    bool MatchesInputList(const std::vector<Descriptor*>& inputs) const;

    Engine::Handle<Engine::SceneObject> HaloGemContainer;

private:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override { listening.Stop(); }
    std::string AutomationNameSuffix() const override { return Item ? Item->NameSingular() : ""; }

    bool CanPay() const;
    std::string QuantityText() const;
    void FadeCountIn();
    void DimCount();

    Engine::Handle<CraftingInventoryGemController> HaloGemPrefab;
    Engine::Handle<Engine::Image> Icon;
    Engine::Handle<Engine::Label> QuantityLabel;
    Engine::Handle<Engine::Label> RedQuantityLabel;
    bool onlyShowRequired = false;
    bool onlyShowHave = false;
    Engine::Handle<FadeCanvasGroup> fadeCostCanvas;
    float fadeCostToAlpha = 0.35f;

    // Null until an item is given, which is why AutomationNameSuffix tests it before asking for a
    // name.
    const IInventoryItem* Item = nullptr;
    int QuantityRequired = 0;
    Engine::Handle<CraftingInventoryGemController> gemController;
    Crafting::Listening listening;
};

} // namespace Tessarine::Ui
