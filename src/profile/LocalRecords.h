#pragma once

#include "app/GameFwd.h"

namespace Tessarine::Meta {
class IPlayerInventory;
}

// What the local player has. Include the interface of whichever you ask.
namespace Tessarine {

Meta::IMetagame& Metagame();
Meta::IPlayerProfile& Profile();
Meta::IPlayerInventory& Inventory();

} // namespace Tessarine
