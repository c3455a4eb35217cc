#include "board/model/scheduling/Waypoints.h"

#include <fmt/format.h>

namespace Tessarine {

SpawnWaypoint::SpawnWaypoint(const IWaypoint& owner, int index, float cellSize)
    : owner(owner), index(index), cellSize(cellSize)
{
}

glm::vec3 SpawnWaypoint::Position() const
{
    return owner.Position() + glm::vec3(0.0f, cellSize * static_cast<float>(index), 0.0f);
}

std::string SpawnWaypoint::WaypointName() const
{
    return fmt::format("{0}_Sp{1}", owner.WaypointName(), index);
}

} // namespace Tessarine
