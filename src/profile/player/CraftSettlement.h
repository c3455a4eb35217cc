#pragma once

#include "profile/player/InventoryData.h"
#include "profile/player/PlayerProfileData.h"

namespace Tessarine::Meta {

/// The profile of two devices, what they last agreed on, and what it was merged into.
struct ProfileMerge {
    const PlayerProfileData& last;
    const PlayerProfileData& sent;
    const PlayerProfileData& server;
    PlayerProfileData& merged;
};

/// Corrects an inventory that was merged with no knowledge of the crafts, so that each has paid once.
///
/// Both devices can have collected the same craft, and then the inventory has added up what they got. Of two crafts
/// that were begun in the same lab only one can stay, and the other is paid out here.
void SettleCrafts(const ProfileMerge& profile, InventoryData& inventory);

} // namespace Tessarine::Meta
