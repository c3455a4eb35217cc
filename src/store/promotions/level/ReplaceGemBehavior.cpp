/*
 * Swaps plain gems for an event's gem at creation and sends the destroyed ones flying to a target
 * in the scene. While active, it answers three static hooks: one exchanges the piece about to be
 * created, one overrides the descriptor of a piece, and one gives the event's piece for its
 * descriptor. Creation and override share the test in IsReplaceable, so special pieces stay as
 * they are in both. The connected board reports destroyed pieces, and those with the new
 * descriptor start the flight.
 */
#include "store/promotions/level/ReplaceGemBehavior.h"

#include "app/App.h"
#include "app/flow/IGameStateProvider.h"
#include "board/model/ModelBoard.h"
#include "board/model/ModelCell.h"
#include "board/model/ModelPiece.h"
#include "board/model/spawning/PieceDefinition.h"
#include "board/view/ViewBoard.h"
#include "board/view/ViewPiece.h"
#include "board/view/feedback/ViewBlingActionFactory.h"
#include "content/descriptors/Descriptors.h"
#include "engine/render/Sprite.h"

namespace Tessarine {
namespace {

/// Such a piece would lose what it is good for, or what the level asks of it, as an event's gem.
bool IsMoreThanAGem(const DescriptorSet& descriptors)
{
    using D = Descriptors;
    // One of these is enough to rule a piece out: a gem of the target colour that also has
    // dFlameGem stays what it is.
    const std::array kinds{D::dCrafting(), D::dButterfly(), D::dDeadButterfly(),     D::dFlameGem(),
                           D::dStarGem(),  D::dMoustache(), D::dDiagonalDetonator(), D::dRaindeerDamage(),
                           D::dBomb(),     D::dGoal()};
    return std::ranges::any_of(kinds, [&](const Descriptor* kind) { return descriptors.Contains(kind); });
}

} // namespace

void ReplaceGemBehavior::Describe(Engine::Fields<ReplaceGemBehavior>& fields)
{
    fields.Add("targetDescriptor", &ReplaceGemBehavior::targetDescriptor);
    fields.Add("newDescriptor", &ReplaceGemBehavior::newDescriptor);
    fields.Add("newPiece", &ReplaceGemBehavior::newPiece);
    fields.Add("blingTargetTag", &ReplaceGemBehavior::blingTargetTag);
    fields.Add("blingPiece", &ReplaceGemBehavior::blingPiece);
    fields.Add("blingEffect", &ReplaceGemBehavior::blingEffect);
}

void ReplaceGemBehavior::Activate(const std::string& /*eventName*/)
{
    // Built once and then kept through later activations. Building it again would destroy the
    // object that existing views still point at.
    if (newPiece && !replacement) {
        replacement.emplace(*newPiece);
    }
    Model::ModelBoard::OnBeginCreatePiece().Add(this, &ReplaceGemBehavior::OnBeginCreatePiece);
    Model::ModelCell::GetOverrideDescriptor().Add(this, &ReplaceGemBehavior::GetOverrideDescriptor);
    View::ViewPiece::OnGetPromotionGem().Add(this, &ReplaceGemBehavior::OnGetPromotionGem);
    App::GameState().OnGameplayConnect.Add(this, &ReplaceGemBehavior::OnGameplayConnect);
    App::GameState().OnGameplayDisconnect.Add(this, [this](View::ViewBoard&) { Disconnect(); });
}

void ReplaceGemBehavior::Deactivate()
{
    Model::ModelBoard::OnBeginCreatePiece().RemoveAll(this);
    Model::ModelCell::GetOverrideDescriptor().RemoveAll(this);
    View::ViewPiece::OnGetPromotionGem().RemoveAll(this);
    App::GameState().OnGameplayConnect.RemoveAll(this);
    App::GameState().OnGameplayDisconnect.RemoveAll(this);
    Disconnect();
}

bool ReplaceGemBehavior::IsReplaceable(const DescriptorSet& descriptors) const
{
    // Without a target descriptor nothing is replaceable.
    return targetDescriptor && descriptors.Contains(targetDescriptor) && !IsMoreThanAGem(descriptors);
}

const Model::ISpawnablePiece* ReplaceGemBehavior::OnBeginCreatePiece(const Model::ISpawnablePiece* spawnable)
{
    // Exactly one match descriptor is required, so a piece that matches as several kinds, or as
    // none, passes through unchanged. So does every piece if no newPiece was set, since there is
    // no replacement then.
    const bool isReplaced = spawnable && replacement && spawnable->MatchDescriptors().size() == 1 &&
                            IsReplaceable(DescriptorSet(spawnable->BehaviorDescriptors()));
    // The address points into this behaviour's own member, so the behaviour has to outlive the
    // pieces made from it.
    return isReplaced ? &*replacement : spawnable;
}

const Descriptor* ReplaceGemBehavior::GetOverrideDescriptor(const Model::ModelPiece& piece) const
{
    // Null stands for no override. Unlike the creation hook, this looks only at the descriptors,
    // not at the number of match descriptors.
    return IsReplaceable(piece.BehaviorDescriptors) ? newDescriptor : nullptr;
}

const Model::ISpawnablePiece* ReplaceGemBehavior::OnGetPromotionGem(const Descriptor* descriptor) const
{
    return descriptor == newDescriptor ? newPiece : nullptr;
}

void ReplaceGemBehavior::OnGameplayConnect(View::ViewBoard& connected)
{
    board = connected;
    board->Model().OnDestroyPieceDescriptors.Add(this, &ReplaceGemBehavior::OnPieceDestroyed);
}

void ReplaceGemBehavior::Disconnect()
{
    // Emptying the member first makes a repeated call harmless, as when Deactivate follows a
    // disconnect.
    if (const auto connected = std::exchange(board, {})) {
        connected->Model().OnDestroyPieceDescriptors.RemoveAll(this);
    }
}

void ReplaceGemBehavior::OnPieceDestroyed(Model::ModelCell* cell, const DescriptorSet& descriptors,
                                          Model::ModelPiece* /*piece*/, IBoardEvent* why)
{
    // Looked up before the test below, since the target may not have existed, or may have been
    // inactive, when the last piece was destroyed.
    FindBlingTarget();
    if (blingTarget && blingEffect && newPiece && newDescriptor && descriptors.Contains(newDescriptor)) {
        board->BlingActionFactory().CreateCollectBlingAction(why, *cell, blingTarget, blingPiece, blingEffect);
    }
}

void ReplaceGemBehavior::FindBlingTarget()
{
    // An active target is kept, which spares a search by tag for each destroyed piece. An inactive
    // one is searched for again.
    if (blingTargetTag.empty() || (blingTarget && blingTarget->IsActiveInHierarchy())) {
        return;
    }
    // Child(0) needs at least one child. If the search fails, the previous target stays.
    if (const auto anchor = Engine::FindObjectWithTag(blingTargetTag); anchor && anchor->ChildCount() > 0) {
        blingTarget = anchor->Child(0);
    }
}

} // namespace Tessarine
