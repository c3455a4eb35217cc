/*
 * Moves a cloud group between anchors and keeps the link the same on both sides. `AnchorTo` frees
 * the old anchor, claims the new one and raises `OnAnchoredTo`, to which each node that has a cell
 * responds by relocating it.
 */
#include "board/model/structures/CloudNodeCollection.h"

#include "board/model/IBoardHost.h"
#include "board/model/ModelCell.h"
#include "content/maps/Counters.h"

#include <utility>

namespace Tessarine::Model {

CloudNodeAnchor::CloudNodeAnchor(int gridX, int gridY) : X(gridX), Y(gridY) {}

bool CloudNodeAnchor::AttachMe(CloudNodeCollection* group)
{
    if (attachedCollection) {
        return false;
    }
    attachedCollection = group;
    return true;
}

bool CloudNodeAnchor::DetachMe()
{
    return std::exchange(attachedCollection, nullptr) != nullptr;
}

CloudNode::CloudNode(CloudNodeCollection& cloud, ModelCell* attachedCell, int offsetX, int offsetY)
    : X(offsetX), Y(offsetY), AttachedCell(attachedCell)
{
    if (AttachedCell) {
        AttachedCell->Moveable = true;
        cloud.OnAnchoredTo.Add(this, &CloudNode::FollowAnchor);
    }
}

void CloudNode::FollowAnchor(CloudNodeAnchor* anchor)
{
    // An anchor at 4, 2 and an offset of 1, -1 put the cell at 5, 1. The cell cannot be null,
    // since only nodes with one subscribe.
    AttachedCell->RelocateTo(anchor->X + X, anchor->Y + Y);
}

CloudNodeCollection::CloudNodeCollection(IBoardHost& host) : host(host) {}

CellList CloudNodeCollection::ActiveCells() const
{
    CellList cells;
    for (const CloudNode* node : Nodes) {
        if (node->AttachedCell) {
            cells.push_back(node->AttachedCell);
        }
    }
    return cells;
}

bool CloudNodeCollection::AnchorTo(CloudNodeAnchor* newAnchor)
{
    const CloudNodeAnchor* oldAnchor = anchor;
    // An anchor refuses any group while it is taken, even the one that sits on it. Detaching first
    // lets a group return to its own anchor.
    DetachFrom();
    if (!newAnchor->AttachMe(this)) {
        return false;
    }
    anchor = newAnchor;
    OnAnchoredTo(anchor);
    // Neither the first placement nor a return to the same anchor counts as a move.
    if (oldAnchor && oldAnchor != newAnchor) {
        host.IncrementCounter(Counters::CloudMoves());
    }
    return true;
}

void CloudNodeCollection::DetachFrom()
{
    if (anchor) {
        std::exchange(anchor, nullptr)->DetachMe();
    }
}

} // namespace Tessarine::Model
