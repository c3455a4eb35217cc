#pragma once

#include <coroutine>
#include <exception>
#include <functional>
#include <memory>
#include <utility>

namespace Engine {

struct RoutineRun;

/// A coroutine that a component runs over several frames; see Component::StartRoutine. It can await the waits below,
/// another Routine (which runs inside it) or a RoutineHandle.
///
/// A routine outlives the call that made it: it takes parameters by value, and is never a lambda with captures.
class [[nodiscard]] Routine {
public:
    struct promise_type {
        RoutineRun* run = nullptr;
        std::coroutine_handle<promise_type> caller;
        std::exception_ptr failure;

        Routine get_return_object() { return Routine(std::coroutine_handle<promise_type>::from_promise(*this)); }
        std::suspend_always initial_suspend() noexcept { return {}; }
        std::suspend_always final_suspend() noexcept { return {}; }
        void return_void() {}
        void unhandled_exception() { failure = std::current_exception(); }
    };
    using Frame = std::coroutine_handle<promise_type>;

    Routine() = default;
    Routine(Routine&& other) noexcept : frame(std::exchange(other.frame, {})) {}
    Routine& operator=(Routine&& other) noexcept;
    ~Routine();

    bool await_ready() const { return !frame; }
    void await_suspend(Frame caller);
    void await_resume() const;

private:
    friend class RoutineScheduler;

    explicit Routine(Frame frame) : frame(frame) {}

    Frame frame;
};

/// Refers to a started routine. Dropping the handle does not stop it.
class RoutineHandle {
public:
    RoutineHandle() = default;
    explicit RoutineHandle(std::weak_ptr<RoutineRun> run) : run(std::move(run)) {}

    bool IsRunning() const;

    /// Harmless when it has ended. A routine that stops itself runs on to its next wait.
    void Stop() const;

    bool await_ready() const { return !IsRunning(); }
    void await_suspend(Routine::Frame waiter) const;
    void await_resume() const {}

private:
    std::weak_ptr<RoutineRun> run;
};

/// What a routine is waiting for.
struct Wait {
    enum class Kind { Frame, Seconds, RealSeconds, EndOfFrame, FixedStep, Condition };

    Kind kind = Kind::Frame;
    double seconds = 0;

    bool await_ready() const { return false; }
    void await_suspend(Routine::Frame waiter) const;
    void await_resume() const {}
};

inline Wait NextFrame()
{
    return {Wait::Kind::Frame};
}

/// Game time, which stands still at time scale 0. Always at least until the next frame.
inline Wait Seconds(double seconds)
{
    return {Wait::Kind::Seconds, seconds};
}

inline Wait RealSeconds(double seconds)
{
    return {Wait::Kind::RealSeconds, seconds};
}

/// After this frame is drawn.
inline Wait EndOfFrame()
{
    return {Wait::Kind::EndOfFrame};
}

/// The next of the even steps of game time, of which a frame can have several or none.
inline Wait FixedStep()
{
    return {Wait::Kind::FixedStep};
}

/// Asks at once and then every frame. Capture by reference, `[&]`: the routine's variables last through the wait, and
/// GCC 12 destroys twice what a lambda inside a co_await expression captures by value.
class Until {
public:
    explicit Until(std::function<bool()> condition) : condition(std::move(condition)) {}

    bool await_ready() const { return condition(); }
    void await_suspend(Routine::Frame waiter);
    void await_resume() const {}

private:
    std::function<bool()> condition;
};

} // namespace Engine
