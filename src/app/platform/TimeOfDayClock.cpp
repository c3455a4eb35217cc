/*
 * Reads the current time in UTC and converts dates to and from Unix seconds.
 */
#include "app/platform/TimeOfDayClock.h"

#include "engine/time/Clock.h"
#include "engine/util/Numbers.h"

namespace Tessarine::Platform {

using Engine::DateTime;

DateTime TimeOfDayClock::CurrentTime() const
{
    return Engine::Clock::UtcNow();
}

std::int64_t TimeOfDayClock::ToUnixTime(DateTime date)
{
    // Both 1.5 and 2.5 seconds after the epoch give 2, so a round trip loses the fraction.
    return static_cast<std::int64_t>(Engine::Numbers::RoundToEven((date - DateTime::UnixEpoch()).TotalSeconds()));
}

DateTime TimeOfDayClock::FromUnixTime(std::int64_t seconds)
{
    return DateTime::UnixEpoch() + Engine::TimeSpan(Engine::TimeSpan::TICKS_PER_SECOND) * seconds;
}

} // namespace Tessarine::Platform
