/*
 * Counts timers down once their fences have finished, in creation order, so a timer behind another
 * can start in the very pass in which that one runs out.
 */
#include "board/model/scheduling/TimerEvent.h"

namespace Tessarine {

void TimerEventBehavior::StartMe(TimerEvent* timer)
{
    timers.push_back(timer);
}

void TimerEventBehavior::StopMe(TimerEvent* timer)
{
    std::erase(timers, timer);
}

void TimerEventBehavior::Update(float deltaTime)
{
    // A timer that runs out stops itself during the walk.
    const std::vector<TimerEvent*> ticking = timers;
    for (TimerEvent* timer : ticking) {
        timer->Update(deltaTime);
    }
}

TimerEvent::TimerEvent(TimerEventBehavior& owner, float duration, const IBoardEvent* fence)
    : owner(owner), duration(duration), fence(fence)
{
    if (fence && !fence->IsFinished()) {
        timerAhead = dynamic_cast<const TimerEvent*>(fence);
    }
    owner.StartMe(this);
}

void TimerEvent::Update(float deltaTime)
{
    if (finished || (!active && fence && !fence->IsFinished())) {
        return;
    }
    // The first step takes the leftover of the timer ahead, not the whole frame: if that one ended
    // at -0.15, this one starts with 0.15 seconds gone.
    if (!active && timerAhead) {
        deltaTime = -timerAhead->duration;
    }
    duration -= deltaTime;
    finished = duration <= 0.0f;
    active = !finished;
    if (finished) {
        owner.StopMe(this);
    }
}

} // namespace Tessarine
