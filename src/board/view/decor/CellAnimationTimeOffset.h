#pragma once

#include "engine/scene/Component.h"

namespace Tessarine::View {

/// Sets its animator's number "offset" by the cell's position, so that a board's decorations move as a diagonal wave.
class CellAnimationTimeOffset : public Engine::Component {
public:
    static void Describe(Engine::Fields<CellAnimationTimeOffset>& fields);

    void SetOffsetForCellLocation(int x, int y);
    void SetOffset();

protected:
    void OnEnable() override;

private:
    Engine::Routine StartOnTheBeat();

    float offsetPerUnit = 0;
    float baseOffset = 0;
    /// Waits for a multiple of `syncSeconds` of game time before it plays.
    bool delayForSync = false;
    float syncSeconds = 1;
    int stepsFromCorner = 0;
};

} // namespace Tessarine::View
