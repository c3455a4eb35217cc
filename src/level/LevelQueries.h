#pragma once

#include <string>

// What the screens around a level ask about it.

namespace Tessarine {

class LevelDescription;
class LimitDescription;

bool IsDailyChallenge(const LevelDescription& level);

/// Null for a level that does not count moves.
LimitDescription* FindMovesLimit(const LevelDescription& level);

/// "Level 12", by the level's place in the active campaign. Empty for a daily challenge, which has no place.
std::string LevelNumberText(const LevelDescription& level);

} // namespace Tessarine
