#pragma once

#include "board/elements/conveyors/Shuffle.h"
#include "board/model/scheduling/BoardEvents.h"
#include "board/view/ViewFwd.h"
#include "engine/assets/Asset.h"

namespace Tessarine::View {

/// How conveyors look. One asset serves all the groups that have its look.
class ShuffleVisualization : public Engine::Asset {
public:
    /// The seconds that one step takes.
    virtual float GetShuffleDuration() const = 0;

    virtual void ConnectShuffleGroup(ShuffleGroup& group) = 0;
    /// The level is over: it may forget all groups.
    virtual void DisconnectShuffleGroup(ShuffleGroup& group) = 0;
    /// Called a frame after the group has started, and after each step.
    virtual void SetShuffleGroupVisuals(ShuffleGroup& group) = 0;
    virtual void BeginMovement(ShuffleGroup& group) = 0;
    virtual void EndMovement(ShuffleGroup& group) = 0;

    /// The tile at a grid position, among those that were laid last.
    virtual ObjectHandle GetVisualizationAt(int x, int y) const = 0;

    /// The event finishes when the reversal has been shown.
    virtual IBoardEvent* VisualizeDirectionChange(ShuffleGroup& /*group*/, ShuffleDirection /*newDirection*/)
    {
        return CompletedEvent::TheEvent();
    }
};

} // namespace Tessarine::View
