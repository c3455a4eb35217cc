/*
 * Shows an ingredient with its count and, if a prefab and a container are set, an animated gem.
 * SetItemAndQuantity stores the item and the required quantity, which together with the inventory
 * decide the text, the label's colour variant and the gem's look. Inventory events refresh only
 * the labels. The gem's look changes through SetQuantity and the animation methods, which also
 * fade the count in or dim it.
 */
#include "features/crafting/screens/ingredients/IngredientItemWidget.h"

#include "app/events/PlayerEvents.h"
#include "app/localization/ILocalizer.h"
#include "app/localization/LocalText.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "ui/widgets/motion/FadeCanvasGroup.h"

namespace Tessarine::Ui {

using namespace Crafting;

void IngredientItemWidget::Describe(Engine::Fields<IngredientItemWidget>& fields)
{
    fields.Add("HaloGemPrefab", &IngredientItemWidget::HaloGemPrefab);
    fields.Add("HaloGemContainer", &IngredientItemWidget::HaloGemContainer);
    fields.Add("Icon", &IngredientItemWidget::Icon);
    fields.Add("QuantityLabel", &IngredientItemWidget::QuantityLabel);
    fields.Add("RedQuantityLabel", &IngredientItemWidget::RedQuantityLabel);
    fields.Add("onlyShowRequired", &IngredientItemWidget::onlyShowRequired);
    fields.Add("onlyShowHave", &IngredientItemWidget::onlyShowHave);
    fields.Add("fadeCostCanvas", &IngredientItemWidget::fadeCostCanvas);
    fields.Add("fadeCostToAlpha", &IngredientItemWidget::fadeCostToAlpha);
}

void IngredientItemWidget::OnCreate()
{
    // Callers use SetItemAndQuantity straight after instantiating the widget, and the gem must
    // exist by then to be given its look.
    if (HaloGemPrefab && HaloGemContainer) {
        gemController = Instantiate(HaloGemPrefab, HaloGemContainer);
    }
}

void IngredientItemWidget::OnEnable()
{
    // There may be no item yet, in which case this does nothing and SetItemAndQuantity fills the
    // labels later.
    UpdateQuantityString();
    listening.To<Events::NetworkDataLoaded>([this] { UpdateQuantityString(); });
    listening.To(Inventory().OnInventoryChanged, [this](const IInventoryItem* changed, int) {
        if (changed == Item) {
            UpdateQuantityString();
        }
    });
}

void IngredientItemWidget::SetItemAndQuantity(const IInventoryItem* item, int quantity)
{
    // The item and the gem are chosen before SetQuantity, which checks the inventory for this item
    // and plays the look on that gem.
    Item = item;
    if (Icon) {
        Icon->SetSprite(item->SpriteSupplemental());
    }
    if (gemController) {
        gemController->SetGem(item);
    }
    SetQuantity(quantity);
}

void IngredientItemWidget::SetQuantity(int quantity)
{
    QuantityRequired = quantity;
    // Comes before the test for a gem, so that a widget without one still shows its count.
    UpdateQuantityString();
    if (!gemController) {
        return;
    }
    // The sign picks the look: above zero the gem is needed and shown as available or not, zero
    // means the recipe doesn't use it, and below zero it is inactive.
    if (quantity > 0) {
        gemController->PlayAvailableAnim(CanPay());
    } else if (quantity < 0) {
        gemController->PlayInactive();
    } else {
        gemController->PlayNotUsed();
    }
}

bool IngredientItemWidget::CanPay() const
{
    // Quantities below 1 count as payable without asking the inventory, so an unused gem isn't
    // marked as lacking.
    return QuantityRequired < 1 || Inventory().CanSpendInventory(Item, QuantityRequired);
}

std::string IngredientItemWidget::QuantityText() const
{
    const std::string have = std::to_string(Inventory().QuantityInInventory(Item));
    const std::string required = std::to_string(QuantityRequired);
    // Wins over onlyShowHave if both are set.
    if (onlyShowRequired) {
        return required;
    }
    // "3/0" and "3/-1" would tell the player nothing.
    if (onlyShowHave || QuantityRequired < 1) {
        return have;
    }
    // Reached only with a requirement of at least 1, for example 2 held and 3 required.
    return Localized(ILocalizer::RATIO_DISPLAY, {{ILocalizer::HAVE, have}, {ILocalizer::REQUIRED, required}});
}

void IngredientItemWidget::UpdateQuantityString()
{
    if (!Item || !QuantityLabel) {
        return;
    }
    ShowText(QuantityLabel, QuantityText());
    // Both labels get the same text, and one of them is active at a time: with 2 of 3 gems the red
    // one, with 3 the normal one. Without a red label the normal one keeps its active state.
    if (RedQuantityLabel) {
        ShowText(RedQuantityLabel, QuantityLabel->Text());
        QuantityLabel->Owner().SetActive(CanPay());
        RedQuantityLabel->Owner().SetActive(!CanPay());
    }
}

bool IngredientItemWidget::MatchesInputList(const std::vector<Descriptor*>& inputs) const
{
    return gemController && gemController->MatchesInputList(inputs);
}

void IngredientItemWidget::PlayIdleAnim()
{
    if (gemController) {
        gemController->PlayIdle();
        FadeCountIn();
    }
}

void IngredientItemWidget::PlayUseAnim()
{
    if (gemController) {
        gemController->PlayUseAnim();
        DimCount();
    }
}

void IngredientItemWidget::PlayBoughtAnim()
{
    if (gemController) {
        gemController->PlayBoughtAnim();
        DimCount();
    }
}

void IngredientItemWidget::PlayNotUsedAnim()
{
    if (gemController) {
        gemController->PlayNotUsed();
    }
    // Dims the count even when there is no gem, unlike the use and bought animations.
    DimCount();
}

void IngredientItemWidget::PlayCraftingAnimState(CraftingPanelState state)
{
    switch (state) {
    case CraftingPanelState::EmptyIntro:
        PlayIdleAnim();
        break;
    case CraftingPanelState::ProgressIdle:
    case CraftingPanelState::CraftingFinishedIntro:
        // The gem keeps its current state here, and only the count is dimmed.
        DimCount();
        break;
    case CraftingPanelState::CraftingStartedIntro:
        DimCount();
        // A gem that still looks unavailable leaves that look, and one at rest as unused goes
        // inactive. An available gem is left alone, as its flight is played by PlayUseAnim.
        if (InUnavailableState()) {
            // Goes to the controller directly, because the count has been dimmed already.
            gemController->PlayBoughtAnim();
        } else if (gemController->IsInState("GemNotUsed")) {
            gemController->PlayInactive();
        }
        break;
    case CraftingPanelState::CraftingCollectedIntro:
        FadeCountIn();
        gemController->PlayAnim("TransitionFrom_InventoryInactive");
        break;
    default:
        break;
    }
}

void IngredientItemWidget::FadeCountIn()
{
    if (fadeCostCanvas) {
        fadeCostCanvas->FadeIn();
    }
}

void IngredientItemWidget::DimCount()
{
    if (fadeCostCanvas) {
        // The count fades to a configured alpha and its object stays active, so FadeCountIn can
        // bring it back.
        fadeCostCanvas->FadeTo(fadeCostToAlpha);
    }
}

} // namespace Tessarine::Ui
