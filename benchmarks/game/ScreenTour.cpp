#include "engine/platform/Diagnostics.h"
#include "engine/render/Graphics.h"
#include "game/RunningGame.h"
#include "support/engine/Buttons.h"
#include "support/engine/Finger.h"
#include "support/engine/FrameWatch.h"
#include "ui/dialogs/DialogManager.h"

#include <benchmark/benchmark.h>

#include <map>

// Every screen that buttons lead to. Run this alone: a screen opens for the first time only once in a process.

namespace {

using Engine::Button;
using Engine::Handle;
using Testing::FrameWatch;
using Testing::RunningGame;

constexpr int LONGEST_SHOWN = 25;
/// Enough for every button, and an end where a screen does not let go of its visitor.
constexpr int MOST_STEPS = 200;
constexpr int PATIENCE = 5;
constexpr double SECONDS_ON_A_SCREEN = 0.4;
constexpr double LONG_FRAME = 16;

/// Presses every button that can be reached from the map once, and remembers what the longest frame after each took.
class Tourist {
public:
    void Tour(FrameWatch::Pace pace)
    {
        const FrameWatch watch(pace, [this](FrameWatch::Cost cost) { Note(cost); });
        RunningGame::Instance().GoToMap();
        for (int count = 0; count < MOST_STEPS && GoOn(); ++count) {
            RunningGame::StayFor(SECONDS_ON_A_SCREEN);
        }
    }

    void Report(benchmark::State& state) const
    {
        const std::vector<Moment> moments = LongestFirst();
        fmt::print("{} different buttons were pressed. The frames that computed longest:\n", pressesByPath.size());
        for (const auto& [step, cost] : moments | std::views::take(LONGEST_SHOWN)) {
            fmt::print("{:6.1f} ms, and {:6.1f} with all waits, after {}\n", cost.computed, cost.elapsed, step);
        }
        state.counters["worst_computed_ms"] = moments.front().second.computed;
        state.counters["worst_ms"] =
            std::ranges::max(moments | std::views::values, {}, &FrameWatch::Cost::elapsed).elapsed;
        state.counters["long_computed"] = longComputations;
        state.counters["long"] = longFrames;
    }

private:
    using Moment = std::pair<std::string, FrameWatch::Cost>;

    void Note(FrameWatch::Cost cost)
    {
        FrameWatch::Cost& longest = longestByStep[step];
        longest.elapsed = std::max(longest.elapsed, cost.elapsed);
        longest.computed = std::max(longest.computed, cost.computed);
        longFrames += cost.elapsed > LONG_FRAME;
        longComputations += cost.computed > LONG_FRAME;
    }

    /// False once there is nothing new left.
    bool GoOn()
    {
        const std::vector<Handle<Button>> buttons = Testing::ReachableButtons();
        const auto presses = [this](const Handle<Button>& button) { return pressesByPath[button->Owner().Path()]; };
        const auto leastPressed = std::ranges::min_element(buttons, {}, presses);
        const bool isStuck = hasGoneBack && buttons == buttonsBefore;
        buttonsBefore = buttons;
        hasGoneBack = false;
        if (buttons.empty()) {
            // Something is on its way.
            return true;
        }
        if (isStuck || presses(*leastPressed) == 0) {
            Press((*leastPressed)->Owner());
        } else if (Tessarine::DialogManager::Instance()->AreDialogsOpen()) {
            hasGoneBack = true;
            step = "going back from " + buttons.front()->Owner().Path();
            Testing::PressBack();
        } else if (!RunningGame::IsOnMap()) {
            step = "going to the map";
            RunningGame::Instance().GoToMap();
        } else {
            // The map hides its buttons for a moment when a dialog has closed.
            return ++stepsWithoutNews < PATIENCE;
        }
        return true;
    }

    void Press(const Engine::SceneObject& button)
    {
        stepsWithoutNews = 0;
        step = button.Path();
        ++pressesByPath[step];
        Testing::Tap(button);
    }

    std::vector<Moment> LongestFirst() const
    {
        std::vector<Moment> moments(longestByStep.begin(), longestByStep.end());
        std::ranges::sort(moments, std::greater(), [](const Moment& moment) { return moment.second.computed; });
        return moments;
    }

    std::map<std::string, int> pressesByPath;
    std::map<std::string, FrameWatch::Cost> longestByStep;
    int longFrames = 0;
    int longComputations = 0;
    std::string step = "the start";
    std::vector<Handle<Button>> buttonsBefore;
    bool hasGoneBack = false;
    int stepsWithoutNews = 0;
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
        tourist.Tour(FrameWatch::Pace::RealTime);
        state.counters["first_round_mb"] = Megabytes();
        Tourist().Tour(FrameWatch::Pace::AsFastAsPossible);
        state.counters["second_round_mb"] = Megabytes();
    }
    tourist.Report(state);
    Engine::Graphics::Instance().CloseDevice();
}

BENCHMARK(ScreenTour)->Iterations(1)->Unit(benchmark::kSecond);

} // namespace
