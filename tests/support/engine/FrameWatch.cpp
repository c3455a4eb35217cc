#include "support/engine/FrameWatch.h"

#include <chrono>
#include <thread>

#include "engine/net/Http.h"
#include "engine/scene/World.h"

namespace Testing {
namespace {

using Clock = std::chrono::steady_clock;

std::function<void(double)> listener;
FrameWatch::Pace pace = FrameWatch::Pace::AsFastAsPossible;
Clock::time_point nextFrame;

} // namespace

void StepFrame()
{
    if (pace == FrameWatch::Pace::RealTime) {
        constexpr std::chrono::duration<float> LENGTH(Engine::World::FRAME_SECONDS);
        std::this_thread::sleep_until(nextFrame);
        nextFrame = Clock::now() + std::chrono::duration_cast<Clock::duration>(LENGTH);
    }
    if (listener) {
        // In the game no frame waits for the network.
        Engine::Http::AwaitAnswers();
    }
    const Clock::time_point start = Clock::now();
    Engine::World::Instance().Step();
    if (listener) {
        listener(std::chrono::duration<double, std::milli>(Clock::now() - start).count());
    }
}

FrameWatch::FrameWatch(Pace newPace, std::function<void(double)> onFrame)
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
