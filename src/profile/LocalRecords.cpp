/*
 * Short ways to the local player's records, each asking App for the player afresh on every call
 * and keeping no reference in between.
 */
#include "profile/LocalRecords.h"

#include "app/App.h"
#include "app/IPlayer.h"
#include "profile/IPlayerProfile.h"

namespace Tessarine {

Meta::IMetagame& Metagame()
{
    return App::LocalPlayer().Metagame();
}

Meta::IPlayerProfile& Profile()
{
    return App::LocalPlayer().Profile();
}

Meta::IPlayerInventory& Inventory()
{
    return Profile().GetInventory();
}

Meta::LevelProgress& Progress()
{
    return Profile().GetLevelProgress();
}

} // namespace Tessarine
