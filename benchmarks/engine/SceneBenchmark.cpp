/*
 * Times one world step over 2,000 objects, of which 200 move, and counts the allocations of that
 * step. The objects are created under one root before the measurement starts, and destroying the
 * root takes them away again.
 */
#include <benchmark/benchmark.h>

#include "Allocations.h"
#include "engine/animation/Tween.h"
#include "engine/assets/Resources.h"
#include "engine/scene/Template.h"
#include "engine/scene/World.h"

namespace Engine {
namespace {

constexpr int OBJECT_COUNT = 2000;
constexpr int ANIMATED_COUNT = 200;

// The animated template builds on the still one, and its looping state keeps it moving for however
// many steps the benchmark takes.
constexpr char TEMPLATES[] = R"({
    "BenchStill": { "SpriteRenderer": {} },
    "BenchAnimated": { "from": "BenchStill", "Animator": { "graph": { "states": { "Bob": { "loop": true, "tracks": {
        "position.y": [[0, 0], [0.5, 1, "InOutSine"], [1, 0, "InOutSine"]], "scale": [[0, 1], [0.5, 1.2], [1, 1]]
    } } } } } } })";

/// Half of the moving objects have an animator, and half a tween.
void Populate(Handle<SceneObject> root)
{
    Resources::AddText("bench.templates.json", TEMPLATES);
    for (int index = 0; index < OBJECT_COUNT; ++index) {
        // Indices 0 to 99 get the animator, 100 to 199 a tween, and 200 to 1999 stand still.
        const bool hasAnimator = index < ANIMATED_COUNT / 2;
        const auto object = Instantiate(LoadTemplate(hasAnimator ? "BenchAnimated" : "BenchStill"), root);
        if (!hasAnimator && index < ANIMATED_COUNT) {
            Tween::MoveLocal(object, {5, 5, 0}, 1).SetEase(Ease::InOutCubic).PingPong();
        }
    }
}

void SceneStep(benchmark::State& state)
{
    const auto root = CreateObject("Bench");
    Populate(root);
    Testing::MeasureWithAllocations(state, [] { World::Instance().Step(); });
    DestroyNow(root);
}
BENCHMARK(SceneStep)->Unit(benchmark::kMicrosecond);

} // namespace
} // namespace Engine
