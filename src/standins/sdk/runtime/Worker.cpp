#include "standins/sdk/runtime/Worker.h"

#include <utility>

namespace StandIns::Corvel {

Worker& Worker::Instance()
{
    // Never destroyed, since objects of the SDK may be released by other static destructors.
    static Worker* const worker = [] {
        std::atexit([] { Instance().Stop(); });
        return new Worker;
    }();
    return *worker;
}

void Worker::Post(std::function<void()> job)
{
    const std::lock_guard lock(mutex);
    jobs.push_back(std::move(job));
    if (!thread.joinable() && !isStopping) {
        thread = std::thread(&Worker::Run, this);
    }
    changed.notify_all();
}

void Worker::SetHeld(bool held)
{
    const std::lock_guard lock(mutex);
    isHeld = held;
    changed.notify_all();
}

void Worker::WaitUntilIdle()
{
    std::unique_lock lock(mutex);
    changed.wait(lock, [this] { return !isBusy && (isHeld || jobs.empty()); });
}

void Worker::Stop()
{
    std::unique_lock lock(mutex);
    isStopping = true;
    std::thread ending = std::move(thread);
    changed.notify_all();
    lock.unlock();
    if (ending.joinable()) {
        ending.join();
    }
    lock.lock();
    jobs.clear();
    isStopping = false;
    isHeld = false;
}

void Worker::Run()
{
    std::unique_lock lock(mutex);
    while (true) {
        changed.wait(lock, [this] { return isStopping || (!isHeld && !jobs.empty()); });
        if (isStopping) {
            return;
        }
        std::function<void()> job = std::move(jobs.front());
        jobs.pop_front();
        isBusy = true;
        lock.unlock();
        std::exchange(job, nullptr)();
        lock.lock();
        isBusy = false;
        changed.notify_all();
    }
}

} // namespace StandIns::Corvel
