#pragma once

#include "engine/time/DateTime.h"

namespace Kestro::Utilities {

/// A time-out in whole seconds.
class ITimer {
public:
    virtual ~ITimer() = default;

    /// A time-out below 1 never runs out.
    virtual void Start(int timeoutSeconds) = 0;
    virtual bool TimeoutExceeded() const = 0;
};

/// A time-out in real time, whatever happens to the wall clock.
class Timer final : public ITimer {
public:
    void Start(int seconds) override;
    bool TimeoutExceeded() const override;

private:
    double startSeconds = 0;
    int timeoutSeconds = 0;
};

/// An interval on the UTC clock, which runs from its creation or its last reset.
class Counter {
public:
    explicit Counter(Engine::TimeSpan length = {});

    bool Expired() const;
    void Reset();

private:
    Engine::DateTime startTime;
    Engine::TimeSpan duration;
};

} // namespace Kestro::Utilities
