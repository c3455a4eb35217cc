/*
 * Tells the time from the machine or from a simulation. A reading is a base, which is zero while
 * simulated, plus a shift, so moving a clock means changing its shift. Local time is derived from
 * UTC through ZoneOffset, which prefers a fixed offset to the machine's zone.
 */
#include "engine/time/Clock.h"

#include <atomic>
#include <chrono>
#include <ctime>

namespace Engine {

namespace {

// Means that no offset is fixed. Zero cannot serve for this, as it stands for UTC.
constexpr int64_t MACHINE_ZONE = std::numeric_limits<int64_t>::min();

// Each clock is the machine's reading, or zero while simulated, plus a shift in ticks.
constinit std::atomic<bool> simulated = false;
constinit std::atomic<int64_t> utcShift = 0;
constinit std::atomic<int64_t> realShift = 0;
constinit std::atomic<int64_t> zoneTicks = MACHINE_ZONE;

int64_t ToTicks(auto duration)
{
    using Ticks = std::chrono::duration<int64_t, std::ratio<1, TimeSpan::TICKS_PER_SECOND>>;
    return std::chrono::duration_cast<Ticks>(duration).count();
}

int64_t UnshiftedUtc()
{
    return simulated ? 0 : DateTime::UNIX_EPOCH_TICKS + ToTicks(std::chrono::system_clock::now().time_since_epoch());
}

int64_t UnshiftedReal()
{
    static const auto start = std::chrono::steady_clock::now();
    return simulated ? 0 : ToTicks(std::chrono::steady_clock::now() - start);
}

} // namespace

DateTime Clock::UtcNow()
{
    return DateTime(UnshiftedUtc() + utcShift, DateTimeKind::Utc);
}

DateTime Clock::LocalNow()
{
    return ToLocal(UtcNow());
}

double Clock::RealSeconds()
{
    return TimeSpan(UnshiftedReal() + realShift).TotalSeconds();
}

TimeSpan Clock::ZoneOffset(DateTime utc)
{
    // Read once, so that the test and the result use the same value even if another thread changes
    // it.
    if (const int64_t fixed = zoneTicks; fixed != MACHINE_ZONE) {
        return TimeSpan(fixed);
    }
    const std::time_t seconds = utc.ToUnixSeconds();
    std::tm local{};
    return localtime_r(&seconds, &local) ? TimeSpan(TimeSpan::TICKS_PER_SECOND) * local.tm_gmtoff : TimeSpan::Zero();
}

DateTime Clock::ToLocal(DateTime time)
{
    if (time.Kind() == DateTimeKind::Local) {
        return time;
    }
    return (time + ZoneOffset(time)).WithKind(DateTimeKind::Local);
}

DateTime Clock::ToUtc(DateTime time)
{
    if (time.Kind() == DateTimeKind::Utc) {
        return time;
    }
    // The offset depends on the very moment that is sought, so a first guess is refined once.
    const DateTime guess = time - ZoneOffset(time);
    // Where the offset goes from +1 to +2 at 01:00 UTC, a local 01:30 is first read with +2, which
    // gives 23:30. The offset there is +1, so the result is 00:30.
    return (time - ZoneOffset(guess)).WithKind(DateTimeKind::Utc);
}

void Clock::Simulate(DateTime utcStart)
{
    simulated = true;
    utcShift = utcStart.Ticks();
    realShift = 0;
    zoneTicks = 0;
}

void Clock::UseSystem()
{
    simulated = false;
    utcShift = 0;
    realShift = 0;
    zoneTicks = MACHINE_ZONE;
}

bool Clock::IsSimulated()
{
    return simulated;
}

void Clock::Advance(TimeSpan span)
{
    utcShift += span.Ticks();
    realShift += span.Ticks();
}

void Clock::SetUtcNow(DateTime utc)
{
    // Taking off the current base makes the clock read `utc` now and run on from there.
    utcShift = utc.Ticks() - UnshiftedUtc();
}

void Clock::SetZoneOffset(TimeSpan offset)
{
    zoneTicks = offset.Ticks();
}

} // namespace Engine
