/*
 * Carries out two board requests: holding view objects and pausing. A hold goes from command to
 * transition, which has the action factory build the action once it is applied. A pause acts on
 * the board directly.
 */
#include "board/transitions/BoardControl.h"

namespace Tessarine::Model {

GetBoardTransition::GetBoardTransition(IBoardEvent* inputFence, ModelBoard& board,
                                       std::vector<IViewActionSource*> targets, GetBoardStartDelegate onStartAction)
    : SingleActionTransition(inputFence, board), targets(std::move(targets)), onStartAction(std::move(onStartAction))
{
}

void GetBoardTransition::OnApply()
{
    SetAction(ActionFactory().GetBoardAction(inputFence, targets, onStartAction));
}

// The base receives all of the board's active cells, whatever the targets are.
GetBoardCommand::GetBoardCommand(ModelBoard& board, std::vector<IViewActionSource*> targets,
                                 GetBoardStartDelegate onStartAction)
    : AlwaysAcceptedCommand(board, board.ActiveCells()), targets(std::move(targets)),
      onStartAction(std::move(onStartAction))
{
}

TransitionList GetBoardCommand::ApplyCommand(IBoardEvent* gate)
{
    return {Make<GetBoardTransition>(gate, targets, onStartAction)};
}

TransitionList SetPausedStateCommand::ApplyCommand(IBoardEvent*)
{
    // The pause takes effect within this call, so there is no transition to return and the gate
    // goes unused.
    board.PauseCascadeImmediate();
    return {};
}

} // namespace Tessarine::Model
