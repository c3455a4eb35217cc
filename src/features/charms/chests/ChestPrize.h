#pragma once

#include "features/charms/chests/TreasureChestInstance.h"

namespace Tessarine {

class CharmDescription;

/// What is in the player's chest. It is drawn and recorded when the chest is paid for, and claimed at the reveal, so a
/// run that ends in between resumes with the same prize.
struct ChestPrize {
    /// The tutorial's chest draws nothing: its charm is fixed.
    static ChestPrize Draw(TreasureChestInstance& chest);
    /// Has no charm unless the chest was paid for. A recorded prize that no longer exists is dropped.
    static ChestPrize Resume(TreasureChestInstance& chest);

    /// Grants the charm and uses the chest up, in one save.
    void Claim(const TreasureChestInstance& chest) const;

    const CharmDescription* charm = nullptr;
    int quantity = 1;
};

} // namespace Tessarine
