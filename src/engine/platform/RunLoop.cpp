#include "engine/platform/RunLoop.h"

#include "engine/io/Preferences.h"
#include "engine/platform/Screen.h"
#include "engine/render/Graphics.h"
#include "engine/scene/MeasuredTime.h"
#include "engine/scene/World.h"

#include <atomic>
#include <csignal>
#include <thread>

namespace Engine {

namespace {

constexpr std::chrono::milliseconds PAUSED_POLL_INTERVAL{50};
/// After a stall the game goes on from where it was, rather than leaping ahead.
constexpr float LONGEST_FRAME_SECONDS = 0.1f;
/// While a new screen's art is on its way next to no time passes, so that its entrance is seen from the start.
constexpr float WAITING_FRAME_SECONDS = 0.001f;
/// A frame this near its planned length counts as exact, which keeps the scheduler's jitter out of all motion.
constexpr float JITTER = 0.1f;

std::atomic<bool> wasSignalled = false;

void NoteSignal(int)
{
    wasSignalled = true;
}

void HandleSignals()
{
    std::signal(SIGTERM, NoteSignal);
    std::signal(SIGINT, NoteSignal);
    // The terminal has been closed. Under nohup the game goes on.
    if (std::signal(SIGHUP, NoteSignal) == SIG_IGN) {
        std::signal(SIGHUP, SIG_IGN);
    }
    // Nobody reads the log any more. Were the signal ignored, it would be so in the browser that a link opens, too.
    std::signal(SIGPIPE, [](int) {});
}

float PlannedFrameSeconds()
{
    const int rate = Screen::Instance().TargetFrameRate();
    return rate > 0 ? 1.0f / static_cast<float>(rate) : World::FRAME_SECONDS;
}

} // namespace

RunLoop::RunLoop(const Options& options) : realTime(options.realTime)
{
    HandleSignals();
    if (options.window) {
        window = std::make_unique<Window>(*options.window);
        Graphics::Instance().ShowIn(*window);
    }
}

RunLoop::~RunLoop()
{
    Graphics::Instance().CloseDevice();
}

void RunLoop::Run(std::optional<int> frameLimit)
{
    World& world = World::Instance();
    lastFrameStart = nextFrameDue = Clock::now();
    for (std::int64_t frames = 0; !ShouldStop() && (!frameLimit || frames < *frameLimit);) {
        const float seconds = realTime ? AwaitNextFrame() : World::FRAME_SECONDS;
        if (window) {
            FollowWindow();
        }
        if (window && window->IsMinimised()) {
            std::this_thread::sleep_for(PAUSED_POLL_INTERVAL);
        } else {
            world.Step(seconds);
            ++frames;
        }
        // Also while minimised: what the game stores as it pauses may never see another frame.
        Preferences::SaveChanges();
    }
}

bool RunLoop::ShouldStop() const
{
    return wasSignalled || World::Instance().IsQuitRequested() || (window && window->WasClosed());
}

void RunLoop::FollowWindow()
{
    const bool wasMinimised = window->IsMinimised();
    window->PumpEvents();
    if (window->HasFocus() != isFocused) {
        isFocused = window->HasFocus();
        World::Instance().SetFocused(isFocused);
    }
    if (window->IsMinimised() != wasMinimised) {
        World::Instance().SetPaused(window->IsMinimised());
    }
    window->SetPacedByDisplay(PlannedFrameSeconds() >= World::FRAME_SECONDS);
}

/// Returns the time that the frame stands for.
float RunLoop::AwaitNextFrame()
{
    using Seconds = std::chrono::duration<float>;
    const float planned = PlannedFrameSeconds();
    const auto period = std::chrono::duration_cast<Clock::duration>(Seconds(planned));

    // New art is waited for as the frame is shown.
    const bool isWaitingForArt = Graphics::Instance().IsWaitingForArt();
    if (!isWaitingForArt) {
        std::this_thread::sleep_until(nextFrameDue);
    }
    const Clock::time_point now = Clock::now();
    // Frames that did not wait for their time must not add up to a long wait for the next one.
    nextFrameDue = std::clamp(nextFrameDue + period, now, now + period);

    const float measured = Seconds(now - std::exchange(lastFrameStart, now)).count();
    Time::SetNextMeasuredDelta(measured);
    if (isWaitingForArt) {
        return WAITING_FRAME_SECONDS;
    }
    return std::abs(measured - planned) < planned * JITTER ? planned : std::min(measured, LONGEST_FRAME_SECONDS);
}

} // namespace Engine
