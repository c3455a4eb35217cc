#pragma once

#include "board/model/structures/ShuffleNodeCollection.h"
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

namespace Tessarine::View {

using ShuffleDirection = Model::ShuffleNode::Direction;

/// One position of a conveyor: on a cell that rides it, or on an object of its own. It moves with every step.
class Shuffle : public Engine::Component {
public:
    using Link = Engine::Handle<Shuffle>;

    static void Describe(Engine::Fields<Shuffle>& fields);

    // Neighbours are false at the ends of an open chain.
    Link GetNextShuffle(ShuffleDirection direction) const;
    Link GetPreviousShuffle(ShuffleDirection direction) const;
    Link GetNextVisualShuffle(ShuffleDirection direction) const;
    Link GetPreviousVisualShuffle(ShuffleDirection direction) const;
    /// The step away from here is a jump.
    bool IsTeleporter(ShuffleDirection direction) const;

    /// Where the drawn path leaves and enters this square; its centre where the path ends.
    Engine::Vec3 GetNextVisualEdgePosition(ShuffleDirection direction) const;
    Engine::Vec3 GetPreviousVisualEdgePosition(ShuffleDirection direction) const;

    /// Makes this the `Prev` of its `Next`.
    void LinkBack();
    /// Destroys the cell that rides here, and leaves the bare position, so that the chain stays whole.
    void LoseCell();

    Link Next;
    Link Prev;
    Link NextVisualOverride;
    Link PreviousVisualOverride;
    bool Teleport = false;
    /// Derived at the start, from the `Teleport` of `Prev`.
    bool ReverseTeleport = false;
    bool OffScreen = false;
    /// It only shapes the drawing: no cell ever rides on it.
    bool IsOnlyVisual = false;
    bool UseAsShuffleLoopStart = false;
    int ShuffleUniqueID = 0;

private:
    void OnCreate() override { LinkBack(); }
    void OnFirstRun() override { ReverseTeleport = Prev ? Prev->Teleport : ReverseTeleport; }

    Engine::Vec3 EdgeToward(Link neighbor) const;
};

} // namespace Tessarine::View
