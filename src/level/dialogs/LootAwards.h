#pragma once

#include "engine/util/OrderedMap.h"

namespace Tessarine {

class InventoryItem;

/// How many of each item a level has awarded.
using LootAwards = Engine::OrderedMap<const InventoryItem*, int>;

} // namespace Tessarine
