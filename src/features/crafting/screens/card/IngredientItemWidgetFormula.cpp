/*
 * Draws one ingredient of a recipe: the gem's picture and a badge with the count needed.
 * SetItemAndQuantity stores the item and the count, and UpdateBadge redraws from them and from
 * what the player owns. Nothing is heard while the cell is disabled, so OnEnable redraws at once
 * and then subscribes again.
 */
#include "features/crafting/screens/card/IngredientItemWidgetFormula.h"

#include "app/events/PlayerEvents.h"
#include "content/items/InventoryItem.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

namespace Tessarine::Ui {
namespace {

constexpr int LARGEST_ONE_DIGIT_COUNT = 9;

} // namespace

void IngredientItemWidgetFormula::IngredientMapObject::Describe(Engine::Fields<IngredientMapObject>& fields)
{
    fields.Add("InventoryItem", &IngredientMapObject::item);
    fields.Add("SpriteReference", &IngredientMapObject::SpriteReference);
}

void IngredientItemWidgetFormula::Describe(Engine::Fields<IngredientItemWidgetFormula>& fields)
{
    using Self = IngredientItemWidgetFormula;
    fields.Add("IngredientMap", &Self::IngredientMap);
    fields.Add("halogem", &Self::halogem);
    fields.Add("costLabel", &Self::costLabel);
    fields.Add("costBGImage", &Self::costBGImage);
    fields.Add("canAffordColor", &Self::canAffordColor);
    fields.Add("unableToAffordColor", &Self::unableToAffordColor);
    fields.Add("canAffordBG", &Self::canAffordBG);
    fields.Add("unabletoAffordBG", &Self::unabletoAffordBG);
    fields.Add("canAffordWideBG", &Self::canAffordWideBG);
    fields.Add("unabletoAffordWideBG", &Self::unabletoAffordWideBG);
    fields.Add("smallBGSize", &Self::smallBGSize);
    fields.Add("largeBGSize", &Self::largeBGSize);
}

void IngredientItemWidgetFormula::OnEnable()
{
    UpdateBadge();
    listening.To<Events::NetworkDataLoaded>([this] { UpdateBadge(); });
    if (App::Instance().HasLocalPlayer()) {
        listening.To(Inventory().OnInventoryChanged, [this](const IInventoryItem* changed, int) {
            if (changed == Item) {
                UpdateBadge();
            }
        });
    }
}

void IngredientItemWidgetFormula::SetItemAndQuantity(const IInventoryItem* item, int quantity)
{
    Item = item;
    QuantityRequired = quantity;
    // An item that the map lacks leaves the picture as it was. If an item is listed twice, the
    // last entry wins.
    for (const IngredientMapObject& entry : IngredientMap) {
        if (entry.item == item) {
            halogem->SetSprite(entry.SpriteReference);
        }
    }
    UpdateBadge();
    // Comes last, so the cell appears with its badge already drawn. A null item leaves the old
    // badge, which this line hides.
    Owner().SetActive(item && quantity > 0);
}

void IngredientItemWidgetFormula::UpdateBadge()
{
    if (!Item || !costBGImage || !costLabel) {
        return;
    }
    const bool canAfford = Inventory().CanSpendInventory(Item, QuantityRequired);
    // A count of 9 keeps the small badge and 10 takes the wide one. Sprite and size are set
    // together, as the same cell can later get a shorter or longer number.
    if (QuantityRequired > LARGEST_ONE_DIGIT_COUNT) {
        costBGImage->SetSprite(canAfford ? canAffordWideBG : unabletoAffordWideBG);
        costBGImage->Owner().SetSize(largeBGSize);
    } else {
        costBGImage->SetSprite(canAfford ? canAffordBG : unabletoAffordBG);
        costBGImage->Owner().SetSize(smallBGSize);
    }
    costLabel->SetOutlineColor(canAfford ? canAffordColor : unableToAffordColor);
    Crafting::ShowNumber(costLabel, QuantityRequired);
}

} // namespace Tessarine::Ui
