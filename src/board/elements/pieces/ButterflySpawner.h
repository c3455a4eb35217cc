#pragma once

#include "board/view/ViewFwd.h"
#include "engine/scene/Component.h"

namespace Tessarine::Model {
class SpawnPaletteSequence;
} // namespace Tessarine::Model

namespace Tessarine::View {

/// Has the board put butterflies into some of its cells as the level goes on.
class ButterflySpawner : public Engine::Component {
public:
    ViewCells SpawnCells;
    Model::SpawnPaletteSequence* SpawnSequencer = nullptr;
    bool IgnoreColorMatch = false;

private:
    void OnFirstRun() override;
};

} // namespace Tessarine::View
