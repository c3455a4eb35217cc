#pragma once

#include "engine/time/DateTime.h"

namespace Engine {

/// The wall clock and the monotonic clock: the machine's, or simulated ones. Safe to use from any thread.
class Clock {
public:
    static DateTime UtcNow();
    static DateTime LocalNow();
    /// Seconds since the program started. Never goes back, and ignores the time scale and SetUtcNow.
    static double RealSeconds();

    /// Local time minus UTC at a moment.
    static TimeSpan ZoneOffset(DateTime utc = UtcNow());
    /// A time that is not labelled Local counts as UTC.
    static DateTime ToLocal(DateTime time);
    /// A time that is not labelled Utc counts as local.
    static DateTime ToUtc(DateTime time);

    /// From now on the clocks move only by Advance. RealSeconds restarts at 0 and the zone becomes UTC.
    static void Simulate(DateTime utcStart);
    /// Returns to the machine's clocks and zone.
    static void UseSystem();
    static bool IsSimulated();
    /// Lets time pass on every clock.
    static void Advance(TimeSpan span);
    /// Changes the wall clock alone, as a player does in the device's settings.
    static void SetUtcNow(DateTime utc);
    static void SetZoneOffset(TimeSpan offset);
};

} // namespace Engine
