/*
 * Advances the conveyor lanes of one movement layer, or reverses the lanes of all layers. A
 * shuffle moves all its lanes before it marks connectivity dirty, adds the action and submits the
 * cells. A reversal only flips its lane and sets an action, and submits no cells.
 */
#include "board/transitions/elements/Conveyors.h"

#include "board/model/structures/ShuffleNodeCollection.h"

namespace Tessarine::Model {

ShuffleTransition::ShuffleTransition(IBoardEvent* inputFence, ModelBoard& board, int movementLayer)
    : ModelTransition(inputFence, board, board.GetShuffleGroupsCells(movementLayer)), movementLayer(movementLayer)
{
}

void ShuffleTransition::OnApply()
{
    const std::vector<ShuffleNodeCollection*>& lanes = board.GetShuffleGroups(movementLayer);
    for (ShuffleNodeCollection* lane : lanes) {
        lane->ShuffleForward();
    }
    board.DirtyConnectivity(this);
    // One action covers all lanes, and it is created after they have moved, so it finds them in
    // their new state.
    AddAction(ActionFactory().CreateShuffleAction(inputFence, lanes));
    board.SubmitDirtyCells(inputCells);
}

ReverseShuffleDirectionTransition::ReverseShuffleDirectionTransition(IBoardEvent* inputFence, ModelBoard& board,
                                                                     ShuffleNodeCollection* shuffleGroup)
    : SingleActionTransition(inputFence, board, shuffleGroup->AttachedCells()), shuffleGroup(shuffleGroup)
{
}

void ReverseShuffleDirectionTransition::OnApply()
{
    shuffleGroup->Reverse();
    SetAction(ActionFactory().CreateReverseShuffleDirectionAction(inputFence, shuffleGroup));
}

TransitionList ReverseShuffleDirectionCommand::ApplyCommand(IBoardEvent* gate)
{
    TransitionList transitions;
    // Each lane gets its own transition on the same gate, so none waits for another. Without lanes
    // the list is empty.
    for (const int layer : board.GetAllShuffleMovementLayers()) {
        for (ShuffleNodeCollection* lane : board.GetShuffleGroups(layer)) {
            transitions.push_back(Make<ReverseShuffleDirectionTransition>(gate, lane));
        }
    }
    return transitions;
}

} // namespace Tessarine::Model
