/*
 * Adds two controllers to the basic player profile, both working on one shared ConstellationData
 * record. The constructor fetches that record, builds the controllers on it and synchronizes the
 * constellations. When loaded network data brings a new record, OnNetworkDataLoaded rebuilds the
 * controllers at once, while synchronizing waits for the NetworkDataLoaded event.
 */
#include "features/constellations/ConstellationsPlayerProfile.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/events/PlayerEvents.h"
#include "features/constellations/ConstellationData.h"
#include "profile/LocalRecords.h"
#include "profile/save/GamePersistableManager.h"

namespace Tessarine::Meta {

std::shared_ptr<ConstellationsPlayerProfile> ConstellationsPlayerProfile::Create(IHeartbeatProvider& heartbeatProvider)
{
    return BasicPlayerProfile::Create<ConstellationsPlayerProfile>(heartbeatProvider);
}

ConstellationsPlayerProfile& ConstellationsPlayerProfile::Local()
{
    // The cast is to a reference, so a profile of another type throws std::bad_cast here instead
    // of giving null.
    return dynamic_cast<ConstellationsPlayerProfile&>(Profile());
}

ConstellationsPlayerProfile::ConstellationsPlayerProfile(IHeartbeatProvider& heartbeatProvider)
    : BasicPlayerProfile(heartbeatProvider)
{
    BuildControllers(Persistence::GamePersistableManager::GetPersistable<ConstellationData>(this));
    // Needs BuildControllers to have run, as the optional is empty until then. The listener below
    // captures this rather than the controller, so it reaches whichever controller is current when
    // the event comes.
    constellations->SynchronizeFromData(this);
    // Not as the constellations are loaded: their counter, and what it has earned, are still to come then.
    App::EventManager().RegisterListenerForEvent<Events::NetworkDataLoaded>(
        this, [this](auto&) { constellations->SynchronizeFromData(this); });
}

void ConstellationsPlayerProfile::Reset()
{
    BasicPlayerProfile::Reset();
    constellations->Reset();
    levelOverrides->Reset();
}

void ConstellationsPlayerProfile::OnNetworkDataLoaded(const Persistence::PersistableType& type,
                                                      const std::shared_ptr<Persistence::IPersistable>& newData)
{
    BasicPlayerProfile::OnNetworkDataLoaded(type, newData);
    // The static cast checks nothing itself; this comparison is what makes it valid.
    if (type == ConstellationData::Type()) {
        BuildControllers(std::static_pointer_cast<ConstellationData>(newData));
    }
}

void ConstellationsPlayerProfile::BuildControllers(const std::shared_ptr<ConstellationData>& record)
{
    // Both controllers must get the same record, or one would go on changing a record that the
    // profile has dropped.
    constellations.emplace(record, nullptr);
    levelOverrides.emplace(record);
}

} // namespace Tessarine::Meta
