#pragma once

#include "app/App.h"
#include "app/IPlayer.h"
#include "profile/IMetagame.h"
#include "profile/IPlayerProfile.h"
#include "support/GameTest.h"

namespace Testing {

/// The whole game, with short ways to its player.
class FeaturesTest : public GameTest {
protected:
    static Tessarine::Meta::IPlayerProfile& Profile() { return Tessarine::App::LocalPlayer().Profile(); }
    static Tessarine::Meta::IMetagame& Metagame() { return Tessarine::App::LocalPlayer().Metagame(); }
    static Tessarine::Meta::IPlayerInventory& Inventory() { return Profile().GetInventory(); }
};

} // namespace Testing
