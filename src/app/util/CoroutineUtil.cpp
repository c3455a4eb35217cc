/*
 * Runs actions after a wait, and routines on behalf of others, on one lasting host object.
 * Instance makes that host on first use, and Reset takes it down. The delay methods all end in
 * RunAfter and differ in the wait they pass and in the component that hosts the routine.
 */
#include "app/util/CoroutineUtil.h"

#include "engine/scene/Lasting.h"
#include "engine/scene/SceneObject.h"

namespace Tessarine {
namespace {

Engine::Handle<CoroutineUtil> coroutineHost;

// Both parameters are taken by value, so they live in the routine's own frame until the wait is
// over. An empty action is allowed and does nothing.
Engine::Routine RunAfter(Engine::Wait wait, std::function<void()> action)
{
    co_await wait;
    if (action) {
        action();
    }
}

/// Keeps the delegate for as long as its routine runs, since the routine may refer to what it has captured.
Engine::Routine RunDelegate(CoroutineUtil::CoroutineDelegate makeRoutine)
{
    co_await makeRoutine();
}

} // namespace

CoroutineUtil& CoroutineUtil::Instance()
{
    // The handle is tested on each call, so a host that was destroyed is replaced by a new one.
    if (!coroutineHost) {
        coroutineHost = Engine::CreateLasting<CoroutineUtil>("_CoroutineUtil");
    }
    return *coroutineHost;
}

void CoroutineUtil::Reset()
{
    // The handle is cleared first, so a call to Instance during the teardown gets a new host and
    // not the one that is going away.
    if (const auto old = std::exchange(coroutineHost, nullptr)) {
        old->StopAllRoutines();
        old->CancelCalls();
        Engine::Destroy(old->Owner());
    }
}

void CoroutineUtil::DelayAction(std::function<void()> onFinish, float delay)
{
    OrreryBehaviourExtension::DelayAction(*this, delay, std::move(onFinish));
}

void CoroutineUtil::DelayActionOneFrame(std::function<void()> onFinish)
{
    StartRoutine(RunAfter(Engine::NextFrame(), std::move(onFinish)));
}

void CoroutineUtil::DelayActionEndOfFrame(std::function<void()> onFinish)
{
    StartRoutine(RunAfter(Engine::EndOfFrame(), std::move(onFinish)));
}

Engine::RoutineHandle CoroutineUtil::StartCoroutineByProxy(CoroutineDelegate makeRoutine)
{
    return StartRoutine(RunDelegate(std::move(makeRoutine)));
}

Engine::RoutineHandle OrreryBehaviourExtension::DelayAction(Engine::Component& host, float delay,
                                                            std::function<void()> action)
{
    // The routine belongs to the given host, not to CoroutineUtil, so Reset stops it only if that
    // host is the shared one.
    return host.StartRoutine(RunAfter(Engine::Seconds(delay), std::move(action)));
}

} // namespace Tessarine
