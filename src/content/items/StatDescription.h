#pragma once

#include "content/items/CounterDescription.h"

#include <string>

namespace Tessarine {

/// The lifetime over which a statistic counts.
enum class Scope { Profile, AppSession, GameSession };

/// What a statistic keeps of its counter: the highest value, the lowest, or the value itself.
enum class Track { Max, Min, Absolute };

/// One view of a counter.
class IStatistic {
public:
    virtual ~IStatistic() = default;

    virtual const ICounter* Counter() const = 0;
    virtual Scope Lifetime() const = 0;
    virtual Track TrackAs() const = 0;
};

/// A statistic that the player's profile tracks.
class StatDescription : public Engine::Asset, public IStatistic, public IContentItem {
public:
    static void Describe(Engine::Fields<StatDescription>& fields);

    const CounterDescription* Counter() const override { return counter; }
    Scope Lifetime() const override { return lifetime; }
    Track TrackAs() const override { return trackAs; }

    /// Counter, lifetime and track in one word, such as "LevelsBeatProfileAbsolute"; "null" without a counter.
    const std::string& Key() const override;

private:
    CounterDescription* counter = nullptr;
    Scope lifetime = Scope::Profile;
    Track trackAs = Track::Max;
    mutable std::string key;
};

} // namespace Tessarine
