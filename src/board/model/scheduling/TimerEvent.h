#pragma once

#include "board/model/scheduling/BoardEvents.h"

#include <vector>

namespace Tessarine {

class TimerEvent;

/// Ticks the timers of one board until they run out.
class TimerEventBehavior {
public:
    void StartMe(TimerEvent* timer);
    void StopMe(TimerEvent* timer);
    void Update(float deltaTime);

    bool HasTimers() const { return !timers.empty(); }

private:
    std::vector<TimerEvent*> timers;
};

/// Finishes a number of game seconds after its fence has.
class TimerEvent final : public IBoardEvent {
public:
    TimerEvent(TimerEventBehavior& owner, float duration, const IBoardEvent* fence);

    void Update(float deltaTime);

    bool IsActive() const override { return active; }
    bool IsFinished() const override { return finished; }

private:
    TimerEventBehavior& owner;
    float duration;
    const IBoardEvent* fence;
    bool active = false;
    bool finished = false;
};

} // namespace Tessarine
