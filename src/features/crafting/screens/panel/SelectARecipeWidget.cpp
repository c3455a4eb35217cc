/*
 * Shows the recipe the panel is working on, with its title, icons and boost details, and keeps its
 * animation in step with the focused lab. SetRecipeAndOwner must come first, since the display and
 * the animation event use the recipe and the panel unchecked. After that, crafting events for the
 * same recipe lead to UpdateAnimation, which picks a clip from the lab's progress and the clip now
 * playing.
 */
#include "features/crafting/screens/panel/SelectARecipeWidget.h"

#include "content/items/InventoryItem.h"
#include "engine/animation/Animator.h"
#include "engine/render/Sprite.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "features/crafting/screens/panel/RecipeWidgetManager.h"
#include "features/crafting/screens/panel/SelectARecipe.h"

namespace Tessarine::Ui {

using namespace Crafting;

void SelectARecipeWidget::Describe(Engine::Fields<SelectARecipeWidget>& fields)
{
    fields.Add("visibilityFadeTime", &SelectARecipeWidget::visibilityFadeTime);
    fields.Add("titleText", &SelectARecipeWidget::titleText);
    fields.Add("icon", &SelectARecipeWidget::icon);
    fields.Add("icon2", &SelectARecipeWidget::icon2);
    fields.Add("canvasGroup", &SelectARecipeWidget::canvasGroup);
    fields.Add("animator", &SelectARecipeWidget::animator);
    fields.Add("BoostInfo", &SelectARecipeWidget::BoostInfo);
    fields.Method("UpdateInventoryAnimationEvent", &SelectARecipeWidget::UpdateInventoryAnimationEvent);
}

template <class Event>
void SelectARecipeWidget::UpdateAnimationOn(bool fromRedeem)
{
    listening.To<Event>([this, fromRedeem](const Event& event) {
        // The recipe is read when the event arrives, not when listening began, so the handler
        // follows a later SetRecipeAndOwner. Recipes match by address, not content.
        if (event.Recipe == Recipe) {
            UpdateAnimation(fromRedeem);
        }
    });
}

void SelectARecipeWidget::OnEnable()
{
    UpdateAnimationOn<Events::CraftingStarted>(false);
    UpdateAnimationOn<Events::CraftingFinished>(false);
    UpdateAnimationOn<Events::CraftingHurried>(true);
    UpdateAnimationOn<Events::CraftingRedeemed>(true);
    // Without an owner no recipe has been set yet, and there is nothing to animate.
    if (owner) {
        UpdateAnimation(false);
    }
}

void SelectARecipeWidget::SetRecipeAndOwner(const RecipeDescription& recipe, SelectARecipe& panel)
{
    Recipe = &recipe;
    owner = panel;
    UpdateDisplay();
}

void SelectARecipeWidget::UpdateDisplay()
{
    ShowText(titleText, Recipe->DisplayName());
    icon->SetSprite(Recipe->Output->SpriteSupplemental());
    icon2->SetSprite(Recipe->Output->SpriteSupplemental());
    BoostInfo->Setup(*Recipe, true);
}

void SelectARecipeWidget::UpdateVisibility(bool instant)
{
    if (instant) {
        titleText->SetAlpha(1);
        canvasGroup->SetAlpha(1);
    } else {
        // The title fades from its present alpha, while the group starts again from 0.
        Engine::Tween::Alpha(titleText->Owner(), 1, visibilityFadeTime);
        Engine::Tween::Alpha(canvasGroup->Owner(), 1, visibilityFadeTime).From(0.0f);
    }
}

bool SelectARecipeWidget::IsCurrentlyCrafting() const
{
    return IsBusy(FocusedLab()) && FocusedLab()->CurrentRecipe() == Recipe;
}

bool SelectARecipeWidget::IsCurrentlyCraftingAndDone() const
{
    return IsCurrentlyCrafting() && FocusedLab()->IsComplete();
}

void SelectARecipeWidget::UpdateAnimation(bool fromRedeem)
{
    const bool inCollect = animator->IsInState("Collect") || animator->IsInState("Craft to Collect");
    const bool inCraft = animator->IsInState("Craft") || animator->IsInState("Idle to Craft");
    // A redeem or hurry resets the clip even if the lab still reports this recipe.
    if ((fromRedeem || !IsCurrentlyCrafting()) && (inCraft || inCollect)) {
        // Only a clip from the crafting or collecting stage needs winding back.
        animator->Play("Collect to Idle");
    } else if (IsCurrentlyCraftingAndDone() && !inCollect) {
        animator->Play("Craft to Collect");
    } else if (IsCurrentlyCrafting() && !inCraft) {
        animator->Play("Idle to Craft");
    } else {
        animator->Play("Idle");
    }
}

void SelectARecipeWidget::UpdateInventoryAnimationEvent()
{
    // Refreshes the boost count even when the panel has no widget manager.
    BoostInfo->UpdateBoostInventory();
    if (const auto bar = owner->GetWidgetManager()) {
        bar->EnableCraftingButton(true);
    }
}

} // namespace Tessarine::Ui
