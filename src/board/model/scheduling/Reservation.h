#pragma once

#include "board/model/ModelFwd.h"
#include "board/model/scheduling/BoardEvents.h"
#include "board/model/scheduling/IViewAction.h"

#include <vector>

namespace Tessarine {

/// The base of whatever actions reserve (cells, pieces, fixtures, spawn waypoints).
///
/// Actions join its queue when they are recorded and only the head may start, so the work on one object plays in the
/// order in which it was recorded while work on different objects plays side by side.
class IViewActionSource {
public:
    /// The actions that wait for this object, oldest first.
    const std::vector<IViewAction*>& ActionQueue() const { return actionQueue; }

    /// The action that last began on this object, unless that has released it.
    IViewAction* CurrentAction() const { return currentAction; }

    /// Some action is queued on the object or has not finished with it.
    bool IsBusy() const { return !actionQueue.empty() || IsHeld(); }

    void PrepareForAction(IViewAction* action) { actionQueue.push_back(action); }

    bool IsReadyForAction(const IViewAction* action) const
    {
        return !actionQueue.empty() && actionQueue.front() == action && !IsHeld();
    }

    /// Only for an action that the object is ready for.
    void BeginAction(IViewAction* action)
    {
        actionQueue.erase(actionQueue.begin());
        currentAction = action;
    }

    /// Lets the next action in before the current one has finished.
    void ReleaseFromAction() { currentAction = nullptr; }

protected:
    ~IViewActionSource() = default;

private:
    bool IsHeld() const { return currentAction && !currentAction->IsFinished(); }

    std::vector<IViewAction*> actionQueue;
    IViewAction* currentAction = nullptr;
};

/// The view of something that actions reserve. The reservation itself is kept by its source.
class IViewActionTarget {
public:
    virtual ~IViewActionTarget() = default;

    virtual IViewActionSource& ActionSource() = 0;

    bool IsReadyForAction(const IViewAction* action) { return ActionSource().IsReadyForAction(action); }
    void BeginAction(IViewAction* action) { ActionSource().BeginAction(action); }
    void ReleaseFromAction() { ActionSource().ReleaseFromAction(); }
};

/// Finds the view bound to a model object; null while it has none.
class IViewHandles {
public:
    virtual IViewActionTarget* FindTarget(const Model::ModelCell* cell) const = 0;
    virtual IViewActionTarget* FindTarget(const Model::ModelPiece* piece) const = 0;
    virtual IViewActionTarget* FindTarget(const Model::ModelFixture* fixture) const = 0;

protected:
    ~IViewHandles() = default;
};

} // namespace Tessarine
