/*
 * Anchors a dragged group of cells: the command makes one transition, which creates the action for
 * the view, moves the group and then tells the board what has changed.
 */
#include "board/transitions/elements/Clouds.h"

#include "board/model/GameElementParameters.h"
#include "board/model/structures/CloudNodeCollection.h"

namespace Tessarine::Model {

AnchorDragGroupTransition::AnchorDragGroupTransition(IBoardEvent* inputFence, ModelBoard& board,
                                                     CloudNodeCollection* dragCollection, CloudNodeAnchor* anchor)
    : SingleActionTransition(inputFence, board, dragCollection->ActiveCells()), dragCollection(dragCollection),
      anchor(anchor)
{
}

void AnchorDragGroupTransition::OnApply()
{
    // The action sees the group where it was.
    SetAction(ActionFactory().CreateAnchorGroupAction(inputFence, {dragCollection, anchor}));
    dragCollection->AnchorTo(anchor);
    board.DirtyConnectivity(this);
    // These are the cells that were active when the transition was constructed, not a list read
    // again after the move.
    board.SubmitDirtyCells(inputCells);
}

AnchorGroupCommand::AnchorGroupCommand(ModelBoard& board, CloudNodeCollection* group, CloudNodeAnchor* anchor)
    : AlwaysAcceptedCommand(board, group->ActiveCells()), group(group), anchor(anchor)
{
}

TransitionList AnchorGroupCommand::ApplyCommand(IBoardEvent* gate)
{
    return {Make<AnchorDragGroupTransition>(gate, group, anchor)};
}

} // namespace Tessarine::Model
