#pragma once

#include "board/transitions/ModelCommand.h"
#include "board/transitions/ModelTransition.h"

namespace Tessarine::Model {

inline namespace Transitions {

/// Records the action that holds some objects for a part of the view, such as a cloud that is being dragged.
class GetBoardTransition final : public SingleActionTransition<> {
public:
    GetBoardTransition(IBoardEvent* inputFence, ModelBoard& board, std::vector<IViewActionSource*> targets,
                       GetBoardStartDelegate onStartAction);

private:
    void OnApply() override;

    std::vector<IViewActionSource*> targets;
    GetBoardStartDelegate onStartAction;
};

} // namespace Transitions

inline namespace Commands {

/// Asks for such a hold.
class GetBoardCommand final : public AlwaysAcceptedCommand {
public:
    GetBoardCommand(ModelBoard& board, std::vector<IViewActionSource*> targets, GetBoardStartDelegate onStartAction);

    TransitionList ApplyCommand(IBoardEvent* gate) override;

private:
    std::vector<IViewActionSource*> targets;
    GetBoardStartDelegate onStartAction;
};

/// Pauses the board when its turn in the queue comes.
class SetPausedStateCommand final : public AlwaysAcceptedCommand {
public:
    using AlwaysAcceptedCommand::AlwaysAcceptedCommand;

    TransitionList ApplyCommand(IBoardEvent* gate) override;
};

} // namespace Commands

} // namespace Tessarine::Model
