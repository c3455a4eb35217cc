#pragma once

#include <memory>
#include <vector>

#include "engine/scene/Component.h"

namespace Engine {

/// A started routine, with the routines that it is awaiting inside it.
struct RoutineRun {
    /// Calls are the routines behind CallAfter and CallEvery, which are stopped apart from the others.
    enum class Role { Routine, Call };

    bool IsOver() const { return isStopped || !host; }

    Handle<Component> host;
    Role role = Role::Routine;
    Routine outermost;
    Routine::Frame innermost;

    /// Null while it runs, or is about to enter a nested routine.
    std::optional<Wait::Kind> wait;
    std::int64_t waitFrame = 0;
    double dueTime = 0;
    std::function<bool()> condition;
    bool isStopped = false;
};

/// Resumes routines when their waits are over, in the order in which they were started.
class RoutineScheduler {
public:
    enum class Moment { Update, FixedStep, EndOfFrame };

    RoutineHandle Start(Component& host, Routine routine, RoutineRun::Role role);
    void StopAll(const Component& host, RoutineRun::Role role);
    void ResumeDue(Moment moment);

    /// Frees routines that have ended. None may be running, and their hosts' memory must still be there.
    void FreeEnded();

private:
    static bool IsDue(RoutineRun& run, Moment moment);
    static void Resume(RoutineRun& run);
    static void Fail(RoutineRun& run, const Component& host, const std::exception& failure);

    std::vector<std::shared_ptr<RoutineRun>> runs;
};

} // namespace Engine
