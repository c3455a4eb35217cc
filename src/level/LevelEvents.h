#pragma once

namespace Tessarine::Events {

/// The level's HUD is set up and showing.
struct LevelHUDActivated {};

/// The player has left the pregame dialog without playing.
struct LevelDialogClosed {};

} // namespace Tessarine::Events
