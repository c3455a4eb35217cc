/*
 * Builds item counts from JSON or text, with `NameAndNumber` splitting the pair on both routes
 * before the name is resolved to an item.
 */
#include "content/meta/ItemCount.h"

#include "content/items/InventoryItem.h"
#include "content/maps/CommaList.h"
#include "content/maps/NameAndNumber.h"

namespace Tessarine {

void ItemCount::Describe(Engine::Fields<ItemCount>& fields)
{
    fields.Add("item", &ItemCount::item).Tunable();
    fields.Add("count", &ItemCount::count).Tunable();
}

ItemCount ItemCount::FromJson(const Engine::Json& json, Engine::ReadContext& context)
{
    return NameAndNumber::Read(json).To<ItemCount, InventoryItem>(context);
}

ItemCount ItemCount::FromString(std::string_view text)
{
    // Parsing comes first, so a malformed count throws before the item is looked up.
    const NameAndNumber pair = NameAndNumber::Parse(text);
    return {InventoryItem::FromString(pair.name), pair.number};
}

std::vector<ItemCount> ItemCount::ArrayFromString(std::string_view text)
{
    return ParseCommaList(text, FromString);
}

} // namespace Tessarine
