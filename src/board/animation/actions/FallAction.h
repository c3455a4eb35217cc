#pragma once

#include "board/animation/actions/GenericAction.h"
#include "board/animation/actions/Teleport.h"
#include "board/model/GameElementParameters.h"
#include "board/view/Route.h"

#include <optional>

namespace Tessarine::View {

/// Sends a piece down its route. The piece moves itself; the action deals it each waypoint as soon as that is free.
class FallAction final : public GenericAction<IFallAction>, private IRouteOwner {
public:
    FallAction(ViewBoard& board, IBoardEvent* fence, const Model::FallParameters& parameters);

    void SpawnAt(Model::ModelCell* spawner, int offset) override;
    void RouteTo(Model::ModelCell* cell) override { routeModel.push_back(Prepare(cell)); }
    void DelayBy(float share) override;

    PieceHandle Faller() const { return FromHandle(fallerModel); }

private:
    void OnStart() override;
    void OnUpdate(float deltaTime) override;
    void OnFinish() override;

    bool AcquireNextWaypoint(IWaypoint*& waypoint) override;
    void ReleaseWaypoint(IWaypoint& waypoint) override { waypoint.ReleaseFromAction(); }
    const IWaypoint* EstimateUltimateDestination() override;
    void OnRouteComplete() override;
    void OnActivateTeleport(IWaypoint* source, IWaypoint& destination) override;

    void GiveRoute();
    // Null while the next one is not free.
    IWaypoint* TakeSpawnWaypoint();
    IWaypoint* TakeRouteCell();
    bool MayEnter(const Model::ModelCell* cell) const;
    void PlayDropSoundOnce();

    Model::ModelPiece* fallerModel;
    /// Null for a new piece, and once the piece has left the cell.
    Model::ModelCell* fallingFrom;
    /// The next to pass is the last.
    std::vector<SpawnWaypoint*> preWaypoints;
    Model::CellList routeModel;
    std::size_t currentWaypoint = 0;
    float delay = 1;
    bool hasStartedFalling = false;
    std::optional<TeleportCellVisualizer> teleportVisualizer;
};

} // namespace Tessarine::View
