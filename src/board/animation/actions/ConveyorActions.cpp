/*
 * Plays conveyor lanes as they step or turn round. A step records at construction where each cell
 * must end, reads at the start where its view stands, and slides between the two while the lanes'
 * own animation runs from BeginShuffle to EndShuffle. A turn hands the new direction to the lane's
 * view and waits for the event it gets back.
 */
#include "board/animation/actions/ConveyorActions.h"

#include "board/elements/conveyors/ShuffleGroup.h"
#include "board/elements/conveyors/ShuffleVisualization.h"
#include "engine/scene/SceneObject.h"

namespace Tessarine::View {

namespace {

// A parking place for cells that cross the seam, so that they are not seen sliding back over the
// whole lane.
constexpr Engine::Vec3 OUT_OF_SIGHT{2000, 2000, 2000};

} // namespace

ShuffleAction::ShuffleAction(ViewBoard& board, IBoardEvent* fence,
                             std::vector<Model::ShuffleNodeCollection*> steppedLanes)
    : GenericAction(board, fence), lanes(std::move(steppedLanes))
{
    for (const Model::ShuffleNodeCollection* lane : lanes) {
        const bool isReversed = lane->ShuffleDirection() == Model::ShuffleNode::Direction::Reverse;
        // The lanes must have stepped already, since a cell's goal is the node it is attached to
        // now. The goal is copied, so later steps do not alter this one.
        for (const Model::ShuffleNode* node : lane->Nodes()) {
            if (node->AttachedCell) {
                MoveEntry& move = moves.emplace_back();
                move.cell = UseHandle(node->AttachedCell);
                move.isTeleporting = isReversed ? node->ReverseTeleported : node->ForwardTeleported;
                move.slide.to = ViewCell::XYToTransition(node->X, node->Y);
            }
        }
    }
}

void ShuffleAction::OnStart()
{
    // Cells that went away between recording and start are dropped, as the loop below needs a view
    // for each.
    std::erase_if(moves, [this](const MoveEntry& move) { return IsGone(move.cell); });
    for (MoveEntry& move : moves) {
        move.slide.object = FromHandle(move.cell)->Owner();
        move.slide.from = PositionOf(move.cell);
    }
    if (!lanes.empty()) {
        // The first lane sets the time for all of them. Without lanes it stays 0 and the first
        // update ends the action.
        duration = board.ShuffleGroupFromHandle(lanes.front())->Visualization->GetShuffleDuration();
    }
    for (const Model::ShuffleNodeCollection* lane : lanes) {
        board.ShuffleGroupFromHandle(lane)->BeginShuffle();
    }
}

void ShuffleAction::OnUpdate(float deltaTime)
{
    elapsedTime += deltaTime;
    for (const MoveEntry& move : moves) {
        if (move.isTeleporting && move.slide.object) {
            move.slide.object->SetPosition(OUT_OF_SIGHT);
        } else {
            move.slide.Show(Progress(elapsedTime, duration));
        }
    }
    if (elapsedTime >= duration) {
        FinishAction();
    }
}

void ShuffleAction::OnFinish()
{
    // This also brings the parked cells back, straight to their goals.
    for (const MoveEntry& move : moves) {
        move.slide.Show(1);
    }
    for (const Model::ShuffleNodeCollection* lane : lanes) {
        board.ShuffleGroupFromHandle(lane)->EndShuffle();
    }
}

// The direction is copied now, so a later turn in the model does not change what this action
// shows.
ReverseShuffleDirectionAction::ReverseShuffleDirectionAction(ViewBoard& board, IBoardEvent* fence,
                                                             Model::ShuffleNodeCollection* lane)
    : GenericAction(board, fence), lane(lane), newShuffleDirection(lane->ShuffleDirection())
{
    UseHandles(lane->AttachedCells());
}

void ReverseShuffleDirectionAction::OnStart()
{
    turned = board.ShuffleGroupFromHandle(lane)->SetShuffleDirection(newShuffleDirection);
    board.DisableControl();
}

void ReverseShuffleDirectionAction::OnUpdate(float /*deltaTime*/)
{
    if (turned->IsFinished()) {
        FinishAction();
    }
}

} // namespace Tessarine::View
