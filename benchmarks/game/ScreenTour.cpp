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

constexpr int SLOWEST_SHOWN = 25;
/// Enough for every button, and an end where a screen does not let go of its visitor.
constexpr int MOST_STEPS = 200;
constexpr int PATIENCE = 5;
constexpr double SECONDS_ON_A_SCREEN = 0.4;

/// Presses every button that can be reached from the map once, and remembers the slowest frame after each.
class Tourist {
public:
    void Tour(FrameWatch::Pace pace)
    {
        const FrameWatch watch(pace, [this](double milliseconds) {
            double& slowest = slowestByStep[step];
            slowest = std::max(slowest, milliseconds);
        });
        RunningGame::Instance().GoToMap();
        for (int count = 0; count < MOST_STEPS && GoOn(); ++count) {
            RunningGame::StayFor(SECONDS_ON_A_SCREEN);
        }
    }

    double WorstFrame() const { return SlowestFirst().begin()->first; }

    void Report() const
    {
        fmt::print("{} different buttons were pressed. The slowest frames:\n", pressesByPath.size());
        for (const auto& [milliseconds, moment] : SlowestFirst() | std::views::take(SLOWEST_SHOWN)) {
            fmt::print("{:6.1f} ms after {}\n", milliseconds, moment);
        }
    }

private:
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

    std::multimap<double, std::string, std::greater<>> SlowestFirst() const
    {
        std::multimap<double, std::string, std::greater<>> sorted;
        for (const auto& [moment, milliseconds] : slowestByStep) {
            sorted.emplace(milliseconds, moment);
        }
        return sorted;
    }

    std::map<std::string, int> pressesByPath;
    std::map<std::string, double> slowestByStep;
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
    tourist.Report();
    state.counters["worst_ms"] = tourist.WorstFrame();
    Engine::Graphics::Instance().CloseDevice();
}

BENCHMARK(ScreenTour)->Iterations(1)->Unit(benchmark::kSecond);

} // namespace
