#pragma once

#include "engine/util/OrderedMap.h"

#include <algorithm>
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
    /// What is paid, and what labels show. Never below 0, though the server's tunables may say so.
    int Cost() const { return std::max(0, NominalCost()); }
    virtual std::string CostString() const { return std::to_string(Cost()); }
    /// Whether the purchase is permanent.
    virtual bool IsDurable() const = 0;

private:
    virtual int NominalCost() const = 0;
};

} // namespace Tessarine
