/*
 * Converts between a level's name and its position in an ordered list, with positions counted from
 * 0.
 */
#include "content/levels/LevelLookup.h"

#include "content/levels/LevelDescription.h"

namespace Tessarine {

LevelPositions PositionsByName(std::span<LevelDescription* const> levels)
{
    LevelPositions positions;
    int position = 0;
    for (const LevelDescription* level : levels) {
        // Assignment overwrites, and repeated names still use up a position: A, B, A gives A 2 and
        // B 1.
        positions[level->Name()] = position++;
    }
    return positions;
}

LevelDescription* LevelAt(std::span<LevelDescription* const> levels, int position)
{
    // The sign is tested before the cast, which would turn -1 into a huge index.
    return position >= 0 && position < std::ssize(levels) ? levels[static_cast<std::size_t>(position)] : nullptr;
}

} // namespace Tessarine
