#pragma once

#include "engine/util/OrderedMap.h"

#include <string>

namespace Tessarine {

class IContentItem;
class InventoryItem;

/// Something that the player can buy, or be given.
class IOffer {
public:
    using ItemCounts = Engine::OrderedMap<const IContentItem*, int>;

    virtual ~IOffer() = default;

    virtual const std::string& Key() const = 0;
    /// Both are localized.
    virtual std::string DisplayName() const = 0;
    virtual std::string Description() const = 0;

    /// What the offer grants.
    virtual ItemCounts Items() const = 0;

    virtual const InventoryItem* Currency() const = 0;
    virtual int Cost() const = 0;
    virtual std::string CostString() const = 0;
    /// Whether the purchase is permanent.
    virtual bool IsDurable() const = 0;
};

} // namespace Tessarine
