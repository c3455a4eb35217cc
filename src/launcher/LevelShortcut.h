#pragma once

namespace StandIns {
class Phone;
} // namespace StandIns

namespace Tessarine {

class LevelDescription;

/// Accepts the terms and, once the game has started, goes straight into the main campaign's level of that index.
/// Throws `LaunchError` when there is none.
void EnterLevelAfterStartUp(int levelIndex, StandIns::Phone& phone);

/// Accepts the terms and, once the game has started, lets the automatic player take over.
void AutoPlayAfterStartUp(StandIns::Phone& phone);

/// Spends a life and enters the level without its pregame dialog.
void EnterLevelDirectly(LevelDescription& level);

} // namespace Tessarine
