#pragma once

#include "board/view/ViewFwd.h"
#include "engine/core/Math.h"

// A piece's hop through a portal, for falls and for swaps.
namespace Tessarine {
class IWaypoint;
} // namespace Tessarine

namespace Tessarine::View {

/// The clock of a hop: the piece departs, is nowhere for a moment, and arrives.
class TeleportTimeKeeper {
public:
    enum class TeleportState { None, Start, DepartEffect, Teleport, ArriveEffect, Complete };

    virtual ~TeleportTimeKeeper() = default;

    /// Changes the phase once at most.
    virtual void OnUpdate(float deltaTime);
    TeleportState CurrentState() const { return currentState; }
    bool IsFinished() const { return currentState == TeleportState::Complete; }

protected:
    void AdvanceState();
    virtual void OnStateChanged(TeleportState state) = 0;

private:
    TeleportState currentState = TeleportState::Start;
    float duration = 0;
    float activeTime = 0;
};

/// Glides a piece into one portal and out of the other.
class TeleportPieceHandler final : public TeleportTimeKeeper {
public:
    /// Without a source the piece departs from where it is.
    TeleportPieceHandler(ViewPiece& piece, IWaypoint* source, IWaypoint& destination);

    void OnUpdate(float deltaTime) override;

private:
    void OnStateChanged(TeleportState state) override;
    void HandleTeleportMotion(float deltaTime);

    PieceHandle piece;
    Engine::Vec3 departFinalPosition;
    Engine::Vec3 arriveInitialPosition;
    Engine::Vec3 arriveFinalPosition;
};

/// Plays the effects of a hop on its two cells.
class TeleportCellVisualizer final : public TeleportTimeKeeper {
public:
    TeleportCellVisualizer(IWaypoint* from, IWaypoint& destination);

private:
    void OnStateChanged(TeleportState state) override;
    void PlayTeleportEffect(CellHandle cell, ObjectHandle effectTemplate);

    CellHandle from;
    CellHandle destination;
    ObjectHandle activeTeleportEffect;
};

} // namespace Tessarine::View
