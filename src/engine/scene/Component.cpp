/*
 * Lets a component switch itself on and off and run timed work. Enabling goes through `Lifecycle`,
 * while routines and delayed calls both go to the world's `RoutineScheduler` under different
 * roles, so that stopping one kind leaves the other alone.
 */
#include "engine/scene/Component.h"

#include "engine/core/Log.h"
#include "engine/scene/Lifecycle.h"
#include "engine/scene/RoutineScheduler.h"
#include "engine/scene/World.h"

namespace Engine {
namespace {

Routine CallOnce(float seconds, std::function<void()> callback)
{
    co_await Seconds(seconds);
    callback();
}

Routine CallRepeatedly(float firstSeconds, float intervalSeconds, std::function<void()> callback)
{
    co_await Seconds(firstSeconds);
    // Never ends by itself. The interval is waited after each call: 2 and 5 give calls after about
    // 2, 7 and 12 seconds.
    while (true) {
        Log::Guard("A repeating call", callback);
        co_await Seconds(intervalSeconds);
    }
}

} // namespace

void Component::SetEnabled(bool enabled)
{
    // Before `OnCreate` only the flag is stored; `Lifecycle` reads it when the object becomes
    // active.
    if (std::exchange(isEnabled, enabled) != enabled && isCreated) {
        Lifecycle::Instance().Refresh(*this);
    }
}

RoutineHandle Component::StartRoutine(Routine routine)
{
    if (!owner->IsActiveInHierarchy() || isBeingDestroyed) {
        Log::Warning("{} cannot start a routine: {} is inactive", type->Name(), owner->Path());
        return {};
    }
    return World::Instance().routines->Start(*this, std::move(routine), RoutineRun::Role::Routine);
}

void Component::StopAllRoutines()
{
    World::Instance().routines->StopAll(*this, RoutineRun::Role::Routine);
}

RoutineHandle Component::CallAfter(float seconds, std::function<void()> callback)
{
    // Unlike `StartRoutine`, does not ask whether the object is active.
    return World::Instance().routines->Start(*this, CallOnce(seconds, std::move(callback)), RoutineRun::Role::Call);
}

RoutineHandle Component::CallEvery(float firstSeconds, float intervalSeconds, std::function<void()> callback)
{
    Routine calls = CallRepeatedly(firstSeconds, intervalSeconds, std::move(callback));
    return World::Instance().routines->Start(*this, std::move(calls), RoutineRun::Role::Call);
}

void Component::CancelCalls()
{
    World::Instance().routines->StopAll(*this, RoutineRun::Role::Call);
}

} // namespace Engine
