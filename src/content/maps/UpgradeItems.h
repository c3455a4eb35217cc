#pragma once

#include "content/items/InventoryItem.h"
#include "content/maps/GenericContentMap.h"

namespace Tessarine {

/// The asset that lists the upgrades.
class UpgradeItemList : public ContentList<UpgradeItem> {};

/// The lasting upgrades that the player can buy.
class UpgradeItems : public GenericContentMap<UpgradeItems, UpgradeItemList, UpgradeItem> {
public:
    static constexpr std::string_view ResourceFile = "AllUpgrades_List";

    static inline const Slot HeartUpgrade{"HeartUpgrade"};
};

} // namespace Tessarine
