/*
 * Pays gold for the stars a win has just added, then announces the payment and marks the profile
 * as changed. A win without new stars pays nothing.
 */
#include "profile/player/LootAwarder.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "content/levels/LevelDescription.h"
#include "content/maps/Currencies.h"
#include "profile/IMetagame.h"
#include "profile/LocalRecords.h"
#include "profile/ProfileEvents.h"
#include "profile/player/BasicPlayerProfile.h"

namespace Tessarine::Meta {

void LootAwarder::GrantLevelEndAward(const LevelDescription& level, bool /*firstTimeWon*/)
{
    const int newStars = Tessarine::Metagame().StarsJustEarned();
    if (newStars < 1) {
        return;
    }
    const int stars = owner.GetLevelProgress().GetStarsEarnedForLevel(level.SceneFilename);
    // The payment is the difference of two totals: with 3 stars now and 2 of them new, the total
    // for 3 less the total for 1.
    const int coins = level.GetTotalCoinPayout(stars) - level.GetTotalCoinPayout(std::max(0, stars - newStars));
    if (coins < 1) {
        return;
    }
    owner.GetInventory().AddInventory(Currencies::Gold(), coins);
    App::EventManager().SendEvent(Events::LootAwarded{&level, Currencies::Gold(), coins, "LevelEnd"});
    owner.ProfileData().OnDataChanged();
}

} // namespace Tessarine::Meta
