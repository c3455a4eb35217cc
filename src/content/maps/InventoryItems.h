/*
 * Names the inventory items that code refers to directly, over a list type that Currencies uses as
 * well. The two maps have separate instances, assets and indexes, so a key is looked up just in
 * the map that is asked.
 */
#pragma once

#include "content/items/InventoryItem.h"
#include "content/maps/GenericContentMap.h"

namespace Tessarine {

/// An asset that lists inventory items or currencies.
class InventoryItemList : public ContentList<InventoryItem> {};

/// What the player can hold, apart from currencies, upgrades and boosts.
class InventoryItems : public GenericContentMap<InventoryItems, InventoryItemList, InventoryItem> {
public:
    static constexpr std::string_view ResourceFile = "AllInventory_List";

    static inline const Slot BlueHaloGem{"BlueHaloGem"};
    static inline const Slot BonusLife{"BonusLife"};
    // "BronzeTreat" is the start of this key, yet the two don't mix, since whole keys are
    // compared.
    static inline const Slot BronzeTreatGifted{"BronzeTreatGifted"};
    static inline const Slot BronzeTreat{"BronzeTreat"};
    static inline const Slot CraftFactory{"CraftFactory"};
    static inline const Slot ExtraMoves{"ExtraMoves"};
    static inline const Slot Favorite{"Favorite"};
    static inline const Slot GreenHaloGem{"GreenHaloGem"};
    // This is the slot whose key is "Key"; it is unrelated to the Key field that slots inherit
    // from ContentAccessor.
    static inline const Slot Key{"Key"};
    static inline const Slot Life{"Life"};
    static inline const Slot OrangeHaloGem{"OrangeHaloGem"};
    static inline const Slot PlayWithExtraMoves{"PlayWithExtraMoves"};
    static inline const Slot PurpleHaloGem{"PurpleHaloGem"};
    static inline const Slot RedHaloGem{"RedHaloGem"};
    static inline const Slot Ticket{"Ticket"};
    static inline const Slot WhiteHaloGem{"WhiteHaloGem"};
    static inline const Slot YellowHaloGem{"YellowHaloGem"};
};

} // namespace Tessarine
