/*
 * Starts animations that clouds and buttercups run themselves, or lends objects to a callback, and
 * keeps the action open until that work is over. The constructors queue the action on the objects
 * involved, OnStart looks up the views and sets them going, and OnUpdate polls for completion. The
 * lending action has nothing to poll: its callback decides when it ends.
 */
#include "board/animation/actions/ElementActions.h"

#include "app/App.h"
#include "audio/AudioEventList.h"
#include "audio/SoundManager.h"
#include "board/elements/clouds/CellGroup.h"
#include "board/elements/clouds/GroupAnchor.h"
#include "board/elements/fixtures/ButtercupFixture.h"
#include "board/model/structures/CloudNodeCollection.h"
#include "engine/scene/SceneObject.h"
#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"

namespace Tessarine::View {

AnchorGroupAction::AnchorGroupAction(ViewBoard& board, IBoardEvent* fence,
                                     const Model::AnchorGroupParameters& parameters)
    : GenericAction(board, fence), parameters(parameters)
{
    // Queues on the cloud's active cells, so the move waits until they are free and holds them
    // until it lands.
    UseHandles(parameters.CellCollection->ActiveCells());
}

void AnchorGroupAction::OnStart()
{
    group = board.CellGroupFromHandle(parameters.CellCollection);
    if (Kestro::Audio::SoundManager* sound = App::SoundManager()) {
        sound->EndCloudDrag(group->Owner());
    }
    group->MoveToAnchor(board.CellGroupAnchorFromHandle(parameters.Anchor));
}

void AnchorGroupAction::OnUpdate(float /*deltaTime*/)
{
    if (group->ActionFinished()) {
        FinishAction();
    }
}

void AnchorGroupAction::OnFinish()
{
    Kestro::Audio::PlaySound(Kestro::Audio::AudioEventList::PLAY_CLOUD_MOVE_LAND, group->Owner());
    Profile().SetHasMovedClouds(true);
}

GetBoardAction::GetBoardAction(ViewBoard& board, IBoardEvent* fence, const std::vector<IViewActionSource*>& targets,
                               GetBoardStartDelegate onStartAction)
    : ViewAction(board.Scheduler(), fence), board(board), targets(PrepareAll(targets)),
      onStartAction(std::move(onStartAction))
{
}

bool GetBoardAction::ViewIsReady() const
{
    return std::ranges::all_of(targets, [this](const auto* target) { return target->IsReadyForAction(this); });
}

void GetBoardAction::OnStart()
{
    // The borrower may keep this longer than the level lasts.
    const auto giveBack = [this, owner = board] {
        // The board owns the arena that holds this action, so the handle must be tested before any
        // member is touched. The IsActive test makes a late or repeated call harmless.
        if (owner && IsActive()) {
            FinishAction();
        }
    };
    // False means that nothing was borrowed. OnUpdate is empty, so without this call the action
    // would never end.
    if (!onStartAction(this, giveBack)) {
        giveBack();
    }
}

ButtercupCapturePieceAction::ButtercupCapturePieceAction(ViewBoard& board, IBoardEvent* fence,
                                                         Model::ModelCell* buttercupLocation,
                                                         CaptureDirection captureDirection)
    : GenericAction(board, fence), buttercupLocation(UseHandle(buttercupLocation)), captureDirection(captureDirection)
{
    // The neighbour that the petal reaches for is held as well, so nothing else can act on it
    // during the capture. UseHandle skips a null cell.
    UseHandle(CaptureDirectionToModelCell(*buttercupLocation, captureDirection));
}

void ButtercupCapturePieceAction::OnStart()
{
    buttercupAnim = FromHandle(buttercupLocation)->Owner().FindInChildren<ButtercupAnimController>();
    if (buttercupAnim) {
        buttercupAnim->PlayCapturePetal(captureDirection);
    }
}

void ButtercupCapturePieceAction::OnUpdate(float /*deltaTime*/)
{
    // Without a controller there is no animation to wait for, and the action finishes at its first
    // update instead of blocking its cells.
    if (!buttercupAnim || buttercupAnim->IsCapturePetalComplete()) {
        FinishAction();
    }
}

void CloseButtercupAction::OnStart()
{
    buttercupAnim = FromHandle(buttercupLocation)->Owner().FindInChildren<ButtercupAnimController>();
    if (buttercupAnim) {
        buttercupAnim->PlayCloseButtercup();
    }
}

void CloseButtercupAction::OnUpdate(float /*deltaTime*/)
{
    if (!buttercupAnim || buttercupAnim->IsButtercupClosed()) {
        FinishAction();
    }
}

} // namespace Tessarine::View
