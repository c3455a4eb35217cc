/*
 * Steps the world and, while a listener is set, measures each step for it. Pace and listener are
 * shared by the whole process: the constructor of FrameWatch sets them and its destructor puts the
 * defaults back.
 */
#include "support/engine/FrameWatch.h"

#include <chrono>
#include <ctime>
#include <thread>

#include "engine/net/Http.h"
#include "engine/scene/World.h"

namespace Testing {
namespace {

using Clock = std::chrono::steady_clock;

std::function<void(FrameWatch::Cost)> listener;
FrameWatch::Pace pace = FrameWatch::Pace::AsFastAsPossible;
Clock::time_point nextFrame;

double ComputedByThisThread()
{
    // This clock stands still while the thread sleeps or waits. The result is in milliseconds: 2 s
    // and 500000 ns give 2000.5.
    timespec time;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) / 1e6;
}

} // namespace

void StepFrame()
{
    if (pace == FrameWatch::Pace::RealTime) {
        constexpr std::chrono::duration<float> LENGTH(Engine::World::FRAME_SECONDS);
        std::this_thread::sleep_until(nextFrame);
        // Counted from now and not from the old deadline, so a slow frame is not followed by
        // hurried ones.
        nextFrame = Clock::now() + std::chrono::duration_cast<Clock::duration>(LENGTH);
    }
    if (listener) {
        // In the game no frame waits for the network.
        Engine::Http::AwaitAnswers();
    }
    const Clock::time_point start = Clock::now();
    const double computedBefore = ComputedByThisThread();
    Engine::World::Instance().Step();
    if (listener) {
        const std::chrono::duration<double, std::milli> elapsed = Clock::now() - start;
        listener({elapsed.count(), ComputedByThisThread() - computedBefore});
    }
}

FrameWatch::FrameWatch(Pace newPace, std::function<void(Cost)> onFrame)
{
    pace = newPace;
    listener = std::move(onFrame);
}

FrameWatch::~FrameWatch()
{
    pace = Pace::AsFastAsPossible;
    listener = nullptr;
}

} // namespace Testing
