#pragma once

#include "board/model/ModelFwd.h"
#include "engine/core/Event.h"

namespace Tessarine::Model {

/// A place where one cloud group can sit.
class CloudNodeAnchor {
public:
    CloudNodeAnchor(int gridX, int gridY);

    /// False when the anchor is taken.
    bool AttachMe(CloudNodeCollection* group);
    /// False when it was free already.
    bool DetachMe();
    CloudNodeCollection* AttachedCollection() const { return attachedCollection; }

    const int X;
    const int Y;

private:
    CloudNodeCollection* attachedCollection = nullptr;
};

/// One cell of a cloud group, at a fixed offset from whichever anchor the group sits on.
class CloudNode : public Engine::Tracked {
public:
    CloudNode(CloudNodeCollection& cloud, ModelCell* attachedCell, int offsetX, int offsetY);

    const int X;
    const int Y;
    /// May be null.
    ModelCell* const AttachedCell;

private:
    void FollowAnchor(CloudNodeAnchor* anchor);
};

/// A group of cells that the player drags from anchor to anchor.
class CloudNodeCollection {
public:
    /// The host counts the player's cloud moves.
    explicit CloudNodeCollection(IBoardHost& host);

    CellList ActiveCells() const;
    CloudNodeAnchor* Anchor() const { return anchor; }

    /// Moves the cells there. When another group is in the way it answers false and leaves this one without an anchor.
    bool AnchorTo(CloudNodeAnchor* newAnchor);
    void DetachFrom();

    /// They live in the level's arena.
    std::vector<CloudNode*> Nodes;
    Engine::Event<CloudNodeAnchor*> OnAnchoredTo;

private:
    IBoardHost& host;
    CloudNodeAnchor* anchor = nullptr;
};

} // namespace Tessarine::Model
