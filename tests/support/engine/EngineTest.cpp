/*
 * Gives each test the same start time and random seed, and shuts the world down after it. The
 * stepping helpers all come down to StepFrame, so simulated time is counted in whole frames.
 */
#include "support/engine/EngineTest.h"

#include <fmt/format.h>

#include "engine/assets/Resources.h"
#include "engine/scene/Template.h"
#include "engine/scene/World.h"
#include "engine/time/Clock.h"
#include "engine/util/Random.h"
#include "support/engine/FrameWatch.h"

namespace Testing {
namespace {

int FramesIn(double seconds)
{
    // Rounds, because a quotient of 29.9999 would lose a frame if it were cut off.
    return static_cast<int>(std::lround(seconds / Engine::World::FRAME_SECONDS));
}

} // namespace

Engine::DateTime EngineTest::StartTime()
{
    return {2026, 6, 10, 12, 0, 0, Engine::DateTimeKind::Utc};
}

EngineTest::EngineTest()
{
    Engine::Clock::Simulate(StartTime());
    Engine::Random::Seed(1);
}

EngineTest::~EngineTest()
{
    Engine::World::Instance().Shutdown();
}

void EngineTest::Step(int frames)
{
    for (int frame = 0; frame < frames; ++frame) {
        StepFrame();
    }
}

void EngineTest::StepSeconds(double seconds)
{
    Step(FramesIn(seconds));
}

bool EngineTest::StepUntil(const std::function<bool()>& condition, double maxSeconds)
{
    // The condition is checked before each step and again after the last, so one that already
    // holds costs no frame.
    for (int left = FramesIn(maxSeconds); !condition(); --left) {
        if (left == 0) {
            return false;
        }
        Step();
    }
    return true;
}

Engine::Handle<Engine::SceneObject> EngineTest::Build(const std::string& definition)
{
    static int count = 0;
    // The number keeps the templates of successive calls apart, as Built1, Built2 and so on.
    const std::string name = fmt::format("Built{}", ++count);
    Engine::Resources::AddText(name + ".templates.json", fmt::format(R"({{ "{}": {} }})", name, definition));
    return Engine::Instantiate(Engine::LoadTemplate(name));
}

} // namespace Testing
