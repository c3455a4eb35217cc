#pragma once

#include "board/model/scheduling/BoardEvents.h"
#include "engine/core/Handle.h"

#include <functional>

namespace Tessarine::View {

/// One piece of feedback. It reserves nothing, waits only for its fence, and runs once.
class ViewBlingAction : public Engine::Tracked {
public:
    /// The state of the fence in which the action runs. Without a fence it runs at once.
    enum class When { Finished, StartedOrFinished, StartedOnly };

    explicit ViewBlingAction(const IBoardEvent* fence, When when = When::Finished) : fence(fence), when(when) {}
    virtual ~ViewBlingAction() = default;

    virtual bool IsReady() const
    {
        return !fence || (when != When::StartedOnly && fence->IsFinished()) ||
               (when != When::Finished && fence->IsActive());
    }

    virtual void Execute() = 0;

    /// The queue drops it without running it.
    void Cancel() { isCancelled = true; }
    bool IsCancelled() const { return isCancelled; }

private:
    const IBoardEvent* fence;
    When when;
    bool isCancelled = false;
};

/// Feedback that is just a call.
class GenericBlingAction : public ViewBlingAction {
public:
    GenericBlingAction(const IBoardEvent* fence, When when, std::function<void()> notify)
        : ViewBlingAction(fence, when), notify(std::move(notify))
    {
    }

    void Execute() override { notify(); }

private:
    std::function<void()> notify;
};

} // namespace Tessarine::View
