#pragma once

#include <functional>

namespace Engine {

/// Hands work from any thread to the main one, in the order it was posted.
class MainThread {
public:
    /// The action never runs inside this call, even on the main thread.
    static void Post(std::function<void()> action);
    /// Runs what was posted before this call; an exception is logged and ends only its own action.
    /// The frame loop calls it once a frame.
    static void Pump();
    static bool IsCurrent();
};

} // namespace Engine
