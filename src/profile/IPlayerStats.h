#pragma once

#include "content/items/StatDescription.h"
#include "engine/core/Event.h"

#include <optional>

namespace Tessarine::Meta {

/// Tallies of what the player does, each kept for the profile, for this run and for the level in play.
class IPlayerCounters {
public:
    /// The profile value, the app-session value and the game-session value.
    using OnCounterChangeDelegate = Engine::Event<int, int, int>;

    virtual ~IPlayerCounters() = default;

    virtual void Increment(const ICounter* counter, int amount = 1) = 0;
    virtual void Decrement(const ICounter* counter, int amount = 1) = 0;

    /// These have no value for a counter that nobody has counted or listened to in this run.
    virtual std::optional<int> GetProfileValue(const ICounter* counter) const = 0;
    virtual std::optional<int> GetAppSessionValue(const ICounter* counter) const = 0;
    virtual std::optional<int> GetGameSessionValue(const ICounter* counter) const = 0;

    /// The event of one counter, to Add to or Remove from. That of a null counter is never raised.
    virtual OnCounterChangeDelegate& OnCounterChanged(const ICounter* counter) = 0;

    /// Nothing is counted while paused.
    virtual void Pause() = 0;
    virtual void Resume() = 0;
};

/// The saved statistics that follow the counters.
class IPlayerStats {
public:
    /// The statistic and its new value.
    using OnStatChangedDelegate = Engine::Event<const IStatistic*, int>;

    virtual ~IPlayerStats() = default;

    /// 0 for a null or unknown statistic.
    virtual int Value(const IStatistic* statistic) const = 0;

    /// The event of one statistic, to Add to or Remove from. That of a null statistic is never raised.
    virtual OnStatChangedDelegate& OnStatChanged(const IStatistic* statistic) = 0;
};

} // namespace Tessarine::Meta
