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

/// Finishes a number of game seconds after its fence has. Behind another timer it begins at the moment when that one
/// ran out, even in the middle of a frame, so that a row of them keeps time however long the frames are.
class TimerEvent final : public IBoardEvent {
public:
    TimerEvent(TimerEventBehavior& owner, float duration, const IBoardEvent* fence);

    void Update(float deltaTime);

    bool IsActive() const override { return active; }
    bool IsFinished() const override { return finished; }

private:
    TimerEventBehavior& owner;
    /// Once it has finished, minus the rest of that frame.
    float duration;
    const IBoardEvent* fence;
    /// The fence, if that is a timer which has yet to run out.
    const TimerEvent* timerAhead = nullptr;
    bool active = false;
    bool finished = false;
};

} // namespace Tessarine
