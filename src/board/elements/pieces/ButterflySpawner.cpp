/*
 * Hands its cells and sequencer to the board once, on first run; both must be set by then.
 */
#include "board/elements/pieces/ButterflySpawner.h"

#include "board/view/ViewBoard.h"

namespace Tessarine::View {

void ButterflySpawner::OnFirstRun()
{
    if (!SpawnCells.empty() && SpawnSequencer) {
        ViewBoard::Instance()->AttachPiecePlacer(SpawnCells, SpawnSequencer, IgnoreColorMatch);
    }
}

} // namespace Tessarine::View
