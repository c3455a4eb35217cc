#pragma once

#include "profile/player/CraftSettlement.h"

namespace Tessarine::Meta {

/// The most lives without upgraded hearts: what the item allows, where 0 is no maximum, but never more than 100.
int MaxLivesWithoutUpgrades();

/// Corrects the lives and their clock, which were merged with no knowledge of each other.
///
/// A life that grows back while two devices are apart is counted by both. So all three copies are first brought up to
/// the present: what has grown by then is in each of them, and only what the player did is left to be added up. The
/// next life grows by the clock of the device that was played on, and if both were, by the one that began first.
void SettleLives(const ProfileMerge& profile, const InventoryData& last, const InventoryData& sent,
                 const InventoryData& server, InventoryData& merged);

} // namespace Tessarine::Meta
