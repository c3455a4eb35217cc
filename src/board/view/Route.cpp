/*
 * Keeps the waypoints ahead of a falling piece in two queues: one for where to go, one for what
 * must still be handed back. Pulling fills both, and releasing can run ahead of arriving.
 */
#include "board/view/Route.h"

namespace Tessarine::View {

void Route::PullAllWaypoints()
{
    IWaypoint* waypoint = nullptr;
    while (!queueIsFull && owner.AcquireNextWaypoint(waypoint)) {
        queueIsFull = waypoint == nullptr;
        if (waypoint) {
            routeQueue.push_back(waypoint);
            releaseQueue.push_back(std::exchange(waypoint, nullptr));
        }
    }
}

Engine::Vec3 Route::UltimateDestinationWaypointPosition(Engine::Vec3 current) const
{
    const IWaypoint* destination = owner.EstimateUltimateDestination();
    return destination ? destination->Position() : current;
}

bool Route::IsCurrentWaypointTeleportDestination() const
{
    return CurrentWaypointIsValid() && CurrentWaypoint().HasTeleportLink() && !hasHoppedToCurrent;
}

void Route::PreReleaseCurrentWaypoint()
{
    if (releaseQueue.size() > 1) {
        ReleaseCurrentWaypoint();
    }
}

void Route::ReleaseCurrentWaypoint()
{
    // The fronts match only while the current waypoint is unreleased. After an early release they
    // differ, so arrival does not hand it back twice.
    if (!releaseQueue.empty() && releaseQueue.front() == routeQueue.front()) {
        releaseQueue.pop_front();
        owner.ReleaseWaypoint(CurrentWaypoint());
    }
}

bool Route::ArrivedAtCurrentWaypoint()
{
    const bool hasMore = routeQueue.size() > 1;
    if (!hasMore && !queueIsFull) {
        // The piece waits here, and must not come through the portal again meanwhile.
        hasHoppedToCurrent = true;
        return false;
    }
    // Must come before the pop, because the release compares the fronts of both queues.
    ReleaseCurrentWaypoint();
    if (!hasMore) {
        owner.OnRouteComplete();
    }
    lastWaypoint = routeQueue.front();
    routeQueue.pop_front();
    hasHoppedToCurrent = false;
    return hasMore;
}

void Route::Forget(const IWaypoint& waypoint)
{
    // The last waypoint is cleared in both cases, so a later hop may report a null source.
    if (std::erase(routeQueue, &waypoint) > 0 || lastWaypoint == &waypoint) {
        lastWaypoint = nullptr;
    }
}

} // namespace Tessarine::View
