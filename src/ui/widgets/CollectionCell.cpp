/*
 * Shows an item or a bare sprite together with its quantity. Both setters and the statistic
 * callback write the number through ShowQuantity, and so through the localizer.
 */
#include "ui/widgets/CollectionCell.h"

#include "app/App.h"
#include "app/localization/ILocalizer.h"
#include "content/items/ItemInterfaces.h"

namespace Tessarine {

void CollectionCell::Describe(Engine::Fields<CollectionCell>& fields)
{
    fields.Add("Icon", &CollectionCell::Icon);
    fields.Add("QuantityLabel", &CollectionCell::QuantityLabel);
}

void CollectionCell::SetItemAndQuantity(const IInventoryItem& item, int quantity)
{
    SetSpriteAndQuantity(item.SpriteSupplemental(), quantity);
    // The decorator is optional. It is told only of items, so SetSpriteAndQuantity leaves it as it
    // was.
    if (const auto decorator = Owner().Find<IItemDecorator>()) {
        decorator->SetReward(item);
    }
}

void CollectionCell::SetSpriteAndQuantity(Engine::Sprite* sprite, int quantity)
{
    ShowQuantity(quantity);
    Icon->SetSprite(sprite);
}

void CollectionCell::ShowQuantity(int quantity)
{
    App::Localizer().UpdateTextWithString(*QuantityLabel, std::to_string(quantity));
}

} // namespace Tessarine
