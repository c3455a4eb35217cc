#pragma once

#include "profile/player/CraftSettlement.h"

namespace Tessarine::Meta {

/// Corrects an inventory that was merged with no knowledge of the lives' clock. A life that has grown back while two
/// devices lay open was counted by both, and the inventory has added them up.
void SettleLives(const ProfileMerge& profile, const InventoryData& last, const InventoryData& sent,
                 const InventoryData& server, InventoryData& merged);

} // namespace Tessarine::Meta
