#pragma once

#include "engine/util/OrderedMap.h"
#include "profile/IPlayerStats.h"

#include <memory>

namespace Tessarine::Meta {

class PlayerProfileData;

/// The player's counters. Their profile values are kept in the profile's record.
class StatCounters final : public IPlayerCounters {
public:
    /// `record` is the owner's pointer, which the cloud save may point elsewhere.
    explicit StatCounters(const std::shared_ptr<PlayerProfileData>& record) : profileData(record) {}

    void Increment(const ICounter* counter, int amount = 1) override;
    void Decrement(const ICounter* counter, int amount = 1) override;
    std::optional<int> GetProfileValue(const ICounter* counter) const override;
    std::optional<int> GetAppSessionValue(const ICounter* counter) const override;
    std::optional<int> GetGameSessionValue(const ICounter* counter) const override;
    OnCounterChangeDelegate& OnCounterChanged(const ICounter* counter) override;
    void Pause() override { isPaused = true; }
    void Resume() override { isPaused = false; }

    /// Both notify the listeners of every counter.
    void Reset();
    void ResetGameSession();

private:
    struct Counter {
        std::string key;
        int AppSessionValue = 0;
        int GameSessionValue = 0;
        bool wasCounted = false;
        OnCounterChangeDelegate Callbacks = {};
    };

    Counter& GetOrAddCounterNamed(const std::string& key);
    const Counter* FindInUse(const ICounter* counter) const;
    void Notify(const Counter& counter) const;

    const std::shared_ptr<PlayerProfileData>& profileData;
    /// By pointer, because a listener may add a counter.
    Engine::OrderedMap<std::string, std::shared_ptr<Counter>> CounterMap;
    OnCounterChangeDelegate neverRaised;
    bool isPaused = false;
};

/// The player's statistics, each following one counter. Their values are kept in the profile's record.
class PlayStats final : public IPlayerStats, public Engine::Tracked {
public:
    /// Tracks every statistic and every boost of the content.
    PlayStats(const std::shared_ptr<PlayerProfileData>& record, IPlayerCounters& playerCounters);

    int Value(const IStatistic* statistic) const override;
    OnStatChangedDelegate& OnStatChanged(const IStatistic* statistic) override;

    void Reset();

private:
    struct Stat {
        const IStatistic* Description = nullptr;
        std::string key;
        OnStatChangedDelegate Callbacks = {};
    };

    Stat& GetOrAddStat(const IStatistic& statistic);
    void HandleCounterChanged(const Stat& stat, int profileValue, int appSessionValue, int gameSessionValue);
    void SetValue(const Stat& stat, int value);

    const std::shared_ptr<PlayerProfileData>& profileData;
    IPlayerCounters& counters;
    Engine::OrderedMap<std::string, std::shared_ptr<Stat>> StatMap;
    OnStatChangedDelegate neverRaised;
};

} // namespace Tessarine::Meta
