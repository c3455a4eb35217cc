#include "features/constellations/ConstellationsPlayerProfile.h"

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
    return dynamic_cast<ConstellationsPlayerProfile&>(Profile());
}

ConstellationsPlayerProfile::ConstellationsPlayerProfile(IHeartbeatProvider& heartbeatProvider)
    : BasicPlayerProfile(heartbeatProvider)
{
    BuildControllers(Persistence::GamePersistableManager::GetPersistable<ConstellationData>(this));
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
    if (type == ConstellationData::Type()) {
        BuildControllers(std::static_pointer_cast<ConstellationData>(newData));
    }
}

void ConstellationsPlayerProfile::BuildControllers(const std::shared_ptr<ConstellationData>& record)
{
    constellations.emplace(record, this);
    levelOverrides.emplace(record);
}

} // namespace Tessarine::Meta
