/*
 * Drives each started routine from wait to wait. Start runs it at once up to its first wait;
 * ResumeDue then continues those whose wait is over at the given moment, and FreeEnded destroys
 * the frames of those that ended. Stopping only marks a run, so it can happen while that very
 * routine is running.
 */
#include "engine/scene/RoutineScheduler.h"

#include "engine/core/Log.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"

namespace Engine {

RoutineHandle RoutineScheduler::Start(Component& host, Routine routine, RoutineRun::Role role)
{
    if (!routine.frame) {
        return {};
    }
    const auto run = std::make_shared<RoutineRun>();
    run->host = host;
    run->role = role;
    run->innermost = routine.frame;
    // Must be set before the first resume, since every await finds its run through the promise.
    run->innermost.promise().run = run.get();
    run->outermost = std::move(routine);
    host.hasHostedRoutines = true;
    runs.push_back(run);
    try {
        Resume(*run);
    } catch (const std::exception& failure) {
        Fail(*run, host, failure);
    }
    return RoutineHandle(run);
}

void RoutineScheduler::StopAll(const Component& host, RoutineRun::Role role)
{
    for (const auto& run : runs) {
        if (run->host.Life() == host.Life() && run->role == role) {
            run->isStopped = true;
        }
    }
}

void RoutineScheduler::ResumeDue(Moment moment)
{
    // Routines started during this pass are appended and left out, as Start has already run them
    // to their first wait. Access by index survives the growth of the list.
    const size_t count = runs.size();
    for (size_t index = 0; index < count; ++index) {
        RoutineRun& run = *runs[index];
        if (run.IsOver()) {
            continue;
        }
        // Taken before resuming, because the routine may destroy its host and turn the handle
        // false, while Fail still needs the component.
        const Component& host = *run.host;
        try {
            if (IsDue(run, moment)) {
                Resume(run);
            }
        } catch (const std::exception& failure) {
            Fail(run, host, failure);
        }
    }
}

void RoutineScheduler::FreeEnded()
{
    // One at a time, because the destructors of a routine's variables may start others.
    for (size_t index = 0; index < runs.size(); ++index) {
        if (runs[index]->IsOver()) {
            runs[index]->outermost = {};
        }
    }
    // A run that ended after its turn in the loop still has its frame, and stays for the next
    // call.
    std::erase_if(runs, [](const auto& run) { return !run->outermost.frame; });
}

bool RoutineScheduler::IsDue(RoutineRun& run, Moment moment)
{
    // A timed wait ends in a later frame than the one it began in, even with 0 seconds.
    const bool isLaterUpdate = moment == Moment::Update && run.waitFrame < Time::FrameCount();
    switch (run.wait.value()) {
    case Wait::Kind::Frame:
        return isLaterUpdate;
    case Wait::Kind::Seconds:
        return isLaterUpdate && Time::Now() >= run.dueTime;
    case Wait::Kind::RealSeconds:
        return isLaterUpdate && Time::UnscaledNow() >= run.dueTime;
    case Wait::Kind::Condition:
        // Tested again, because the condition itself may have stopped the run or destroyed its
        // host.
        return moment == Moment::Update && run.condition() && !run.IsOver();
    case Wait::Kind::EndOfFrame:
        return moment == Moment::EndOfFrame;
    case Wait::Kind::FixedStep:
        return moment == Moment::FixedStep;
    }
    return false;
}

void RoutineScheduler::Resume(RoutineRun& run)
{
    run.wait.reset();
    run.condition = nullptr;
    // Goes on while no wait is set. When a routine awaits a nested one, innermost changes and the
    // next turn resumes the nested one; when that is done, the next turn resumes its caller, whose
    // await_resume rethrows any failure. Only the outermost routine's failure leaves this loop.
    do {
        run.innermost.resume();
        if (!run.innermost.done()) {
            continue;
        }
        const Routine::promise_type& finished = run.innermost.promise();
        if (finished.caller) {
            run.innermost = finished.caller;
        } else if (finished.failure) {
            std::rethrow_exception(finished.failure);
        } else {
            run.isStopped = true;
        }
    } while (!run.wait && !run.IsOver());
}

void RoutineScheduler::Fail(RoutineRun& run, const Component& host, const std::exception& failure)
{
    run.isStopped = true;
    Log::Error("A routine of {} on {}: {}", host.Type().Name(), host.Owner().Path(), failure.what());
}

} // namespace Engine
