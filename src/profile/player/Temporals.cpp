/*
 * Runs the player's timed items from expiry dates saved as text in the profile's TemporalMap.
 * ExtendBy and the two limit setters end in SetExpirationAbsolute, which saves the date and
 * announces an item that had no entry. HeartbeatPerSecond removes entries whose time has come and
 * announces their end, so an item can be inactive for a moment before listeners hear of it.
 */
#include "profile/player/Temporals.h"

#include "app/App.h"
#include "app/IHeartbeatProvider.h"
#include "app/platform/IPlatform.h"
#include "app/platform/TimeOfDayClock.h"
#include "content/maps/TemporalItems.h"
#include "profile/player/PlayerProfileData.h"

namespace Tessarine::Meta {

using Engine::DateTime;
using Engine::TimeSpan;

namespace {

DateTime Now()
{
    return App::Platform().TimeOfDayClock().CurrentTime();
}

} // namespace

Temporals::Temporals(IHeartbeatProvider& heartbeatProvider, const std::shared_ptr<PlayerProfileData>& record)
    : profileData(record)
{
    heartbeatProvider.OnHeartbeatPerSecond.Add(this, &Temporals::HeartbeatPerSecond);
}

void Temporals::ExtendBy(const ITemporalItem* item, TimeSpan moreTime)
{
    // With 20 minutes left, 15 more give 35. For an item that ran out an hour ago, the 15 count
    // from now.
    SetExpirationAbsolute(item, std::max(Now(), GetExpiryTime(item)) + moreTime);
}

void Temporals::SetEarliestExpiration(const ITemporalItem* item, TimeSpan fromNow)
{
    // This can only lengthen: with 20 minutes left, 30 gives 30 and 10 changes nothing.
    if (fromNow > TimeRemaining(item)) {
        SetExpirationAbsolute(item, Now() + fromNow);
    }
}

void Temporals::SetLatestExpiration(const ITemporalItem* item, TimeSpan fromNow)
{
    // An inactive item has zero time remaining, so a positive limit does not start it.
    if (fromNow < TimeRemaining(item)) {
        SetExpirationAbsolute(item, Now() + fromNow);
    }
}

void Temporals::SetExpirationAbsolute(const ITemporalItem* item, DateTime utcTime)
{
    if (!item) {
        return;
    }
    // True only if the key was absent, so extending a running item announces nothing.
    const bool isNew = profileData->TemporalMap.insert_or_assign(item->Key(), utcTime.ToString()).second;
    profileData->OnDataChanged();
    if (isNew) {
        OnTemporalActivated(item);
    }
}

TimeSpan Temporals::TimeRemaining(const ITemporalItem* item) const
{
    return std::max(TimeSpan::Zero(), GetExpiryTime(item) - Now());
}

DateTime Temporals::GetExpiryTime(const ITemporalItem* item) const
{
    const DateTime never = DateTime::MinValue();
    const DateTime expiry =
        item ? Persistence::TryGetValueAsDateTime(profileData->TemporalMap, item->Key(), never) : never;
    return expiry.WithKind(Engine::DateTimeKind::Utc);
}

void Temporals::ExpireAll()
{
    for (auto& [key, expiry] : profileData->TemporalMap) {
        expiry = DateTime::MinValue().ToString();
    }
    profileData->OnDataChanged();
}

void Temporals::ClearAll()
{
    profileData->TemporalMap.clear();
    profileData->OnDataChanged();
}

void Temporals::HeartbeatPerSecond()
{
    const DateTime now = Now();
    // A listener may start another item, so the walk is over a copy of the keys.
    for (const std::string& key : profileData->TemporalMap.Keys()) {
        // An earlier listener may have removed the key. The default then lies in the future, and
        // the key is skipped.
        if (Persistence::TryGetValueAsDateTime(profileData->TemporalMap, key, DateTime::MaxValue()) > now) {
            continue;
        }
        // Erased before the announcement, so a listener may start the same item again without
        // losing it.
        profileData->TemporalMap.erase(key);
        if (const ITemporalItem* item = TemporalItems::FromKey(key)) {
            OnTemporalExpired(item);
        }
    }
}

} // namespace Tessarine::Meta
