#pragma once

#include "features/crafting/screens/panel/BoostInfoComponent.h"
#include "ui/AutomationInterfaces.h"

namespace Engine {
class CanvasGroup;
}

namespace Tessarine::Ui {

class SelectARecipe;

/// Presents the recipe in view, and follows by its animator whether the lab is crafting it or has it ready.
class SelectARecipeWidget : public Engine::Component, public Automation::IAutomationNameSuffix {
public:
    static void Describe(Engine::Fields<SelectARecipeWidget>& fields);

    void SetRecipeAndOwner(const RecipeDescription& recipe, SelectARecipe& panel);
    void UpdateDisplay();
    /// Fades it in.
    void UpdateVisibility(bool instant);

    /// Also while the result waits.
    bool IsCurrentlyCrafting() const;
    bool IsCurrentlyCraftingAndDone() const;

    Engine::Handle<BoostInfoComponent> BoostInfo;

private:
    void OnEnable() override;
    void OnDisable() override { listening.Stop(); }
    std::string AutomationNameSuffix() const override { return Recipe ? Recipe->DisplayName() : ""; }

    template <class Event>
    void UpdateAnimationOn(bool fromRedeem);
    void UpdateAnimation(bool fromRedeem);
    void UpdateInventoryAnimationEvent();

    float visibilityFadeTime = 0;
    Engine::Handle<Engine::Label> titleText;
    Engine::Handle<Engine::Image> icon;
    Engine::Handle<Engine::Image> icon2;
    Engine::Handle<Engine::CanvasGroup> canvasGroup;
    Engine::Handle<Engine::Animator> animator;

    Engine::Handle<SelectARecipe> owner;
    const RecipeDescription* Recipe = nullptr;
    Crafting::Listening listening;
};

} // namespace Tessarine::Ui
