/*
 * Reports the median, the 99th percentile and the worst frame for five busy situations in the
 * shared game. Each benchmark supplies a preparation, which is not timed, and a play step, during
 * which a FrameWatch hands the cost of frames to a callback that collects them. The drawn variants
 * wrap this in preparing and closing the graphics device.
 */
#include "engine/render/Graphics.h"
#include "game/RunningGame.h"
#include "support/engine/FrameWatch.h"

#include <benchmark/benchmark.h>

#include <numeric>

// Single frames of the whole game in its busiest moments.

namespace {

using Testing::FrameWatch;
using Testing::RunningGame;

constexpr int DETONATIONS = 10;
constexpr int VISITS = 2;

void MeasureFrames(benchmark::State& state, FrameWatch::Pace pace, const std::function<void()>& prepare,
                   const std::function<void()>& play)
{
    std::vector<double> times;
    for (auto _ : state) {
        prepare();
        // The times of all iterations gather in one vector, so the old size marks where the frames
        // of this iteration begin.
        const auto earlier = std::ssize(times);
        {
            // The watch lives only as long as this block, which keeps the frames of the
            // preparation out of the times.
            const FrameWatch watch(pace, [&](FrameWatch::Cost cost) { times.push_back(cost.elapsed); });
            play();
        }
        const double total = std::accumulate(times.begin() + earlier, times.end(), 0.0);
        // The mean frame in seconds: 120 frames that take 960 ms together give 960 / 120 / 1000 =
        // 0.008. The play step has to yield at least one frame for a mean to exist.
        state.SetIterationTime(total / static_cast<double>(std::ssize(times) - earlier) / 1000);
    }
    RunningGame::LeaveStageEmpty();

    std::ranges::sort(times);
    // The indices rely on the sorting above. Of 250 frames, index 125 gives the median and 247 the
    // 99th percentile.
    state.counters["median_ms"] = times[times.size() / 2];
    state.counters["p99_ms"] = times[times.size() * 99 / 100];
    state.counters["worst_ms"] = times.back();
}

/// At 540x960, waiting for all of the rasteriser's work.
void MeasureDrawnFrames(benchmark::State& state, const std::function<void()>& prepare,
                        const std::function<void()>& play)
{
    Engine::Graphics::Instance().Rehearse();
    MeasureFrames(state, FrameWatch::Pace::RealTime, prepare, play);
    Engine::Graphics::Instance().CloseDevice();
}

void FrameLogic(benchmark::State& state)
{
    MeasureFrames(
        state, FrameWatch::Pace::AsFastAsPossible, [] { RunningGame::Instance().FillBoard(); },
        [] { RunningGame::Instance().SetOffHypercubes(); });
}

void FrameDrawn(benchmark::State& state)
{
    MeasureDrawnFrames(
        state, [] { RunningGame::Instance().FillBoard(); }, [] { RunningGame::Instance().SetOffHypercubes(); });
}

void MapDrawn(benchmark::State& state)
{
    MeasureDrawnFrames(
        state, [] { RunningGame::Instance().GoToMap(); }, RunningGame::LeafThroughIslands);
}

void SkyDrawn(benchmark::State& state)
{
    MeasureDrawnFrames(
        state, [] { RunningGame::Instance().OpenSky(); }, RunningGame::WatchStarsFill);
}

void CharmListDrawn(benchmark::State& state)
{
    MeasureDrawnFrames(
        state, [] { RunningGame::Instance().OpenCharms(); }, RunningGame::FlickThroughCharms);
}

// Manual time makes the benchmark report the mean frame rather than the length of an iteration.
// The iterations are fixed because a count chosen from such short times would repeat the long play
// step far too often.
BENCHMARK(FrameLogic)->Iterations(DETONATIONS)->UseManualTime()->Unit(benchmark::kMillisecond);
BENCHMARK(FrameDrawn)->Iterations(DETONATIONS)->UseManualTime()->Unit(benchmark::kMillisecond);
BENCHMARK(MapDrawn)->Iterations(VISITS)->UseManualTime()->Unit(benchmark::kMillisecond);
BENCHMARK(SkyDrawn)->Iterations(VISITS)->UseManualTime()->Unit(benchmark::kMillisecond);
BENCHMARK(CharmListDrawn)->Iterations(VISITS)->UseManualTime()->Unit(benchmark::kMillisecond);

} // namespace
