#pragma once

#include "board/view/ViewFwd.h"

// What the board on screen announces on the event bus.

namespace Tessarine {
class BoostDescription;
} // namespace Tessarine

namespace Tessarine::Events {

/// A piece has started to swap or to fall.
struct BeginPieceMovement {
    View::PieceHandle piece;
};

/// An active boost was taken from the inventory and used.
struct BoostSpent {
    BoostDescription* Boost = nullptr;
};

/// The model has decided the game; the view has yet to show it.
struct GameOver {};

/// The winning step has begun to show.
struct GameOverWinPending {};

/// The winning step has been shown.
struct GameOverWinSequenceCanStart {
    LevelDescription* Level = nullptr;
};

/// The losing step has been shown.
struct GameOverLossSequenceCanStart {
    LevelDescription* Level = nullptr;
    Tessarine::LossDescription* LossDescription = nullptr;
};

} // namespace Tessarine::Events
