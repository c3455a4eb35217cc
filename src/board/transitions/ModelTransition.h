#pragma once

#include "board/model/commands/IModelTransition.h"
#include "board/model/recording/BoardLog.h"
#include "board/transitions/BoardWork.h"

namespace Tessarine::Model {

/// What the two kinds of transition share. `Interface` is what callers hold, such as `IDamageTransition`.
template <typename Interface>
class TransitionBase : public Interface, protected BoardWork {
public:
    void Apply() final
    {
        BoardLog::Tell(*this);
        OnApply();
    }

    IViewAction* OutputFence() final { return Output(); }

    bool IsActive() const final { return Output()->IsActive(); }
    bool IsFinished() const final { return ActionsFinished(); }
    bool ActionsFinished() const { return Output()->IsFinished(); }

protected:
    TransitionBase(IBoardEvent* inputFence, ModelBoard& board, CellList inputCells)
        : BoardWork(board), inputFence(inputFence), inputCells(std::move(inputCells))
    {
    }

    virtual void OnApply() = 0;
    virtual IViewAction* Output() const = 0;

    IBoardEvent* const inputFence;
    const CellList inputCells;
};

/// A transition that records any number of actions. It has finished when its input fence and all of them have.
template <typename Interface = IModelTransition>
class ModelTransition : public TransitionBase<Interface> {
public:
    ModelTransition(IBoardEvent* inputFence, ModelBoard& board, CellList inputCells = {})
        : TransitionBase<Interface>(inputFence, board, std::move(inputCells)),
          gateFence(board.GetActionFactory().CreateFenceAction(inputFence))
    {
    }

protected:
    template <typename Action>
    Action* AddAction(Action* action)
    {
        gateFence->AddGate(action);
        return action;
    }

    /// Applies transitions in order, and waits for their work as for its own.
    void ApplyAndAddActions(const TransitionList& transitions)
    {
        for (IModelTransition* transition : transitions) {
            transition->Apply();
            AddAction(transition->OutputFence());
        }
    }

private:
    IViewAction* Output() const final { return gateFence; }

    IFenceAction* gateFence;
};

/// A transition that records one action, which is its output fence. It needs a fence of its own only when it is asked
/// before it has that action.
template <typename Interface = IModelTransition>
class SingleActionTransition : public TransitionBase<Interface> {
public:
    SingleActionTransition(IBoardEvent* inputFence, ModelBoard& board, CellList inputCells = {})
        : TransitionBase<Interface>(inputFence, board, std::move(inputCells))
    {
    }

protected:
    template <typename Action>
    Action* SetAction(Action* recorded)
    {
        action = recorded;
        if (gateFence) {
            gateFence->AddGate(recorded);
        }
        return recorded;
    }

private:
    IViewAction* Output() const final
    {
        if (!gateFence && !action) {
            gateFence = this->ActionFactory().CreateFenceAction(this->inputFence);
        }
        return gateFence ? gateFence : action;
    }

    IViewAction* action = nullptr;
    mutable IFenceAction* gateFence = nullptr;
};

} // namespace Tessarine::Model
