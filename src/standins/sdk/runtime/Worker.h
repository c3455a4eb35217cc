#pragma once

#include <condition_variable>
#include <deque>
#include <functional>
#include <mutex>
#include <thread>

namespace StandIns::Corvel {

/// The thread on which the SDK answers, one job after another. It starts with its first job.
class Worker {
public:
    static Worker& Instance();

    void Post(std::function<void()> job);

    /// While it is held, jobs pile up: the game is left waiting for its answers.
    void SetHeld(bool held);
    /// Returns when every job has run, or at once while it is held.
    void WaitUntilIdle();
    /// Ends the thread. Jobs that have not begun are dropped.
    void Stop();

private:
    void Run();

    std::mutex mutex;
    std::condition_variable changed;
    std::deque<std::function<void()>> jobs;
    std::thread thread;
    bool isBusy = false;
    bool isHeld = false;
    bool isStopping = false;
};

} // namespace StandIns::Corvel
