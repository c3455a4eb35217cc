#pragma once

#include <map>
#include <span>
#include <string>

namespace Tessarine {

class LevelDescription;

/// The positions of levels in a list, by asset name.
using LevelPositions = std::map<std::string, int, std::less<>>;

/// Of two levels with one name, the later wins.
LevelPositions PositionsByName(std::span<LevelDescription* const> levels);

/// Null when the position is out of range.
LevelDescription* LevelAt(std::span<LevelDescription* const> levels, int position);

} // namespace Tessarine
