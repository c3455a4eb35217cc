#pragma once

#include "board/model/scheduling/Waypoints.h"
#include "engine/core/Math.h"

#include <deque>

namespace Tessarine::View {

/// Whoever sends a piece along a route: it deals out the waypoints and takes them back.
class IRouteOwner {
public:
    /// False: none is free yet, ask again later. True with null: the route has no more.
    virtual bool AcquireNextWaypoint(IWaypoint*& waypoint) = 0;
    virtual void ReleaseWaypoint(IWaypoint& waypoint) = 0;
    /// The route's final waypoint; null while it is not known.
    virtual const IWaypoint* EstimateUltimateDestination() = 0;
    virtual void OnRouteComplete() = 0;
    /// A portal hop starts. `source` is null on a route that had no start.
    virtual void OnActivateTeleport(IWaypoint* source, IWaypoint& destination) = 0;

protected:
    ~IRouteOwner() = default;
};

/// The waypoints that a falling piece holds. Each is handed back once: shortly before it is reached, or on arrival.
class Route {
public:
    /// `start` may be null. The owner lives in the level's arena, and keeps the waypoints reserved while they are here.
    Route(IWaypoint* start, IRouteOwner& owner) : lastWaypoint(start), owner(owner) {}

    void PullAllWaypoints();

    bool CurrentWaypointIsValid() const { return !routeQueue.empty(); }
    IWaypoint& CurrentWaypoint() const { return *routeQueue.front(); }
    IWaypoint* LastWaypoint() const { return lastWaypoint; }
    Engine::Vec3 CurrentWaypointPosition() const { return CurrentWaypoint().Position(); }
    /// `current` while the end is not known.
    Engine::Vec3 UltimateDestinationWaypointPosition(Engine::Vec3 current) const;
    bool IsCurrentWaypointTeleportDestination() const;

    void BeginTeleport() { owner.OnActivateTeleport(lastWaypoint, CurrentWaypoint()); }
    /// The last waypoint held is never released early.
    void PreReleaseCurrentWaypoint();
    /// True when the piece may go on to another waypoint.
    bool ArrivedAtCurrentWaypoint();
    /// The waypoint is about to go. One that is still ahead has been handed back, so the piece heads for the next.
    void Forget(const IWaypoint& waypoint);

private:
    void ReleaseCurrentWaypoint();

    std::deque<IWaypoint*> routeQueue;
    std::deque<IWaypoint*> releaseQueue;
    IWaypoint* lastWaypoint;
    IRouteOwner& owner;
    bool queueIsFull = false;
    bool hasHoppedToCurrent = false;
};

} // namespace Tessarine::View
