#pragma once

#include "board/elements/conveyors/Shuffle.h"

namespace Tessarine::View {

/// One square of a current. It is drawn flowing forward, and turns over to flow the other way.
class CurrentTile : public Engine::Component {
public:
    static void Describe(Engine::Fields<CurrentTile>& fields);

    /// Tells whether the tile has turned.
    bool SetVisualFlowDirection(ShuffleDirection direction);
    ShuffleDirection CurrentDirection() const { return currentDirection; }

private:
    /// In the tile's own space: turning about it exchanges the way in and the way out.
    Engine::Vec3 reverseRotationAxis{0, 1, 0};
    ShuffleDirection currentDirection = ShuffleDirection::Forward;
};

/// Ties a cell of a current to the tile that a passing wave turns there.
class CurrentShuffleVisualizationViewCellState : public Engine::Component {
public:
    Engine::Handle<CurrentTile> CurrentVisualization;
};

} // namespace Tessarine::View
