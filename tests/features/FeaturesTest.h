#pragma once

#include "app/App.h"
#include "profile/IMetagame.h"
#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"
#include "support/GameTest.h"

namespace Testing {

/// The whole game, with short ways to its player.
class FeaturesTest : public GameTest {
protected:
    static Tessarine::Meta::IPlayerProfile& Profile() { return Tessarine::Profile(); }
    static Tessarine::Meta::IMetagame& Metagame() { return Tessarine::Metagame(); }
    static Tessarine::Meta::IPlayerInventory& Inventory() { return Profile().GetInventory(); }
};

} // namespace Testing
