#pragma once

#include "content/maps/GenericContentMap.h"
#include "content/maps/InventoryItems.h"

namespace Tessarine {

/// What offers are paid with: real money and coins.
class Currencies : public GenericContentMap<Currencies, InventoryItemList, InventoryItem> {
public:
    static constexpr std::string_view ResourceFile = "AllCurrencies_List";

    static inline const Slot Dollars{"Dollars"};
    static inline const Slot Gold{"Gold"};
};

} // namespace Tessarine
