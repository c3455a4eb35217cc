#pragma once

#include "board/model/scheduling/IViewAction.h"
#include "board/model/scheduling/Reservation.h"

#include <algorithm>
#include <memory_resource>
#include <stdexcept>
#include <vector>

namespace Tessarine {

class ActionScheduler;

/// The life of a view action as the scheduler drives it: pending, active, dying, finished. Derive from `ViewAction`.
class ScheduledAction {
public:
    /// A first-in-first-out queue whose links live in the actions, so that queueing never allocates.
    class Queue {
    public:
        void Enqueue(ScheduledAction* action);
        void Dequeue(ScheduledAction* action);

        ScheduledAction* Head() const { return head; }
        bool IsEmpty() const { return head == nullptr; }

    private:
        ScheduledAction* head = nullptr;
        ScheduledAction* tail = nullptr;
    };

    ScheduledAction(const ScheduledAction&) = delete;
    ScheduledAction& operator=(const ScheduledAction&) = delete;
    virtual ~ScheduledAction() = default;

    bool IsModelSequenceReady() const { return !fence || fence->IsFinished(); }

    /// Everything reserved is free for this action. Asked again and again while it waits, so it changes nothing.
    virtual bool ViewIsReady() const = 0;

    /// The action is done; the scheduler retires it in its next pass.
    void FinishAction();

    virtual IViewAction* AsViewAction() = 0;

protected:
    /// Joins the scheduler's pending queue. A subclass's constructor goes on to reserve what it will animate.
    ScheduledAction(ActionScheduler& scheduler, const IBoardEvent* fence);

    /// Begins on everything reserved.
    virtual void ActivateView() = 0;

    /// Starts the visible work; an action with nothing to show finishes here.
    virtual void OnStart() = 0;

    virtual void OnUpdate(float deltaTime) = 0;

    /// Final placement and clean-up.
    virtual void OnFinish() = 0;

    ActionScheduler& Scheduler() const { return scheduler; }
    const IViewHandles& Views() const;
    /// The level's, for lists that live as long as the action.
    std::pmr::memory_resource* Memory() const;
    bool HasStartedAndRuns() const { return active; }
    bool IsRetired() const { return finished; }

private:
    friend class ActionScheduler;

    ActionScheduler& scheduler;
    const IBoardEvent* fence;
    bool active = false;
    bool dying = false;
    bool finished = false;
    Queue* parent = nullptr;
    ScheduledAction* prev = nullptr;
    ScheduledAction* next = nullptr;
};

/// The base of every view action. `Interface` is what the model holds of it, such as `IDamageAction`.
///
/// Actions are made in the level's arena. The helpers take model cells, pieces and fixtures.
template <typename Interface = IViewAction>
class ViewAction : public ScheduledAction, public Interface {
public:
    bool IsReady() const final { return IsModelSequenceReady() && ViewIsReady(); }
    bool IsActive() const final { return HasStartedAndRuns(); }
    bool IsFinished() const final { return IsRetired(); }
    IViewAction* AsViewAction() final { return this; }

protected:
    using ScheduledAction::ScheduledAction;

    template <typename T>
    T* Prepare(T* model)
    {
        model->PrepareForAction(this);
        return model;
    }

    template <typename Models>
    const Models& PrepareAll(const Models& models)
    {
        for (auto* model : models) {
            Prepare(model);
        }
        return models;
    }

    /// False for an object that has no view yet.
    template <typename T>
    bool IsReady(const T* model) const
    {
        return model->IsReadyForAction(this) && Views().FindTarget(model);
    }

    template <typename Models>
    bool IsReadyAll(const Models& models) const
    {
        return std::ranges::all_of(models, [this](const auto* model) { return IsReady(model); });
    }

    /// Begins on an object and answers its view, which must be a `View`.
    template <typename View, typename T>
    View* Activate(T* model)
    {
        auto* view = dynamic_cast<View*>(Views().FindTarget(model));
        if (!view) {
            throw std::logic_error("A view action began on an object without a view");
        }
        model->BeginAction(this);
        return view;
    }

    template <typename View, typename Models>
    std::vector<View*> ActivateAll(const Models& models)
    {
        std::vector<View*> views;
        for (auto* model : models) {
            views.push_back(Activate<View>(model));
        }
        return views;
    }

    /// Begins on objects whose views the action does not need.
    template <typename Models>
    void ActivateInPlace(const Models& models)
    {
        for (auto* model : models) {
            model->BeginAction(this);
        }
    }
};

} // namespace Tessarine
