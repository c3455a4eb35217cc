#include "app/App.h"
#include "app/events/EventManager.h"
#include "board/animation/actions/Teleport.h"
#include "board/view/BoardProperties.h"
#include "board/view/BoardViewEvents.h"
#include "board/view/ViewCell.h"
#include "board/view/ViewPiece.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"

// How a piece falls along its route, and back into its cell.

namespace Tessarine::View {

namespace {

/// A waypoint is handed back when the piece has come this near to it.
constexpr float RELEASE_DISTANCE = ViewCell::CellSize / 2;
/// What has no size at all could not be given to another parent.
constexpr float SMALLEST_SCALE = 0.01f;
constexpr float SLOWEST_FALL = 0.001f;

} // namespace

void ViewPiece::BeginMovement()
{
    App::EventManager().SendEvent(Events::BeginPieceMovement{this});
}

void ViewPiece::RouteTo(IWaypoint* start, IRouteOwner& routeOwner)
{
    currentRoute = std::make_shared<Route>(start, routeOwner);
}

void ViewPiece::DeRoute()
{
    currentRoute.reset();
}

void ViewPiece::Forget(const ViewCell& cell)
{
    if (currentRoute) {
        currentRoute->Forget(cell);
    }
}

void ViewPiece::OnUpdate()
{
    DoUpdate(Engine::Time::Delta());
    if (emergesFrom) {
        Emerge();
    }
}

void ViewPiece::Emerge()
{
    const float fallen = Engine::Clamp01((emergesFrom->y - Owner().Position().y) / ViewCell::CellSize);
    const bool hasArrived = fallen == 1 || (!invisible && !currentRoute);
    // Squared, so that it is still tiny where it crosses the frame.
    Owner().SetLocalScale(hasArrived ? 1 : std::max(fallen * fallen, SMALLEST_SCALE));
    if (hasArrived) {
        emergesFrom.reset();
    }
}

void ViewPiece::BumpUp(float upwardsSpeed)
{
    CurrentSpeed -= upwardsSpeed;
    KeepFalling();
}

/// A speed of 0 is that of a piece at rest. One that hangs in the air for a moment must not be left there.
void ViewPiece::KeepFalling()
{
    if (CurrentSpeed == 0) {
        CurrentSpeed = SLOWEST_FALL;
    }
}

void ViewPiece::DoUpdate(float deltaTime)
{
    const std::shared_ptr<Route> route = currentRoute;
    if (route) {
        route->PullAllWaypoints();
    }
    const bool isOnItsWay = route && route->CurrentWaypointIsValid();
    if (!isOnItsWay && (CurrentSpeed == 0 || !ownerCell)) {
        return;
    }

    CurrentSpeed += BoardProperties::Instance()->DropGravity * deltaTime;
    if (!isOnItsWay) {
        SettleIntoCell(deltaTime);
    } else if (route->IsCurrentWaypointTeleportDestination()) {
        HandleTeleport(*route, deltaTime);
    } else {
        HandleDrop(*route, deltaTime);
    }
}

void ViewPiece::EnforceSpaceBetweenGems()
{
    const CellHandle below = ownerCell ? ownerCell->Down() : CellHandle();
    if (below && below->Piece) {
        Engine::Vec3 position = Owner().Position();
        position.y = std::max(position.y, below->Piece->Owner().Position().y + ViewCell::CellSize);
        Owner().SetPosition(position);
    }
}

void ViewPiece::SettleIntoCell(float deltaTime)
{
    const Engine::Vec3 home = ownerCell->Position();
    const float step = std::abs(CurrentSpeed * deltaTime);
    if (CurrentSpeed >= 0 && step > glm::distance(home, Owner().Position())) {
        Owner().SetPosition(home);
        CurrentSpeed = 0;
    } else {
        MoveToward(home, step);
        KeepFalling();
    }
}

void ViewPiece::HandleDrop(Route& route, float deltaTime)
{
    Engine::Vec3 target = route.CurrentWaypointPosition();
    const float wayToGo = glm::distance(route.UltimateDestinationWaypointPosition(target), Owner().Position());
    CurrentSpeed += BoardProperties::Instance()->DropRubberband * wayToGo * deltaTime;

    // The step is spent waypoint by waypoint, so that a fast piece cuts no corner.
    float remaining = std::abs(CurrentSpeed) * deltaTime;
    while (remaining > 0) {
        const float distance = glm::distance(target, Owner().Position());
        if (distance < RELEASE_DISTANCE) {
            route.PreReleaseCurrentWaypoint();
        }
        if (remaining <= distance || CurrentSpeed <= 0) {
            break;
        }
        Owner().SetPosition(target);
        if (!route.ArrivedAtCurrentWaypoint()) {
            CurrentSpeed = std::min(0.0f, CurrentSpeed);
            return;
        }
        if (route.IsCurrentWaypointTeleportDestination()) {
            return;
        }
        remaining -= distance;
        target = route.CurrentWaypointPosition();
    }
    MoveToward(target, remaining);
}

void ViewPiece::HandleTeleport(Route& route, float deltaTime)
{
    if (!teleportPieceHandler) {
        route.BeginTeleport();
        teleportPieceHandler =
            std::make_shared<TeleportPieceHandler>(*this, route.LastWaypoint(), route.CurrentWaypoint());
    }
    teleportPieceHandler->OnUpdate(deltaTime);
    if (teleportPieceHandler->IsFinished()) {
        teleportPieceHandler.reset();
        // A glacier has bobbed on since the hop began.
        Owner().SetPosition(route.CurrentWaypointPosition());
        route.ArrivedAtCurrentWaypoint();
        CurrentSpeed = std::min(0.0f, CurrentSpeed);
    }
}

void ViewPiece::MoveToward(Engine::Vec3 target, float distance)
{
    const Engine::Vec3 position = Owner().Position();
    const Engine::Vec3 direction = CurrentSpeed > 0 ? Engine::Normalized(target - position) : Engine::Vec3(0, 1, 0);
    Owner().SetPosition(position + direction * distance);
}

} // namespace Tessarine::View
