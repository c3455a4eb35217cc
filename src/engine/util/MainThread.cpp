/*
 * Queues actions under a mutex until Pump takes the whole batch and runs it.
 */
#include "engine/util/MainThread.h"

#include "engine/core/Log.h"

#include <unistd.h>

#include <mutex>
#include <utility>
#include <vector>

namespace Engine {

namespace {

using Actions = std::vector<std::function<void()>>;

constinit std::mutex mutex;
constinit Actions posted;

Actions TakePosted()
{
    const std::lock_guard lock(mutex);
    return std::exchange(posted, {});
}

} // namespace

void MainThread::Post(std::function<void()> action)
{
    const std::lock_guard lock(mutex);
    posted.push_back(std::move(action));
}

void MainThread::Pump()
{
    // The lock is released before the actions run, so they may call Post; what they add waits for
    // the next Pump.
    for (const auto& action : TakePosted()) {
        Log::Guard("An action posted to the main thread", action);
    }
}

bool MainThread::IsCurrent()
{
    // On Linux, the main thread's id equals the process id.
    return gettid() == getpid();
}

} // namespace Engine
