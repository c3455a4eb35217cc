#include "engine/platform/Diagnostics.h"
#include "engine/render/Graphics.h"
#include "game/RunningGame.h"
#include "support/engine/Buttons.h"
#include "support/engine/Finger.h"
#include "support/engine/FrameWatch.h"

#include <benchmark/benchmark.h>

#include <map>

// Every screen that buttons lead to. Run this alone: a screen opens for the first time only once in a process.

namespace {

using Engine::Button;
using Engine::Handle;
using Testing::RunningGame;

constexpr int SLOWEST_SHOWN = 15;
constexpr int PRESSES_IN_A_ROUND = 200;
constexpr double SECONDS_ON_A_SCREEN = 0.7;

/// Presses the button within reach that has been pressed least, again and again, and remembers the slowest frames.
class Tourist {
public:
    void Press(int count)
    {
        const Testing::FrameWatch watch(Testing::FrameWatch::Pace::RealTime, [this](double milliseconds) {
            slowest.emplace(milliseconds, doing);
            if (slowest.size() > SLOWEST_SHOWN) {
                slowest.erase(std::prev(slowest.end()));
            }
        });
        for (int press = 0; press < count; ++press) {
            PressSomething();
            RunningGame::StayFor(SECONDS_ON_A_SCREEN);
        }
    }

    void Report() const
    {
        fmt::print("{} different buttons were pressed. The slowest frames:\n", pressesByPath.size());
        for (const auto& [milliseconds, moment] : slowest) {
            fmt::print("{:6.1f} ms after {}\n", milliseconds, moment);
        }
    }

    double WorstFrame() const { return slowest.empty() ? 0 : slowest.begin()->first; }

private:
    /// Once everything on a screen has been tried it goes back a step, but not twice running: that would end the tour.
    void PressSomething()
    {
        const std::vector<Handle<Button>> buttons = Testing::ReachableButtons();
        const auto presses = [this](const Handle<Button>& button) { return pressesByPath[button->Owner().Path()]; };
        const auto leastPressed = std::ranges::min_element(buttons, {}, presses);
        const bool isAllTried = leastPressed == buttons.end() || presses(*leastPressed) > 0;
        hasGoneBack = isAllTried && !hasGoneBack;
        if (hasGoneBack) {
            doing = "the back key";
            Testing::PressBack();
        } else if (leastPressed != buttons.end()) {
            doing = (*leastPressed)->Owner().Path();
            ++pressesByPath[doing];
            Testing::Tap((*leastPressed)->Owner());
        }
    }

    std::map<std::string, int> pressesByPath;
    std::multimap<double, std::string, std::greater<>> slowest;
    std::string doing = "the start";
    bool hasGoneBack = false;
};

double Megabytes()
{
    return static_cast<double>(Engine::Diagnostics::MeasureMemory().resident) / (1 << 20);
}

/// In the first round screens open for the first time; in the second, memory should stay as it is.
void ScreenTour(benchmark::State& state)
{
    Engine::Graphics::Instance().Rehearse();
    RunningGame::Instance().GoToMap();
    Tourist tourist;
    for (auto _ : state) {
        tourist.Press(PRESSES_IN_A_ROUND);
        tourist.Report();
        state.counters["first_round_mb"] = Megabytes();
        tourist.Press(PRESSES_IN_A_ROUND);
        state.counters["second_round_mb"] = Megabytes();
    }
    state.counters["worst_ms"] = tourist.WorstFrame();
    Engine::Graphics::Instance().CloseDevice();
}

BENCHMARK(ScreenTour)->Iterations(1)->Unit(benchmark::kSecond);

} // namespace
