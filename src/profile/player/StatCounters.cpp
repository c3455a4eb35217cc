/*
 * Counts what the player does and derives statistics from the counts. Increment adds to the value
 * in the shared PlayerProfileData and to two session values held here, then tells the counter's
 * listeners. PlayStats adds one such listener for each statistic: HandleCounterChanged picks the
 * value that fits the statistic's lifetime and works out what to save. Both classes refer to the
 * owner's pointer and hold no copy, so once it points at another record they read and write that
 * one.
 */
#include "profile/player/StatCounters.h"

#include "content/maps/Stats.h"
#include "engine/util/Numbers.h"
#include "level/boosts/Boosts.h"
#include "profile/player/PlayerProfileData.h"

namespace Tessarine::Meta {

using Engine::Numbers::WrapAdd;

namespace {

/// Every counter and statistic is an item of the content.
const std::string& KeyOf(const auto& item)
{
    // The cast is to a reference, so an item that is no IContentItem throws std::bad_cast.
    return dynamic_cast<const IContentItem&>(item).Key();
}

} // namespace

void StatCounters::Increment(const ICounter* counter, int amount)
{
    // While paused, counts are dropped and not caught up later.
    if (isPaused || !counter) {
        return;
    }
    Counter& record = GetOrAddCounterNamed(KeyOf(*counter));
    record.wasCounted = true;
    profileData->SetCounterValue(record.key, WrapAdd(profileData->GetOrCreateCounterValue(record.key), amount));
    record.AppSessionValue = WrapAdd(record.AppSessionValue, amount);
    record.GameSessionValue = WrapAdd(record.GameSessionValue, amount);
    Notify(record);
}

void StatCounters::Decrement(const ICounter* counter, int amount)
{
    // An amount of 3 becomes -3. A plain minus would overflow for the smallest int, which has no
    // positive counterpart.
    Increment(counter, Engine::Numbers::WrapSub(0, amount));
}

std::optional<int> StatCounters::GetProfileValue(const ICounter* counter) const
{
    const Counter* record = FindInUse(counter);
    return record ? std::optional(profileData->GetOrCreateCounterValue(record->key)) : std::nullopt;
}

std::optional<int> StatCounters::GetAppSessionValue(const ICounter* counter) const
{
    const Counter* record = FindInUse(counter);
    return record ? std::optional(record->AppSessionValue) : std::nullopt;
}

std::optional<int> StatCounters::GetGameSessionValue(const ICounter* counter) const
{
    const Counter* record = FindInUse(counter);
    return record ? std::optional(record->GameSessionValue) : std::nullopt;
}

// Asking is enough to add a record. A null counter gets a delegate that nothing here calls.
IPlayerCounters::OnCounterChangeDelegate& StatCounters::OnCounterChanged(const ICounter* counter)
{
    return counter ? GetOrAddCounterNamed(KeyOf(*counter)).Callbacks : neverRaised;
}

// Listeners hear 0, but a Track::Max statistic of 40 stays at 40, the larger of the two.
// PlayStats::Reset is what clears it.
void StatCounters::Reset()
{
    for (const auto& record : CounterMap.Values()) {
        profileData->SetCounterValue(record->key, 0);
        record->AppSessionValue = 0;
        record->GameSessionValue = 0;
        Notify(*record);
    }
}

void StatCounters::ResetGameSession()
{
    for (const auto& record : CounterMap.Values()) {
        record->GameSessionValue = 0;
        Notify(*record);
    }
}

StatCounters::Counter& StatCounters::GetOrAddCounterNamed(const std::string& key)
{
    std::shared_ptr<Counter>& record = CounterMap[key];
    if (!record) {
        record = std::make_shared<Counter>(Counter{key});
    }
    return *record;
}

const StatCounters::Counter* StatCounters::FindInUse(const ICounter* counter) const
{
    const Counter* record = counter ? CounterMap.ValueOr(KeyOf(*counter)).get() : nullptr;
    // A record that was only asked for through OnCounterChanged counts as in use while it has
    // listeners. Otherwise the getters return no value, which is not the same as a count of 0.
    return record && (record->wasCounted || record->Callbacks.HasListeners()) ? record : nullptr;
}

void StatCounters::Notify(const Counter& counter) const
{
    counter.Callbacks(profileData->GetOrCreateCounterValue(counter.key), counter.AppSessionValue,
                      counter.GameSessionValue);
}

PlayStats::PlayStats(const std::shared_ptr<PlayerProfileData>& record, IPlayerCounters& playerCounters)
    : profileData(record), counters(playerCounters)
{
    // Adding the statistics now lets them follow their counters from the start, before anyone asks
    // for them.
    if (const auto* statistics = Stats::All()) {
        for (const IStatistic* statistic : statistics->Items()) {
            GetOrAddStat(*statistic);
        }
    }
    for (const IStatistic* boost : Boosts::All()->Items()) {
        GetOrAddStat(*boost);
    }
}

int PlayStats::Value(const IStatistic* statistic) const
{
    return statistic && StatMap.contains(KeyOf(*statistic)) ? profileData->GetOrCreateStatValue(KeyOf(*statistic)) : 0;
}

IPlayerStats::OnStatChangedDelegate& PlayStats::OnStatChanged(const IStatistic* statistic)
{
    return statistic ? GetOrAddStat(*statistic).Callbacks : neverRaised;
}

void PlayStats::Reset()
{
    for (const auto& stat : StatMap.Values()) {
        SetValue(*stat, 0);
    }
}

PlayStats::Stat& PlayStats::GetOrAddStat(const IStatistic& statistic)
{
    std::shared_ptr<Stat>& stat = StatMap[KeyOf(statistic)];
    if (!stat) {
        stat = std::make_shared<Stat>(Stat{&statistic, KeyOf(statistic)});
        // This runs once per stat, so each adds one listener. The raw pointer stays good because
        // StatMap owns the Stat and nothing here erases it.
        counters.OnCounterChanged(statistic.Counter())
            .Add(this, [this, follower = stat.get()](int profile, int app, int game) {
                HandleCounterChanged(*follower, profile, app, game);
            });
    }
    return *stat;
}

void PlayStats::HandleCounterChanged(const Stat& stat, int profileValue, int appSessionValue, int gameSessionValue)
{
    const Scope scope = stat.Description->Lifetime();
    const int sessionValue = scope == Scope::AppSession ? appSessionValue : gameSessionValue;
    const int counted = scope == Scope::Profile ? profileValue : sessionValue;
    const int current = profileData->GetOrCreateStatValue(stat.key);
    switch (stat.Description->TrackAs()) {
    case Track::Max:
        SetValue(stat, std::max(counted, current));
        break;
    case Track::Min:
        SetValue(stat, std::min(counted, current));
        break;
    // An absolute stat can also fall: ResetGameSession brings one of the game's scope back to 0.
    case Track::Absolute:
        SetValue(stat, counted);
        break;
    }
}

void PlayStats::SetValue(const Stat& stat, int value)
{
    // An unchanged value is neither saved nor announced. A new one is saved before the callback,
    // so a listener that reads Value sees it.
    if (value != profileData->GetOrCreateStatValue(stat.key)) {
        profileData->SetStatValue(stat.key, value);
        stat.Callbacks(stat.Description, value);
    }
}

} // namespace Tessarine::Meta
