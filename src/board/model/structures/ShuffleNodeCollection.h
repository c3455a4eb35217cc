#pragma once

#include "board/model/ModelFwd.h"

namespace Tessarine::Model {

/// One slot of a conveyor lane. It travels round the track with its cell, if it has one; the teleport and
/// off-screen flags and the piece placers stay with the positions that it passes.
class ShuffleNode {
public:
    enum class Direction { Forward, Reverse };

    ShuffleNode(ModelCell* attachedCell, int gridX, int gridY, bool forwardTeleport, bool reverseTeleport,
                bool offScreen);

    /// Notes where the slot is going. Every slot of the lane does this before any of them moves.
    void GetReadyToShuffle(Direction direction);
    void Shuffle(Direction direction);

    ModelCell* AttachedCell;
    int X;
    int Y;
    /// Leaving the current position in that direction is a jump across the track's seam.
    bool ForwardTeleport;
    bool ReverseTeleport;
    bool OffScreen;
    /// The last move in that direction was such a jump.
    bool ForwardTeleported = false;
    bool ReverseTeleported = false;
    /// The track is closed: whoever builds it sets both on every slot.
    ShuffleNode* Next = nullptr;
    ShuffleNode* Prev = nullptr;

private:
    struct Destination {
        int X = 0;
        int Y = 0;
        bool ForwardTeleport = false;
        bool ReverseTeleport = false;
        bool OffScreen = false;
        bool ContainsCell = false;
        std::vector<ModelPiecePlacer*> PiecePlacers{};
    };

    Destination destination;
};

/// A conveyor lane: a closed track of slots that all move one position after every player move.
class ShuffleNodeCollection {
public:
    /// The slots live in the level's arena.
    explicit ShuffleNodeCollection(std::vector<ShuffleNode*> nodes);

    const std::vector<ShuffleNode*>& Nodes() const { return nodes; }
    const CellList& AttachedCells() const { return attachedCells; }
    ShuffleNode::Direction ShuffleDirection() const { return direction; }

    /// Moves every slot one position in the lane's direction.
    void ShuffleForward();
    void Reverse();

private:
    std::vector<ShuffleNode*> nodes;
    CellList attachedCells;
    ShuffleNode::Direction direction = ShuffleNode::Direction::Forward;
};

} // namespace Tessarine::Model
