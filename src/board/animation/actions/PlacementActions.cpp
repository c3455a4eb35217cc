/*
 * Creates the views of new pieces and fixtures when their action starts, and hands existing pieces
 * over to other cells. A constructor registers the cell with UseHandle but calls only Prepare for
 * a new piece or fixture; OnStart then creates the view, places it and calls BeginAction on the
 * model object. Filling and reparenting finish within OnStart, while a spawn at the bottom of its
 * stack goes on for a delay.
 */
#include "board/animation/actions/PlacementActions.h"

#include "board/view/BoardProperties.h"
#include "engine/animation/Animator.h"
#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"

namespace Tessarine::View {

namespace {

// Switches off the components of this type in the object and in its children, so art made of
// several parts is hidden as a whole.
template <class T>
void DisableAll(Engine::SceneObject& tree)
{
    for (const Engine::Handle<T>& component : tree.FindAllInChildren<T>()) {
        component->SetEnabled(false);
    }
}

// The parent comes first: the zero position is local, and so means the cell's centre only once the
// object hangs under the cell.
void CenterIn(ViewCell& cell, Engine::SceneObject& object)
{
    object.SetParent(cell.Owner(), Engine::Keep::Local);
    object.SetLocalPosition({});
}

} // namespace

// What these three make has no view until they start, so they queue on it without waiting for it.

FillPieceAction::FillPieceAction(ViewBoard& board, IBoardEvent* fence, const Model::ISpawnablePiece* kind,
                                 Model::ModelPiece* piece, Model::ModelCell* at)
    : GenericAction(board, fence), kind(kind), at(UseHandle(at)), piece(Prepare(piece))
{
}

void FillPieceAction::OnStart()
{
    const CellHandle cell = FromHandle(at);
    const PieceHandle view = ViewPiece::CreateAction(*kind, piece);
    CenterIn(*cell, view->Owner());
    cell->AttachPiece(view);
    // This comes after the view is created and attached, because until then the piece has nothing
    // on which an action could run.
    piece->BeginAction(this);
    FinishAction();
}

FillFixtureAction::FillFixtureAction(ViewBoard& board, IBoardEvent* fence, const Model::ISpawnableFixture* kind,
                                     Model::ModelFixture* fixture, Model::ModelCell* at)
    : GenericAction(board, fence), kind(kind), at(UseHandle(at)), fixture(Prepare(fixture))
{
}

void FillFixtureAction::OnStart()
{
    const CellHandle cell = FromHandle(at);
    const FixtureHandle view = ViewFixture::CreateAction(*kind, fixture);
    CenterIn(*cell, view->Owner());
    cell->AttachFixture(view);
    fixture->BeginAction(this);
    FinishAction();
}

SpawnPieceAction::SpawnPieceAction(ViewBoard& board, IBoardEvent* fence, const Model::ISpawnablePiece* kind,
                                   Model::ModelPiece* piece, Model::ModelCell* at, int spawnStack)
    : GenericAction(board, fence), kind(kind), at(UseHandle(at)), piece(Prepare(piece)), spawnStack(spawnStack),
      timeToWait(BoardProperties::Instance()->SpawnDelay)
{
}

// Unlike a fill, a spawn does not attach the piece to the cell. It leaves it unseen at the
// waypoint for its place in the stack, or at the cell itself if there is no such waypoint.
void SpawnPieceAction::OnStart()
{
    const CellHandle cell = FromHandle(at);
    const SpawnWaypoint* waypoint = cell->GetSpawnWaypoint(spawnStack);
    const PieceHandle view = ViewPiece::CreateAction(*kind, piece);
    view->EmergeFrom(cell->Position());
    Engine::SceneObject& object = view->Owner();
    object.SetPosition(waypoint ? waypoint->Position() : cell->Position());
    DisableAll<Engine::Renderer>(object);
    DisableAll<Engine::Animator>(object);
    piece->BeginAction(this);
    // Only stack place 0 keeps the action open for the delay. The pieces above it finish at once.
    if (spawnStack != 0) {
        FinishAction();
    }
}

void SpawnPieceAction::OnUpdate(float deltaTime)
{
    // With a SpawnDelay of 0.1 and frames of 0.04 the rest goes 0.06, 0.02, -0.02, so the action
    // finishes on the third update.
    timeToWait -= deltaTime;
    if (timeToWait < 0) {
        FinishAction();
    }
}

ReparentAction::ReparentAction(ViewBoard& board, IBoardEvent* fence, PieceMoveMap moves)
    : GenericAction(board, fence), modelMoveMap(std::move(moves))
{
    for (const auto& [cell, piece] : modelMoveMap) {
        UseHandle(cell);
        UseHandle(piece);
    }
}

void ReparentAction::OnStart()
{
    // Every piece leaves its old cell before any piece enters a new one. If two pieces traded
    // cells in a single pass, the first would enter the second's cell, and detaching the second
    // would then throw the first out again. A piece without a cell has nothing to leave.
    for (const auto& [cell, piece] : modelMoveMap) {
        if (const CellHandle oldCell = FromHandle(piece)->OwnerCell()) {
            oldCell->DetachPiece();
        }
    }
    for (const auto& [cell, piece] : modelMoveMap) {
        FromHandle(cell)->AttachPiece(FromHandle(piece));
    }
    FinishAction();
}

} // namespace Tessarine::View
