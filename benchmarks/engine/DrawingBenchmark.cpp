/*
 * Builds one busy board from JSON templates and measures it in two ways: as whole frames that are
 * read back, and as the recording of the screen alone, with its allocations counted. Both
 * benchmarks hang everything they create under one stage object, so destroying that object at the
 * end removes the board.
 */
#include "Allocations.h"
#include "engine/assets/Resources.h"
#include "engine/render/Graphics.h"
#include "engine/scene/Template.h"

#include <benchmark/benchmark.h>

namespace Engine {
namespace {

constexpr int BOARD_SIDE = 9;

constexpr const char* TEMPLATES = R"({
    "BusyStage": {"children": {
        "Camera": {"position": [0, 0, -14.24], "Camera": {}},
        "Sky": {"SpriteRenderer": {"sprite": "AppIcon", "size": [11, 19], "sortingLayer": "Background"}}}},
    "BusyCell": {"SpriteRenderer": {"sprite": "FxSquare", "color": "#00000060"}, "children": {
        "Gem": {"SpriteRenderer": {"sprite": "AppIcon", "size": [0.95, 0.95], "sortingOrder": 1}}}},
    "BusyBurst": {
        "ParticleSystem": {"sprites": ["FxShard", "FxSpark"], "rate": 25, "loop": true, "prewarm": true, "speed": [1, 3],
            "size": [0.2, 0.5], "spin": 200, "sortingOrder": 2},
        "TextRenderer": {"text": "1,250", "style": {"outlineWidth": 4}, "sortingOrder": 4},
        "SpriteRenderer": {"sprite": "FxGlow", "size": [2, 2], "additive": true, "sortingOrder": 3}}
})";

/// A full background, 81 cells with gems, and 21 bursts with a glow, a score and 25 particles each.
Handle<SceneObject> BuildBusyBoard()
{
    // Both benchmarks come through here, so the text is added only when the lookup finds nothing.
    if (!LoadTemplate("BusyStage")) {
        Resources::AddText("busy.templates.json", TEMPLATES);
    }
    const Handle<SceneObject> stage = Instantiate(LoadTemplate("BusyStage"));
    for (int cell = 0; cell < BOARD_SIDE * BOARD_SIDE; ++cell) {
        // Centres the grid on the origin: cell 0 lies at (-4, -4), cell 40 at (0, 0) and cell 80
        // at (4, 4).
        const Vec3 position(cell % BOARD_SIDE - BOARD_SIDE / 2, cell / BOARD_SIDE - BOARD_SIDE / 2, 0);
        Instantiate(LoadTemplate("BusyCell"), position, NO_ROTATION, stage);
        // Cells 0, 4, 8 and so on up to 80 get a burst, which makes 80 / 4 + 1 = 21.
        if (cell % 4 == 0) {
            Instantiate(LoadTemplate("BusyBurst"), position, NO_ROTATION, stage);
        }
    }
    return stage;
}

/// A whole frame at 540x960, read back so that the time includes all of the rasteriser's work.
void DrawBusyBoard(benchmark::State& state)
{
    const Handle<SceneObject> stage = BuildBusyBoard();
    // Thirty untimed frames come first, so that work done only in the earliest frames stays out of
    // the figures.
    for (int frame = 0; frame < 30; ++frame) {
        World::Instance().Step();
        Graphics::Instance().Capture();
    }
    for (auto _ : state) {
        World::Instance().Step();
        // Keeps the compiler from treating the captured frame as an unused result.
        benchmark::DoNotOptimize(Graphics::Instance().Capture());
    }
    DestroyNow(stage);
}

/// The part of that frame which is ours: sorting, projecting and batching.
void RecordBusyBoard(benchmark::State& state)
{
    const Handle<SceneObject> stage = BuildBusyBoard();
    // The world does not step again after this, so each round records the board in the same state.
    World::Instance().Step();
    Testing::MeasureWithAllocations(state, [] { Graphics::Instance().RecordScreen(); });
    DestroyNow(stage);
}

// Wall-clock time is used because the CPU time of this thread would leave out work done on other
// threads.
BENCHMARK(DrawBusyBoard)->Unit(benchmark::kMillisecond)->UseRealTime();
BENCHMARK(RecordBusyBoard)->Unit(benchmark::kMillisecond);

} // namespace
} // namespace Engine
