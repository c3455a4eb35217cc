/*
 * Measures waits by storing a start time and comparing it on demand; Timer uses real time and
 * Counter the UTC clock.
 */
#include "app/platform/Timers.h"

#include "engine/time/Clock.h"

namespace Kestro::Utilities {

using Engine::Clock;

void Timer::Start(int seconds)
{
    timeoutSeconds = seconds;
    startSeconds = Clock::RealSeconds();
}

bool Timer::TimeoutExceeded() const
{
    // The elapsed time is floored first: with a time-out of 5, 5.9 seconds count as 5, and it runs
    // out at 6.
    return timeoutSeconds >= 1 && std::floor(Clock::RealSeconds() - startSeconds) > timeoutSeconds;
}

// A length of zero has expired from the start.
Counter::Counter(Engine::TimeSpan length) : startTime(Clock::UtcNow()), duration(length) {}

bool Counter::Expired() const
{
    const Engine::TimeSpan elapsed = Clock::UtcNow() - startTime;
    // A clock that was put back must not prolong the wait.
    return elapsed >= duration || elapsed < Engine::TimeSpan::Zero();
}

void Counter::Reset()
{
    startTime = Clock::UtcNow();
}

} // namespace Kestro::Utilities
