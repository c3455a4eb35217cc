/*
 * Times three kinds of work on the same scrolling list: a world step, the recording of the screen
 * and a hit test at one point. Ui builds the list, passes the work to the loop that counts
 * allocations, and destroys the canvas, so each variant starts from a new list.
 */
#include <benchmark/benchmark.h>

#include "Allocations.h"
#include "engine/assets/Resources.h"
#include "engine/render/Graphics.h"
#include "engine/scene/Template.h"
#include "engine/scene/World.h"
#include "engine/ui/events/EventSystem.h"

namespace Engine {
namespace {

constexpr int BUTTON_COUNT = 1000;

/// A scrolling grid of buttons with a label each: 2,000 objects, some 250 of them in view.
Handle<SceneObject> ShowButtons()
{
    const auto canvas = CreateObject("Bench");
    // The templates remain from the first variant that ran, so later ones skip this.
    if (!LoadTemplate("BenchList")) {
        Resources::AddText("ui-bench.templates.json", R"({
            "BenchList": { "Canvas": {}, "Mask": {}, "ScrollView": { "content": "Grid" }, "children": { "Grid": {
                "anchor": "stretch-top", "pivot": [0.5, 1], "GridLayout": { "cellSize": 128 }, "SizeFitter": { "height": true } } } },
            "BenchButton": { "Image": { "sprite": "ButtonAmber" }, "Button": {},
                "children": { "Text": { "anchor": "stretch", "Label": { "text": "Go" } } } } })");
    }
    // Child 0 of the list is the Grid, the content of the scroll view, so the buttons have to go
    // under it to be laid out and scrolled.
    const auto grid = Instantiate(LoadTemplate("BenchList"), canvas)->Child(0);
    for (int index = 0; index < BUTTON_COUNT; ++index) {
        Instantiate(LoadTemplate("BenchButton"), grid);
    }
    // The new buttons go through two steps here, so that their first frames are not part of the
    // measurement.
    World::Instance().Step();
    World::Instance().Step();
    return canvas;
}

// The work is a plain function pointer, so the lambdas registered below must not capture anything.
void Ui(benchmark::State& state, void (*work)())
{
    const auto canvas = ShowButtons();
    Testing::MeasureWithAllocations(state, work);
    DestroyNow(canvas);
}
BENCHMARK_CAPTURE(Ui, Step, [] { World::Instance().Step(); })->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(Ui, Paint, [] { Graphics::Instance().RecordScreen(); })->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(Ui, Hit, [] { EventSystem::HitTop({100, 100}); })->Unit(benchmark::kMicrosecond);

} // namespace
} // namespace Engine
