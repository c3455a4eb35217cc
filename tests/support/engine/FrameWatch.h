#pragma once

#include <functional>

namespace Testing {

/// Steps the world by one frame. Whatever lets time pass in tests and benchmarks does so through this.
void StepFrame();

/// Hears of every such frame while it lives, and of how long it took. There can be one at a time.
class FrameWatch {
public:
    /// In milliseconds.
    struct Cost {
        /// As a player feels it: the waits for other threads count.
        double elapsed;
        /// What the main thread has computed, which a busy machine hardly changes.
        double computed;
    };

    enum class Pace {
        AsFastAsPossible,
        /// Frames come no sooner than in the game, so that work which other threads do for them has as long.
        RealTime,
    };

    FrameWatch(Pace pace, std::function<void(Cost)> onFrame);
    FrameWatch(const FrameWatch&) = delete;
    FrameWatch& operator=(const FrameWatch&) = delete;
    ~FrameWatch();
};

} // namespace Testing
