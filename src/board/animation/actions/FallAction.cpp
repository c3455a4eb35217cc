/*
 * Feeds a falling piece its waypoints one at a time, first the spawn waypoints and then the route
 * cells. After an optional delay the piece receives this action as its route owner and calls back
 * for the next waypoint. Taking a route cell also moves the piece's attachment from its old cell
 * to the new one, so board occupancy follows the fall. The action ends when the piece reports its
 * route complete.
 */
#include "board/animation/actions/FallAction.h"

#include "app/App.h"
#include "app/flow/IGameStateProvider.h"
#include "audio/AudioEventList.h"
#include "audio/SoundManager.h"
#include "board/view/BoardProperties.h"
#include "engine/animation/Animator.h"
#include "engine/scene/SceneObject.h"

namespace Tessarine::View {

FallAction::FallAction(ViewBoard& board, IBoardEvent* fence, const Model::FallParameters& parameters)
    : GenericAction(board, fence), fallerModel(UseHandle(parameters.FallingPiece)),
      fallingFrom(UseHandle(parameters.FallingFrom))
{
}

// Stored nearest last, because TakeSpawnWaypoint takes from the back: an offset of 2 stores 0, 1,
// 2 and the piece passes 2, 1, 0. Indices without a waypoint are skipped.
void FallAction::SpawnAt(Model::ModelCell* spawner, int offset)
{
    preWaypoints.clear();
    const CellHandle cell = FromHandle(spawner);
    for (int index = 0; cell && index <= offset; ++index) {
        if (SpawnWaypoint* waypoint = cell->GetSpawnWaypoint(index)) {
            preWaypoints.push_back(Prepare(waypoint));
        }
    }
}

void FallAction::DelayBy(float share)
{
    // Without this call the delay keeps its initial value of 1.
    delay = BoardProperties::Instance()->DropMaxRandomDelay * share;
}

void FallAction::OnStart()
{
    Faller()->BeginMovement();
    if (delay <= 0) {
        GiveRoute();
    }
}

void FallAction::OnUpdate(float deltaTime)
{
    // With 0.03 left and a frame of 0.05, delay becomes -0.02 and the piece is moved on by 0.02.
    // It then stays at or below zero, so the route is given only once.
    if (delay > 0) {
        delay -= deltaTime;
        if (delay <= 0) {
            GiveRoute();
            // The rest of the frame, or pieces that are a little apart would start in step.
            Faller()->DoUpdate(-delay);
        }
    }
    if (teleportVisualizer) {
        teleportVisualizer->OnUpdate(deltaTime);
    }
}

void FallAction::OnFinish()
{
    if (const PieceHandle piece = Faller()) {
        piece->EndMovement();
        piece->DeRoute();
    }
}

void FallAction::GiveRoute()
{
    Faller()->RouteTo(FromHandle(fallingFrom).Get(), *this);
}

// False asks the piece to wait, as the next waypoint is not free yet. True with a null waypoint
// means that both lists are used up.
bool FallAction::AcquireNextWaypoint(IWaypoint*& waypoint)
{
    waypoint = nullptr;
    if (!preWaypoints.empty() || currentWaypoint < routeModel.size()) {
        waypoint = preWaypoints.empty() ? TakeRouteCell() : TakeSpawnWaypoint();
        if (!waypoint) {
            return false;
        }
    }
    PlayDropSoundOnce();
    return true;
}

IWaypoint* FallAction::TakeSpawnWaypoint()
{
    // Removed only after it has proved free, so a refused waypoint is offered again at the next
    // call.
    SpawnWaypoint* waypoint = preWaypoints.back();
    if (!waypoint->IsReadyForAction(this)) {
        return nullptr;
    }
    waypoint->BeginAction(this);
    preWaypoints.pop_back();
    return waypoint;
}

IWaypoint* FallAction::TakeRouteCell()
{
    Model::ModelCell* next = routeModel[currentWaypoint];
    if (!MayEnter(next)) {
        return nullptr;
    }
    next->BeginAction(this);
    ++currentWaypoint;

    const PieceHandle piece = Faller();
    const CellHandle cell = FromHandle(next);
    // The old cell must let go first; its Piece would otherwise keep MayEnter false for the pieces
    // behind.
    if (const CellHandle oldCell = piece->OwnerCell()) {
        oldCell->DetachPiece();
    }
    cell->AttachPiece(piece);
    // The starting cell is released once, when the piece has moved into its first route cell.
    // Clearing the pointer keeps later steps from releasing it again.
    if (fallingFrom && fallingFrom->CurrentAction() == this) {
        std::exchange(fallingFrom, nullptr)->ReleaseFromAction();
    }
    piece->MakeVisible();
    return cell.Get();
}

bool FallAction::MayEnter(const Model::ModelCell* cell) const
{
    // A cell is closed while it has no view, still holds a piece, or is in use by another action.
    const CellHandle view = FromHandle(cell);
    if (!view || view->Piece || !cell->IsReadyForAction(this)) {
        return false;
    }
    return !view->Fixture || !Model::ModelFixture::TestIsFrozen(view->Fixture->BehaviorDescriptors);
}

void FallAction::PlayDropSoundOnce()
{
    // The flag is set even when the game is over, so the sound is then skipped for good rather
    // than postponed.
    if (!std::exchange(hasStartedFalling, true) && !App::GameState().GameOver()) {
        Kestro::Audio::PlaySound(Kestro::Audio::AudioEventList::PLAY_GEM_DROP_START, Faller()->Owner());
    }
}

const IWaypoint* FallAction::EstimateUltimateDestination()
{
    return routeModel.empty() ? nullptr : FromHandle(routeModel.back()).Get();
}

void FallAction::OnRouteComplete()
{
    const PieceHandle piece = Faller();
    piece->MakeVisible();
    piece->ReplaceArtWithSpinnableArt();
    if (piece->SpinAnimController) {
        piece->SpinAnimController->SetTrigger("Land");
    }
    FinishAction();
}

void FallAction::OnActivateTeleport(IWaypoint* source, IWaypoint& destination)
{
    teleportVisualizer.emplace(source, destination);
}

} // namespace Tessarine::View
