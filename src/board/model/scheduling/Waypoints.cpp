/*
 * Places virtual cells above a spawner: with a cell size of 2, index 3 lies 6 above its owner.
 */
#include "board/model/scheduling/Waypoints.h"

#include <fmt/format.h>

namespace Tessarine {

SpawnWaypoint::SpawnWaypoint(const IWaypoint& owner, int index, float cellSize)
    : owner(&owner), name(fmt::format("{0}_Sp{1}", owner.WaypointName(), index)), index(index), cellSize(cellSize)
{
}

void SpawnWaypoint::OutliveOwner()
{
    // Taken while the owner is still set, as `Position` reads it.
    lastPosition = Position();
    owner = nullptr;
}

glm::vec3 SpawnWaypoint::Position() const
{
    return owner ? owner->Position() + glm::vec3(0.0f, cellSize * static_cast<float>(index), 0.0f) : lastPosition;
}

} // namespace Tessarine
