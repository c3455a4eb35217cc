/*
 * Counts a bomb down to zero and tells its listeners each new count.
 */
#include "board/model/BombModelSequencer.h"

namespace Tessarine::Model {

BombModelSequencer::BombModelSequencer(int count) : currentCount(count) {}

bool BombModelSequencer::AdvanceSequenceCount()
{
    if (currentCount == 0) {
        return false;
    }
    // A negative count drops straight to zero, so -3 runs out in one step.
    currentCount = currentCount > 0 ? currentCount - 1 : 0;
    if (!OnCounterChanged.HasListeners()) {
        return false;
    }
    OnCounterChanged(currentCount);
    return currentCount == 0;
}

} // namespace Tessarine::Model
