/*
 * Shows a strip of gem cells with the player's counts and, for a recipe, whether each is enough.
 * The strip creates the cells and hands them their items and the recipe. Each cell compares its
 * own count with the required one, derives a display state and plays the animation that leads
 * there from the previous state. While enabled, cells follow the inventory themselves, and the
 * strip follows crafting events to dim them all.
 */
#include "features/crafting/screens/ingredients/IngredientInventory.h"

#include "app/events/PlayerEvents.h"
#include "app/localization/ILocalizer.h"
#include "content/items/InventoryItem.h"
#include "engine/animation/Animator.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "ui/BackButton.h"

namespace Tessarine {

using namespace Crafting;

void IngredientInventoryWidget::Describe(Engine::Fields<IngredientInventoryWidget>& fields)
{
    using Self = IngredientInventoryWidget;
    fields.Add("icon", &Self::icon);
    fields.Add("quantity", &Self::quantity);
    fields.Add("haveQuantity", &Self::haveQuantity);
    fields.Add("haveRequired", &Self::haveRequired);
    fields.Add("dontHaveQuantity", &Self::dontHaveQuantity);
    fields.Add("dontHaveRequired", &Self::dontHaveRequired);
    fields.Add("stateAnimator", &Self::stateAnimator);
    fields.Add("dimmedOverlay", &Self::dimmedOverlay);
}

void IngredientInventoryWidget::OnEnable()
{
    listening.To<Events::NetworkDataLoaded>([this] { UpdateQuantity(); });
    listening.To(Inventory().OnInventoryChanged, [this](const IInventoryItem* changed, int) {
        if (changed == ingredient) {
            Refresh();
        }
    });
    // A cell can be enabled before SetIngredient has given it an item. For one enabled again, this
    // catches up on changes made while it wasn't listening.
    if (ingredient) {
        Refresh();
    }
}

void IngredientInventoryWidget::OnDisable()
{
    listening.Stop();
    // Puts both the state and the animator back to neutral so that they agree. requiredCount is
    // kept, so the Refresh in OnEnable moves the cell on to its proper state again.
    SetDefaultState();
}

std::string IngredientInventoryWidget::AutomationNameSuffix() const
{
    return icon->GetSprite() ? icon->GetSprite()->Name() : "";
}

void IngredientInventoryWidget::SetIngredient(const InventoryItem& item)
{
    // Must be set before Refresh, which looks up the count by it. Only the pointer is kept, so the
    // item must outlive the cell.
    ingredient = &item;
    icon->SetSprite(item.SpriteSupplemental());
    Refresh();
}

void IngredientInventoryWidget::UpdateIngredientStateForRecipe(const RecipeDescription& recipe)
{
    // Needs the ingredient to be set already, as it is the key. A required count of 0 leads to the
    // plain count without a verdict.
    requiredCount = Crafter().RequiredIngredients(recipe)[ingredient];
    Refresh();
}

void IngredientInventoryWidget::Refresh()
{
    // The count comes first, because UpdateState compares it with the required one.
    UpdateQuantity();
    UpdateState();
}

void IngredientInventoryWidget::UpdateQuantity()
{
    currentCount = Inventory().QuantityInInventory(ingredient);
    // The labels of all the states are filled, not just those of the current one, so a change of
    // state needs no new texts.
    for (const auto& label : {quantity, haveQuantity, dontHaveQuantity}) {
        ShowNumber(label, currentCount);
    }
    for (const auto& label : {haveRequired, dontHaveRequired}) {
        App::Localizer().UpdateTextWithLocalizedString(*label, "RatioDisplayWithoutHave",
                                                       {{ILocalizer::REQUIRED, std::to_string(requiredCount)}});
    }
}

// Having exactly enough counts as having it: for 3 required, 2 gives DontHaveInventory, and one
// more gem changes that to HaveInventory and plays "NoHave to Have".
void IngredientInventoryWidget::UpdateState()
{
    const DisplayState oldState = displayState;
    if (requiredCount == 0) {
        displayState = DisplayState::InventoryOnly;
    } else {
        displayState = currentCount < requiredCount ? DisplayState::DontHaveInventory : DisplayState::HaveInventory;
    }
    // Without this test each inventory change would start the animation again.
    if (displayState != oldState) {
        stateAnimator->Play(GetAnimationName(oldState));
    }
}

void IngredientInventoryWidget::SetDefaultState()
{
    displayState = DisplayState::InventoryOnly;
    stateAnimator->Play("Halogem_Neutral");
}

std::string_view IngredientInventoryWidget::GetAnimationName(DisplayState oldState) const
{
    // Rows are the old state and columns the new one, both in the order of DisplayState, so a
    // change to the enum must be made here too. From HaveInventory to DontHaveInventory is row 1,
    // column 2: "Have to NoHave". UpdateState doesn't use the diagonal, since it plays only on a
    // change.
    static constexpr std::string_view FROM_TO[3][3] = {
        {"Halogem_Neutral", "Neutral to Have", "Neutral to NoHave"},
        {"Have to Neutral", "Neutral to Have", "Have to NoHave"},
        {"NoHave to Neutral", "NoHave to Have", "Neutral to NoHave"},
    };
    return FROM_TO[static_cast<int>(oldState)][static_cast<int>(displayState)];
}

void IngredientInventory::Describe(Engine::Fields<IngredientInventory>& fields)
{
    fields.Add("haloGems", &IngredientInventory::haloGems);
    fields.Add("ingredientParents", &IngredientInventory::ingredientParents);
    fields.Add("ingredientPrefab", &IngredientInventory::ingredientPrefab);
    fields.Method("OnClick", &IngredientInventory::OnClick);
}

void IngredientInventory::OnFirstRun()
{
    for (size_t index = 0; index < ingredientParents.size(); ++index) {
        ingredientList.push_back(Instantiate(ingredientPrefab, ingredientParents[index]));
        // There must be at least as many gems as parents, or at() throws. Surplus gems get no
        // cell.
        ingredientList.back()->SetIngredient(*haloGems.at(index));
    }
    // A recipe may have been set before there were cells, when it could only be remembered.
    if (currentRecipe) {
        UpdateIngredientStateForRecipe(*currentRecipe);
    }
    UpdateDimState(false);
}

void IngredientInventory::OnEnable()
{
    // The back button is optional. Its registration is paired with the one undone in OnDisable.
    if (const auto backButton = Owner().Find<Meta::BackButton>()) {
        backButton->RegisterBackButton();
    }
    listening.To<Events::CraftingStarted>([this] { UpdateDimState(false); });
    listening.To<Events::CraftingRedeemed>([this] { UpdateDimState(true); });
    listening.To<Events::CraftingHurried>([this] { UpdateDimState(true); });
    UpdateDimState(false);
}

void IngredientInventory::OnDisable()
{
    if (const auto backButton = Owner().Find<Meta::BackButton>()) {
        backButton->UnregisterBackButton();
    }
    listening.Stop();
}

void IngredientInventory::UpdateIngredientStateForRecipe(const RecipeDescription& recipe)
{
    // Only the address is kept, so the recipe must stay alive as long as the strip may use it.
    currentRecipe = &recipe;
    for (const auto& cell : ingredientList) {
        cell->UpdateIngredientStateForRecipe(recipe);
    }
}

void IngredientInventory::UpdateDimState(bool fromRedeem)
{
    for (const auto& cell : ingredientList) {
        // fromRedeem lifts the dimming whatever the lab reports. Otherwise the lab alone decides.
        cell->UpdateDimOverlay(IsBusy(FocusedLab()) && !fromRedeem);
    }
}

} // namespace Tessarine
