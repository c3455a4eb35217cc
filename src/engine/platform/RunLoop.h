#pragma once

#include "engine/platform/Window.h"

#include <chrono>
#include <memory>
#include <optional>

namespace Engine {

/// Steps the world until it is asked to quit, its window is closed, or SIGTERM, SIGINT or SIGHUP arrives.
/// Minimising the window pauses the application: no frames run until it is back.
class RunLoop {
public:
    struct Options {
        /// None for a run without a window.
        std::optional<Window::Options> window;
        /// Frames follow the clock at the screen's target rate. Otherwise each counts for 1/60 s, and none waits.
        bool realTime = true;
    };

    /// Opens the window. Throws `NoDisplayError`.
    explicit RunLoop(const Options& options);
    ~RunLoop();

    /// Null without one.
    Window* GetWindow() const { return window.get(); }

    /// Also returns after `frameLimit` frames, when one is given.
    void Run(std::optional<int> frameLimit = std::nullopt);

private:
    using Clock = std::chrono::steady_clock;

    bool ShouldStop() const;
    void FollowWindow();
    float AwaitNextFrame();

    std::unique_ptr<Window> window;
    bool realTime;
    bool isFocused = true;
    Clock::time_point lastFrameStart;
    Clock::time_point nextFrameDue;
};

} // namespace Engine
