/*
 * Carries a piece from one portal to another in timed phases. TeleportTimeKeeper holds the phase
 * and its clock and reports each change through OnStateChanged; one subclass answers by moving the
 * piece, the other by playing effects on the cells. Both begin in Start and need OnUpdate each
 * frame. The piece can also end a gliding phase early by reaching its target, so the two clocks
 * need not stay in step.
 */
#include "board/animation/actions/Teleport.h"

#include "board/animation/effects/EffectSpawning.h"
#include "board/elements/portals/PortalVisualization.h"
#include "board/view/BoardProperties.h"
#include "board/view/GameUtils.h"
#include "board/view/ViewCell.h"
#include "board/view/ViewPiece.h"

#include <array>
#include <cmath>

namespace Tessarine::View {

using Engine::Vec3;

namespace {

/// From a cell's centre to its portal.
constexpr float TeleportWaypointOffset = 0.5f;
/// For each update of a piece that has no speed of its own.
constexpr float TeleportBaseSpeed = 0.1f;
// Far outside the board, so the piece is out of sight between the portals without being disabled.
constexpr Vec3 OffscreenTeleportDestination{10000, 10000, 10000};

const TeleportParameters& Parameters()
{
    return BoardProperties::Instance()->teleportParameters;
}

/// Where a piece passes the waypoint's portal; the waypoint itself when it has none.
Vec3 GetPortalVector(const IWaypoint& waypoint)
{
    // Indexed by the portal's Direction: up, right, down, left. A cell at (3, 2, 0) with direction
    // 1 gives (3.5, 2, 0).
    static constexpr std::array<Vec3, 4> SIDES{{{0, 1, 0}, {1, 0, 0}, {0, -1, 0}, {-1, 0, 0}}};
    const auto* cell = dynamic_cast<const ViewCell*>(&waypoint);
    // A waypoint that is no cell, or a cell without a portal, gets the index 4, which is past the
    // table and adds no offset below.
    const std::size_t side = cell && cell->Portal ? static_cast<std::size_t>(cell->Portal->Direction) : SIDES.size();
    return waypoint.Position() + (side < SIDES.size() ? SIDES[side] * TeleportWaypointOffset : Vec3{});
}

} // namespace

void TeleportTimeKeeper::OnUpdate(float deltaTime)
{
    activeTime += deltaTime;
    // Start has a duration of 0, so the first update with any time in it moves on to DepartEffect.
    if (activeTime > duration) {
        AdvanceState();
    }
}

void TeleportTimeKeeper::AdvanceState()
{
    using enum TeleportState;
    const bool hasEnded = currentState == None || currentState == Complete;
    // Adding 1 relies on the order in which the enum lists the phases. Complete does not last: its
    // clock is not reset, so a later update turns it into None, where IsFinished is false again.
    currentState = hasEnded ? None : static_cast<TeleportState>(static_cast<int>(currentState) + 1);
    if (currentState == DepartEffect || currentState == Teleport || currentState == ArriveEffect) {
        duration = currentState == Teleport ? Parameters().Duration : Parameters().ScaleDuration;
        activeTime = 0;
    }
    OnStateChanged(currentState);
}

// The three positions are fixed here, so a cell that moves during the hop does not take the path
// with it.
TeleportPieceHandler::TeleportPieceHandler(ViewPiece& piece, IWaypoint* source, IWaypoint& destination)
    : piece(piece), departFinalPosition(source ? GetPortalVector(*source) : piece.Owner().Position()),
      arriveInitialPosition(GetPortalVector(destination)), arriveFinalPosition(destination.Position())
{
}

void TeleportPieceHandler::OnUpdate(float deltaTime)
{
    // The clock goes first, so the motion belongs to the new phase. One update can pass two
    // phases: the clock opens DepartEffect, and a piece already at its portal goes straight on to
    // Teleport.
    TeleportTimeKeeper::OnUpdate(deltaTime);
    if (piece && (CurrentState() == TeleportState::DepartEffect || CurrentState() == TeleportState::ArriveEffect)) {
        HandleTeleportMotion(deltaTime);
    }
}

void TeleportPieceHandler::HandleTeleportMotion(float deltaTime)
{
    const Vec3 target = CurrentState() == TeleportState::DepartEffect ? departFinalPosition : arriveFinalPosition;
    // The sign of the speed does not matter, as the target gives the direction: -6 over 0.02
    // seconds is a step of 0.12.
    const float step = piece->CurrentSpeed != 0 ? std::abs(piece->CurrentSpeed) * deltaTime : TeleportBaseSpeed;
    const Vec3 position = piece->Owner().Position();
    piece->Owner().SetPosition(Engine::MoveTowards(position, target, step));
    // Measured from the position before the move: if the target was within one step, the piece is
    // on it now and need not wait for the clock.
    if (glm::distance(position, target) <= step) {
        AdvanceState();
    }
}

void TeleportPieceHandler::OnStateChanged(TeleportState state)
{
    if (!piece) {
        return;
    }
    if (state == TeleportState::Teleport) {
        piece->Owner().SetPosition(OffscreenTeleportDestination);
    } else if (state == TeleportState::ArriveEffect) {
        piece->Owner().SetPosition(arriveInitialPosition);
    } else if (state == TeleportState::Complete) {
        // A slow piece runs out of time on the way, and would otherwise come to rest off its cell's centre.
        piece->Owner().SetPosition(arriveFinalPosition);
    }
}

// A waypoint that is not a ViewCell, or a null source, becomes a null handle here, and its effect
// is left out later.
TeleportCellVisualizer::TeleportCellVisualizer(IWaypoint* from, IWaypoint& destination)
    : from(dynamic_cast<ViewCell*>(from)), destination(dynamic_cast<ViewCell*>(&destination))
{
}

void TeleportCellVisualizer::OnStateChanged(TeleportState state)
{
    if (state == TeleportState::DepartEffect) {
        PlayTeleportEffect(from, Parameters().SourceTeleportEffect);
    } else if (state == TeleportState::ArriveEffect) {
        PlayTeleportEffect(destination, Parameters().DestinationTeleportEffect);
    } else if (state == TeleportState::Complete && activeTeleportEffect) {
        GameUtils::AllowFXToComplete(activeTeleportEffect);
    }
}

void TeleportCellVisualizer::PlayTeleportEffect(CellHandle cell, ObjectHandle effectTemplate)
{
    // Without a cell or a template the handle keeps its earlier value, so Complete lets the last
    // effect that did start run out.
    if (cell && effectTemplate) {
        activeTeleportEffect = AttachEffect(effectTemplate, cell->Owner());
    }
}

} // namespace Tessarine::View
