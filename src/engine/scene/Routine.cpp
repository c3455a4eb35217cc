/*
 * Does the suspending half of routines. A wait is written into the RoutineRun that the promise
 * points to, and RoutineScheduler reads it to decide when to resume. Awaiting another Routine
 * records no wait: its frame becomes the innermost of the same run.
 */
#include "engine/scene/Routine.h"

#include "engine/scene/RoutineScheduler.h"
#include "engine/scene/Time.h"

namespace Engine {
namespace {

RoutineRun& BeginWait(Routine::Frame waiter, Wait::Kind kind)
{
    RoutineRun& run = *waiter.promise().run;
    run.wait = kind;
    run.waitFrame = Time::FrameCount();
    return run;
}

} // namespace

Routine& Routine::operator=(Routine&& other) noexcept
{
    // The old frame is destroyed on return, when the new one is already in place. On
    // self-assignment the frame is taken out and put back, and nothing is destroyed.
    const Routine replaced(std::exchange(frame, std::exchange(other.frame, {})));
    return *this;
}

Routine::~Routine()
{
    if (frame) {
        frame.destroy();
    }
}

void Routine::await_suspend(Frame caller)
{
    frame.promise().caller = caller;
    frame.promise().run = caller.promise().run;
    frame.promise().run->innermost = frame;
}

void Routine::await_resume() const
{
    if (frame && frame.promise().failure) {
        // Throws inside the caller, at its co_await.
        std::rethrow_exception(frame.promise().failure);
    }
}

bool RoutineHandle::IsRunning() const
{
    const std::shared_ptr<RoutineRun> started = run.lock();
    return started && !started->IsOver();
}

void RoutineHandle::Stop() const
{
    if (const std::shared_ptr<RoutineRun> started = run.lock()) {
        started->isStopped = true;
    }
}

void RoutineHandle::await_suspend(Routine::Frame waiter) const
{
    BeginWait(waiter, Wait::Kind::Condition).condition = [other = *this] { return !other.IsRunning(); };
}

void Wait::await_suspend(Routine::Frame waiter) const
{
    const double now = kind == Kind::RealSeconds ? Time::UnscaledNow() : Time::Now();
    // A negative or NaN duration counts as 0.
    BeginWait(waiter, kind).dueTime = now + (seconds > 0 ? seconds : 0);
}

void Until::await_suspend(Routine::Frame waiter)
{
    BeginWait(waiter, Wait::Kind::Condition).condition = std::move(condition);
}

} // namespace Engine
