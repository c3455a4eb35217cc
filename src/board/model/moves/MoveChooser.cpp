#include "board/model/moves/MoveChooser.h"

#include "engine/util/Random.h"

namespace Tessarine::Model {

int MoveChooser::Choose(int moveCount)
{
    constexpr int NO_MOVE = -1;
    switch (PickMode) {
    case Mode::WeightedRandomPick: {
        // Squaring the draw favours the good moves at the front.
        const float draw = Engine::Random::Value();
        return static_cast<int>(draw * draw * static_cast<float>(moveCount));
    }
    case Mode::BestPick:
        return 0;
    case Mode::RandomPick:
        return Engine::Random::Range(0, moveCount);
    case Mode::DisablePicking:
        break;
    }
    return NO_MOVE;
}

} // namespace Tessarine::Model
