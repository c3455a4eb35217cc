#pragma once

#include "board/model/scheduling/Reservation.h"

#include <glm/vec3.hpp>

#include <string>

namespace Tessarine {

/// A stop on the route of a falling piece.
class IWaypoint : public IViewActionTarget {
public:
    /// In world space.
    virtual glm::vec3 Position() const = 0;
    virtual std::string WaypointName() const = 0;
    virtual bool HasTeleportLink() const = 0;
};

/// One of the virtual cells stacked above a spawner, through which new pieces fall in. Index 0 lies on the spawner,
/// whose view keeps its waypoints.
class SpawnWaypoint final : public IWaypoint, public IViewActionSource {
public:
    SpawnWaypoint(const IWaypoint& owner, int index, float cellSize);

    int Index() const { return index; }
    /// The spawner is about to go: the gems above it still fall in through here.
    void OutliveOwner();

    glm::vec3 Position() const override;
    std::string WaypointName() const override { return name; }
    bool HasTeleportLink() const override { return false; }
    IViewActionSource& ActionSource() override { return *this; }

    using IViewActionSource::BeginAction;
    using IViewActionSource::IsReadyForAction;
    using IViewActionSource::ReleaseFromAction;

private:
    /// Null once it has gone.
    const IWaypoint* owner;
    std::string name;
    int index;
    float cellSize;
    glm::vec3 lastPosition{};
};

} // namespace Tessarine
