#pragma once

#include <functional>
#include <type_traits>

#include "engine/core/Math.h"
#include "engine/scene/Routine.h"
#include "engine/time/Clock.h"

namespace Tessarine {

/// Blends numbers, vectors and colours in real time, whatever the game's time scale.
class Interpolate {
public:
    /// A routine that delivers `startValue`, then a smoothly eased value in each frame, and last `endValue` itself.
    template <class T>
    static Engine::Routine RealTime(T startValue, T endValue, float duration,
                                    std::type_identity_t<std::function<void(T)>> valueSetter)
    {
        const T delta = endValue - startValue;
        const double start = Engine::Clock::RealSeconds();
        for (double now = start; now < start + duration; now = Engine::Clock::RealSeconds()) {
            const auto elapsed = static_cast<float>(now - start);
            valueSetter(startValue + delta * glm::smoothstep(0.0f, duration, elapsed));
            co_await Engine::NextFrame();
        }
        valueSetter(endValue);
    }
};

} // namespace Tessarine
