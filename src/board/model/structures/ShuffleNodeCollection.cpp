/*
 * Moves the slots of a closed track one position along, in two passes over the lane. First each
 * slot copies what it needs from its neighbour, then each takes on that copy and brings its cell
 * along. Three slots at X 0, 1 and 2 end up at 1, 2 and 0 after a forward move.
 */
#include "board/model/structures/ShuffleNodeCollection.h"

#include "board/model/ModelCell.h"
#include "board/model/structures/ModelPiecePlacer.h"

namespace Tessarine::Model {

ShuffleNode::ShuffleNode(ModelCell* attachedCell, int gridX, int gridY, bool forwardTeleport, bool reverseTeleport,
                         bool offScreen)
    : AttachedCell(attachedCell), X(gridX), Y(gridY), ForwardTeleport(forwardTeleport),
      ReverseTeleport(reverseTeleport), OffScreen(offScreen)
{
    if (AttachedCell) {
        AttachedCell->OffScreen = offScreen;
    }
}

void ShuffleNode::GetReadyToShuffle(Direction direction)
{
    const ShuffleNode& ahead = direction == Direction::Forward ? *Next : *Prev;
    // Copied by value, because the neighbour may have moved on by the time this slot does.
    destination = {.X = ahead.X,
                   .Y = ahead.Y,
                   .ForwardTeleport = ahead.ForwardTeleport,
                   .ReverseTeleport = ahead.ReverseTeleport,
                   .OffScreen = ahead.OffScreen,
                   .ContainsCell = ahead.AttachedCell != nullptr};
    if (ahead.AttachedCell) {
        destination.PiecePlacers = ahead.AttachedCell->PiecePlacers;
    }
}

void ShuffleNode::Shuffle(Direction direction)
{
    // This has to be read before the flags are overwritten below, as it belongs to the position
    // being left.
    if (direction == Direction::Forward) {
        ForwardTeleported = ForwardTeleport;
    } else {
        ReverseTeleported = ReverseTeleport;
    }
    X = destination.X;
    Y = destination.Y;
    ForwardTeleport = destination.ForwardTeleport;
    ReverseTeleport = destination.ReverseTeleport;
    OffScreen = destination.OffScreen;

    if (!AttachedCell) {
        return;
    }
    // A position without a cell has no placers to pass on, so the cell then keeps its own.
    if (destination.ContainsCell) {
        ModelPiecePlacer::Reassign(AttachedCell, destination.PiecePlacers);
    }
    AttachedCell->RelocateTo(X, Y);
    AttachedCell->OffScreen = OffScreen;
}

ShuffleNodeCollection::ShuffleNodeCollection(std::vector<ShuffleNode*> slots) : nodes(std::move(slots))
{
    for (const ShuffleNode* node : nodes) {
        if (node->AttachedCell) {
            node->AttachedCell->Moveable = true;
            attachedCells.push_back(node->AttachedCell);
        }
    }
}

void ShuffleNodeCollection::ShuffleForward()
{
    // Joining the two loops would let a slot read a neighbour that has already moved.
    for (ShuffleNode* node : nodes) {
        node->GetReadyToShuffle(direction);
    }
    for (ShuffleNode* node : nodes) {
        node->Shuffle(direction);
    }
}

void ShuffleNodeCollection::Reverse()
{
    using enum ShuffleNode::Direction;
    // Nothing moves until the next shuffle. In this scope `Reverse` is the enumerator, which hides
    // the method's name.
    direction = direction == Forward ? Reverse : Forward;
}

} // namespace Tessarine::Model
