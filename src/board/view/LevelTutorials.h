#pragma once

#include "content/levels/LevelDescription.h"

#include <optional>

/// The tutorial sequences that a level starts at its moments. A null level has none.
namespace Tessarine::View::LevelTutorials {

void FireFUETrigger(const LevelDescription* level, LevelDescription::FUETriggerType type);
void CheckForMovesTrigger(const LevelDescription* level, int movesTaken);
/// The seed of the first seeding sequence that the player still has to see.
std::optional<int> RandomSeedFromTrigger(const LevelDescription* level);

} // namespace Tessarine::View::LevelTutorials
