#pragma once

#include "board/model/ModelFwd.h"
#include "board/model/scheduling/TimerEvent.h"
#include "board/model/scheduling/ViewAction.h"

#include <functional>
#include <vector>

namespace Tessarine {

/// Plays the view actions of one board: starts each when its fence and its objects allow, updates it and retires it.
///
/// The board's driver calls `BeginFrame` first thing in its frame, and `Update` just before the model's own update.
class ActionScheduler {
public:
    /// Monotonic real time in seconds, which the game's time scale does not affect.
    using RealClock = std::function<double()>;

    static constexpr double FRAME_BUDGET_SECONDS = 0.05;

    ActionScheduler(Model::Arena& arena, const IViewHandles& views, RealClock realTime);
    ActionScheduler(const ActionScheduler&) = delete;
    ActionScheduler& operator=(const ActionScheduler&) = delete;

    /// Called from `Update` whenever `ActionsActive` has changed.
    std::function<void(bool active)> NotifyActionsActive;

    void BeginFrame();
    void Update(float deltaTime);

    /// Negative once the frame's budget is spent.
    float FrameTimeRemaining() const;

    /// Some actions are playing while others still wait.
    bool ActionsActive() const { return !pendingActions.IsEmpty() && !activeActions.IsEmpty(); }
    bool HasAction() const { return ActionsActive(); }

    /// No action waits and none plays.
    bool IsDrained() const { return pendingActions.IsEmpty() && activeActions.IsEmpty(); }

    /// The pending actions, then the active ones.
    std::vector<IBoardEvent*> OutstandingBoardEvents() const;

    /// Finishes when everything recorded so far has, whatever is recorded afterwards.
    IBoardEvent* OutstandingBoardEventsFence();

    IFenceAction* CreateFenceAction(const IBoardEvent* fence);
    IBoardEvent* CreateTimerEvent(const IBoardEvent* fence, float seconds);

    const TimerEventBehavior& Timers() const { return timers; }
    const IViewHandles& Views() const { return views; }
    Model::Arena& Arena() const { return arena; }

private:
    friend class ScheduledAction;

    void QueueAction(ScheduledAction* action) { pendingActions.Enqueue(action); }
    void EndAction(ScheduledAction* action) { deadActions.push_back(action); }

    void ReportActivity();
    bool StartReadyActions();
    bool RetireDeadActions();
    void UpdateActiveActions(float deltaTime);

    Model::Arena& arena;
    const IViewHandles& views;
    RealClock realTime;
    TimerEventBehavior timers;
    ScheduledAction::Queue pendingActions;
    ScheduledAction::Queue activeActions;
    std::vector<ScheduledAction*> deadActions;
    bool actionsActiveLastUpdate = false;
    double frameStartTime;
};

} // namespace Tessarine
