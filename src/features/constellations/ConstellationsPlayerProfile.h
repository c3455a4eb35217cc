#pragma once

#include "features/constellations/ConstellationsController.h"
#include "features/constellations/LevelOverrideController.h"
#include "profile/player/BasicPlayerProfile.h"

namespace Tessarine::Meta {

/// The game's profile: the basic one, with the constellations.
class ConstellationsPlayerProfile : public BasicPlayerProfile {
public:
    static std::shared_ptr<ConstellationsPlayerProfile> Create(IHeartbeatProvider& heartbeatProvider);
    /// The local player's.
    static ConstellationsPlayerProfile& Local();

    explicit ConstellationsPlayerProfile(IHeartbeatProvider& heartbeatProvider);

    /// Both are replaced when the cloud save replaces their record: ask again, or keep a handle.
    ConstellationsController& constellationsController() { return *constellations; }
    LevelOverrideController& levelOverrideController() { return *levelOverrides; }

    void Reset() override;
    void OnNetworkDataLoaded(const Persistence::PersistableType& type,
                             const std::shared_ptr<Persistence::IPersistable>& newData) override;

private:
    void BuildControllers(const std::shared_ptr<ConstellationData>& record);

    std::optional<ConstellationsController> constellations;
    std::optional<LevelOverrideController> levelOverrides;
};

} // namespace Tessarine::Meta
