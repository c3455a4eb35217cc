#pragma once

#include "profile/IPlayerTemporals.h"

#include <memory>

namespace Tessarine {
class IHeartbeatProvider;
}

namespace Tessarine::Meta {

class PlayerProfileData;

/// The player's timed items. Their expiries are kept in the profile's record.
class Temporals final : public IPlayerTemporals, public Engine::Tracked {
public:
    /// `record` is the owner's pointer, which the cloud save may point elsewhere.
    Temporals(IHeartbeatProvider& heartbeatProvider, const std::shared_ptr<PlayerProfileData>& record);

    void ExtendBy(const ITemporalItem* item, Engine::TimeSpan moreTime) override;
    void SetEarliestExpiration(const ITemporalItem* item, Engine::TimeSpan fromNow) override;
    void SetLatestExpiration(const ITemporalItem* item, Engine::TimeSpan fromNow) override;
    void SetExpirationAbsolute(const ITemporalItem* item, Engine::DateTime utcTime) override;
    Engine::TimeSpan TimeRemaining(const ITemporalItem* item) const override;
    Engine::DateTime GetExpiryTime(const ITemporalItem* item) const override;
    bool IsActive(const ITemporalItem* item) const override { return TimeRemaining(item) > Engine::TimeSpan::Zero(); }

    /// Every item expires with the next heartbeat.
    void ExpireAll();
    /// Every item ends now, unannounced.
    void ClearAll();

private:
    void HeartbeatPerSecond();

    const std::shared_ptr<PlayerProfileData>& profileData;
};

} // namespace Tessarine::Meta
