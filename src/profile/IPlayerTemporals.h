#pragma once

#include "engine/core/Event.h"
#include "engine/time/DateTime.h"

namespace Tessarine {
class ITemporalItem;
}

namespace Tessarine::Meta {

/// The player's timed items, such as infinite lives. They run on real time, also while the game is closed.
class IPlayerTemporals {
public:
    using TemporalActivationDelegate = Engine::Event<const ITemporalItem*>;

    virtual ~IPlayerTemporals() = default;

    /// An item that is not running starts now.
    virtual void ExtendBy(const ITemporalItem* item, Engine::TimeSpan moreTime) = 0;
    /// Makes the item run at least this long.
    virtual void SetEarliestExpiration(const ITemporalItem* item, Engine::TimeSpan fromNow) = 0;
    /// Makes the item run at most this long.
    virtual void SetLatestExpiration(const ITemporalItem* item, Engine::TimeSpan fromNow) = 0;
    virtual void SetExpirationAbsolute(const ITemporalItem* item, Engine::DateTime utcTime) = 0;

    /// Never negative.
    virtual Engine::TimeSpan TimeRemaining(const ITemporalItem* item) const = 0;
    /// In UTC; the earliest date for an item without an expiry.
    virtual Engine::DateTime GetExpiryTime(const ITemporalItem* item) const = 0;
    virtual bool IsActive(const ITemporalItem* item) const = 0;

    TemporalActivationDelegate OnTemporalActivated;
    /// Raised by the first heartbeat at or after the expiry.
    TemporalActivationDelegate OnTemporalExpired;
};

} // namespace Tessarine::Meta
