#pragma once

#include "app/GameFwd.h"

namespace Tessarine::Meta {
class IPlayerInventory;
class LevelProgress;
} // namespace Tessarine::Meta

// What the local player has. Include the interface of whichever you ask.
namespace Tessarine {

Meta::IMetagame& Metagame();
Meta::IPlayerProfile& Profile();
Meta::IPlayerInventory& Inventory();
Meta::LevelProgress& Progress();

} // namespace Tessarine
