#pragma once

#include <functional>
#include <string>

#include <gmock/gmock.h>

#include "engine/scene/SceneObject.h"
#include "engine/time/DateTime.h"
#include "support/engine/Sandbox.h"

namespace Testing {

/// A world without a window, on a simulated clock and a seeded generator.
class EngineTest : public testing::Test {
protected:
    /// Noon on a Wednesday.
    static Engine::DateTime StartTime();

    EngineTest();
    ~EngineTest() override;

    static void Step(int frames = 1);
    static void StepSeconds(double seconds);

    /// False if the condition still does not hold after that much time.
    static bool StepUntil(const std::function<bool()>& condition, double maxSeconds = 30);

    /// Makes an object from the JSON of one template.
    static Engine::Handle<Engine::SceneObject> Build(const std::string& definition);
};

} // namespace Testing
