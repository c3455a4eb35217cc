/*
 * Registers the fields of inventory items by name, turns item names into items, and supplies their
 * texts and starting quantity. Texts are looked up at each call under ids built from the asset
 * name, while the starting quantity is asked of the server tunables under the item's key. A list
 * of names is resolved with the same lookup as a single name.
 */
#include "content/items/InventoryItem.h"

#include "app/localization/LocalText.h"
#include "content/maps/CommaList.h"
#include "content/maps/Currencies.h"
#include "engine/render/Sprite.h"
#include "services/tunables/ServerSideTunablesManager.h"

namespace Tessarine {

void InventoryItem::Describe(Engine::Fields<InventoryItem>& fields)
{
    fields.Add("_Key", &InventoryItem::key);
    fields.Add("DefaultInitialQuantity", &InventoryItem::DefaultInitialQuantity).Tunable();
    fields.Add("_MaximumAllowed", &InventoryItem::maximumAllowed).Tunable();
    fields.Add("SingularName", &InventoryItem::SingularName);
    fields.Add("PluralName", &InventoryItem::PluralName);
    fields.Add("Description", &InventoryItem::Description);
    fields.Add("SupplementalSprite", &InventoryItem::SupplementalSprite);
    fields.Add("VirtualItem", &InventoryItem::VirtualItem);
    fields.Add("_CraftingCoinValue", &InventoryItem::craftingCoinValue).Tunable();
}

InventoryItem* InventoryItem::FromString(std::string_view itemName)
{
    // A slot holds an accessor, which is called only once the name is found. Inventory items are
    // tried first, so they win over a currency of the same name.
    if (const auto* item = InventoryItems::FindSlot(itemName)) {
        return (*item)();
    }
    const auto* currency = Currencies::FindSlot(itemName);
    return currency ? (*currency)() : nullptr;
}

std::vector<InventoryItem*> InventoryItem::ArrayFromString(std::string_view itemNames)
{
    return ParseCommaList(itemNames, FromString);
}

int InventoryItem::InitialQuantity() const
{
    // Key "Gem" gives "InventoryItem_Gem_DefaultInitialQuantity". Changing a key therefore changes
    // which tunable applies; the asset's own quantity is passed as the default.
    const std::string tunable = "InventoryItem_" + Key() + "_DefaultInitialQuantity";
    return ServerSideTunablesManager::Instance().GetIntProperty(tunable, DefaultInitialQuantity);
}

std::string InventoryItem::NamePlural() const
{
    return Localized(GeneratePluralStringID());
}

std::string InventoryItem::NameSingular() const
{
    return Localized(GenerateSingularStringID());
}

std::string InventoryItem::TextDescription() const
{
    return Localized(GenerateDescriptionStringID());
}

void UnlockableInventoryItem::Describe(Engine::Fields<UnlockableInventoryItem>& fields)
{
    fields.Base<InventoryItem>();
    fields.Add("_InitiallyLocked", &UnlockableInventoryItem::initiallyLocked).Tunable();
}

} // namespace Tessarine
