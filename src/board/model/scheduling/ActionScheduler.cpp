/*
 * Takes view work from pending to active and then to retired. Update advances the timers, reports
 * activity, alternates between starting and retiring until neither has an effect or the frame's
 * time is used up, and then updates the active actions. BeginFrame has to run first in each frame,
 * because the time is counted from there.
 */
#include "board/model/scheduling/ActionScheduler.h"

#include "board/model/Arena.h"
#include "board/model/recording/BoardLog.h"
#include "board/model/scheduling/FenceAction.h"

namespace Tessarine {

// The clock is called through the member, since the parameter of the same name has been moved
// from.
ActionScheduler::ActionScheduler(Model::Arena& arena, const IViewHandles& views, RealClock realTime)
    : arena(arena), views(views), realTime(std::move(realTime)), frameStartTime(this->realTime())
{
}

void ActionScheduler::BeginFrame()
{
    frameStartTime = realTime();
}

void ActionScheduler::Update(float deltaTime)
{
    timers.Update(deltaTime);
    ReportActivity();

    bool changed = false;
    // Retiring an action can make others ready, hence the loop. One pass runs even when no time
    // remains.
    do {
        const bool started = StartReadyActions();
        const bool retired = RetireDeadActions();
        changed = started || retired;
    } while (changed && FrameTimeRemaining() >= 0.0f);

    UpdateActiveActions(deltaTime);
}

float ActionScheduler::FrameTimeRemaining() const
{
    return static_cast<float>(frameStartTime + FRAME_BUDGET_SECONDS - realTime());
}

std::vector<IBoardEvent*> ActionScheduler::OutstandingBoardEvents() const
{
    std::vector<IBoardEvent*> events;
    for (const ScheduledAction::Queue* queue : {&pendingActions, &activeActions}) {
        for (ScheduledAction* action = queue->Head(); action; action = action->next) {
            events.push_back(action->AsViewAction());
        }
    }
    return events;
}

IBoardEvent* ActionScheduler::OutstandingBoardEventsFence()
{
    IFenceAction* fence = CreateFenceAction(nullptr);
    fence->AddGates(OutstandingBoardEvents());
    return fence;
}

IFenceAction* ActionScheduler::CreateFenceAction(const IBoardEvent* fence)
{
    return arena.New<FenceAction>(*this, fence);
}

IBoardEvent* ActionScheduler::CreateTimerEvent(const IBoardEvent* fence, float seconds)
{
    return arena.New<TimerEvent>(timers, seconds, fence);
}

void ActionScheduler::ReportActivity()
{
    const bool active = ActionsActive();
    // Stores the new state and compares it with the old one, so only changes are told: after
    // false, the states true, true, false give two calls.
    if (std::exchange(actionsActiveLastUpdate, active) != active && NotifyActionsActive) {
        NotifyActionsActive(active);
    }
}

// Waiting actions never leave their queue, so one that throws strands nobody. An action recorded by another's start
// joins the tail and is reached in the same pass.
bool ActionScheduler::StartReadyActions()
{
    bool started = false;
    ScheduledAction* lastWaiting = nullptr;
    // With A waiting, B ready and C waiting, A stays as `lastWaiting`, B leaves, and A's `next`
    // then leads to C.
    while (ScheduledAction* action = lastWaiting ? lastWaiting->next : pendingActions.Head()) {
        if (action->dying || !action->IsModelSequenceReady() || !action->ViewIsReady()) {
            lastWaiting = action;
            continue;
        }
        // The action carries its own `next` link, so it must leave one queue before it joins the
        // other.
        pendingActions.Dequeue(action);
        activeActions.Enqueue(action);
        action->ActivateView();
        action->active = true;
        Model::BoardLog::Tell(*action);
        action->OnStart();
        started = true;
    }
    return started;
}

bool ActionScheduler::RetireDeadActions()
{
    const bool retired = !deadActions.empty();
    // By index, and skipping the retired, in case an earlier walk was cut short by an exception.
    for (std::size_t i = 0; i < deadActions.size(); ++i) {
        // The size is read again each round, so an action appended during OnFinish is reached in
        // this walk.
        ScheduledAction* action = deadActions[i];
        if (!action->finished) {
            action->finished = true;
            action->parent->Dequeue(action);
            action->OnFinish();
        }
    }
    deadActions.clear();
    return retired;
}

void ActionScheduler::UpdateActiveActions(float deltaTime)
{
    for (ScheduledAction* action = activeActions.Head(); action; action = action->next) {
        // `active` is set only after ActivateView returns, so an action whose activation threw
        // gets no updates.
        if (action->active) {
            action->OnUpdate(deltaTime);
        }
    }
}

} // namespace Tessarine
