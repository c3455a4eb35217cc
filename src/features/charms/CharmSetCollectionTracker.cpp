/*
 * Keeps the record of how many charms of one set the player has unlocked. It listens for charm
 * awards, counts the unlocked charms in the set of the awarded one, and raises a counter when the
 * record is beaten. It relies on the charm being unlocked before the event is sent.
 */
#include "features/charms/CharmSetCollectionTracker.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "content/maps/Counters.h"
#include "content/maps/Stats.h"
#include "features/charms/CharmColor.h"
#include "features/charms/CharmSetDescription.h"
#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"

namespace Tessarine {

void CharmSetCollectionTracker::Describe(Engine::Fields<CharmSetCollectionTracker>& fields)
{
    fields.Add("allCharmSets", &CharmSetCollectionTracker::allCharmSets);
    fields.Add("achievementColor", &CharmSetCollectionTracker::achievementColor);
}

void CharmSetCollectionTracker::OnFirstRun()
{
    App::EventManager().RegisterListenerForEvent<Events::CharmAwarded>(this,
                                                                       &CharmSetCollectionTracker::OnCharmAwarded);
}

void CharmSetCollectionTracker::OnCharmAwarded(const Events::CharmAwarded& event)
{
    const CharmSetDescription* set = allCharmSets->GetSetForCharm(*event.charm);
    if (!set || set->setColor == achievementColor || event.type == Events::CharmAwarded::Type::PurchasedChest) {
        return;
    }
    Meta::IPlayerProfile& profile = Profile();
    const int unlocked = set->UnlockedCharmCount();
    const int size = static_cast<int>(set->charms.size());
    const int best = profile.GetStats().Value(Stats::MaxCharmsInASetProfileAbsolute());
    // A full set counts only as the step from one below it. In a set of 6 with a best of 3, having
    // 5 unlocked adds 2 and having 6 adds nothing; with a best of 5, having 6 adds 1.
    if (unlocked > best && (unlocked < size || best == size - 1)) {
        profile.GetCounters().Increment(Counters::MaxCharmsInASet(), unlocked - best);
    }
}

} // namespace Tessarine
