#include "board/view/BoardInspection.h"
#include "engine/assets/Resources.h"
#include "engine/core/Log.h"
#include "engine/render/Graphics.h"
#include "engine/scene/World.h"
#include "support/LevelTest.h"

#include <benchmark/benchmark.h>

#include <chrono>

// Single frames of the whole game while two hypercubes blow up a full board and it refills.

namespace {

constexpr int DETONATIONS = 10;
constexpr int MOST_FRAMES_TO_SETTLE = 3000;
constexpr const char* FULL_BOARD = R"(
    . . . . . . . . .
    . . . . . . . . .
    . . . . . . . . .
    . . . . . . . . .
    . . . . H H . . .
    . . . . . . . . .
    . . . . . . . . .
    . . . . . . . . .
    . . . . . . . . .
)";

/// A process can start the game only once, so the benchmarks share it.
class DetonatingGame : public Testing::LevelTest {
public:
    DetonatingGame()
    {
        Engine::Log::SetThreshold(Engine::Log::Level::Warning);
        options.useScratchPlayer = true;
        options.size = {540, 960};
        Engine::Resources::AddText("Nothing.scene.json", "{}");
    }

    /// Adds the milliseconds of each frame from the swap until the board is still again.
    void Detonate(std::vector<double>& frameTimes)
    {
        Play(FULL_BOARD);
        // The player looks at the board, and its art is warmed.
        StepSeconds(1);
        Board().BoardSwapCommand(Cell("e5"), Cell("f5"));
        for (int i = 0; i < MOST_FRAMES_TO_SETTLE && !Tessarine::View::IsStill(Board()); ++i) {
            const auto start = std::chrono::steady_clock::now();
            Step();
            const std::chrono::duration<double, std::milli> taken = std::chrono::steady_clock::now() - start;
            frameTimes.push_back(taken.count());
        }
    }

    /// Clears the stage for the other benchmarks.
    void Leave()
    {
        Engine::World::Instance().LoadScene("Nothing");
        Step(2);
    }

private:
    void TestBody() override {}
};

void MeasureFrames(benchmark::State& state, bool draws)
{
    static std::optional<DetonatingGame> game;
    if (!game) {
        game.emplace();
    }
    if (draws) {
        Engine::Graphics::Instance().Rehearse();
    }
    std::vector<double> times;
    for (auto _ : state) {
        const auto earlier = std::ssize(times);
        game->Detonate(times);
        const double total = std::accumulate(times.begin() + earlier, times.end(), 0.0);
        state.SetIterationTime(total / static_cast<double>(std::ssize(times) - earlier) / 1000);
    }
    Engine::Graphics::Instance().CloseDevice();
    game->Leave();
    // The game must quit before the singletons that it has made meanwhile are destroyed.
    std::atexit([] { game.reset(); });

    std::ranges::sort(times);
    state.counters["median_ms"] = times[times.size() / 2];
    state.counters["p99_ms"] = times[times.size() * 99 / 100];
    state.counters["worst_ms"] = times.back();
}

void FrameLogic(benchmark::State& state)
{
    MeasureFrames(state, false);
}

/// At 540x960, waiting for all of the rasteriser's work.
void FrameDrawn(benchmark::State& state)
{
    MeasureFrames(state, true);
}

BENCHMARK(FrameLogic)->Iterations(DETONATIONS)->UseManualTime()->Unit(benchmark::kMillisecond);
BENCHMARK(FrameDrawn)->Iterations(DETONATIONS)->UseManualTime()->Unit(benchmark::kMillisecond);

} // namespace
