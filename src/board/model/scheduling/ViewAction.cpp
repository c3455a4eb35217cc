/*
 * Links actions into the scheduler's queues and reports their end. Construction queues an action
 * as pending; `FinishAction` only marks it, and it counts as finished once retired.
 */
#include "board/model/scheduling/ViewAction.h"

#include "board/model/Arena.h"
#include "board/model/scheduling/ActionScheduler.h"

namespace Tessarine {

void ScheduledAction::Queue::Enqueue(ScheduledAction* action)
{
    action->parent = this;
    action->prev = tail;
    action->next = nullptr;
    (tail ? tail->next : head) = action;
    tail = action;
}

// The action must be in this queue: where it lacks a neighbour, this queue's head or tail moves.
void ScheduledAction::Queue::Dequeue(ScheduledAction* action)
{
    action->parent = nullptr;
    (action->prev ? action->prev->next : head) = action->next;
    (action->next ? action->next->prev : tail) = action->prev;
}

ScheduledAction::ScheduledAction(ActionScheduler& scheduler, const IBoardEvent* fence)
    : scheduler(scheduler), fence(fence)
{
    scheduler.QueueAction(this);
}

void ScheduledAction::FinishAction()
{
    active = false;
    // A second call must not put the action on the dead list twice.
    if (!dying) {
        dying = true;
        scheduler.EndAction(this);
    }
}

const IViewHandles& ScheduledAction::Views() const
{
    return scheduler.Views();
}

std::pmr::memory_resource* ScheduledAction::Memory() const
{
    return scheduler.Arena().Memory();
}

} // namespace Tessarine
