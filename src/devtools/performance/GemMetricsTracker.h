#pragma once

#include <array>

#include "board/model/ModelFwd.h"
#include "engine/core/Handle.h"

namespace Tessarine {
class DescriptorSet;
}

namespace Tessarine::Performance {

/// Counts destroyed gems: those of the board in play, or, if it is made outside a level, of all levels from then on.
class GemMetricsTracker : public Engine::Tracked {
public:
    static constexpr size_t COLOR_COUNT = 7;

    /// Blue, green, purple, red, white, yellow, orange.
    using Counts = std::array<int, COLOR_COUNT>;

    GemMetricsTracker();

    Counts gemsDestroyed{};
    Counts halogemsDestroyed{};
    int specialGemsDestroyed = 0;

private:
    void RegisterListener();
    void HandleOnDestroyPieceDescriptors(Model::ModelCell* cell, const DescriptorSet& descriptors,
                                         Model::ModelPiece* piece, IBoardEvent* reason);
};

} // namespace Tessarine::Performance
