#pragma once

#include <cstdint>

namespace Engine {

/// The numbers behind Time. Only the World moves them.
struct FrameClock {
    static FrameClock& Instance();

    void BeginFrame(float seconds);

    /// Whether another fixed step is due in this frame. Until it says no, the delta is the fixed one.
    bool TakeFixedStep();

    float scale = 1;
    float delta = 0;
    float unscaledDelta = 0;
    float fixedDelta = 0.02f;
    double now = 0;
    double unscaledNow = 0;
    double sceneLoadTime = 0;
    double fixedTime = 0;
    std::int64_t frameCount = 0;
    bool isInFixedStep = false;
};

} // namespace Engine
