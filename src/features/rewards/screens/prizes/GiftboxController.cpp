/*
 * Drives a gift box through its states and times the reward's own reveal to follow the lid.
 * LoadContent has to come first: it makes the box, loads the optional reward moment and settles on
 * IdleClosed, and SetState then turns each later state into an animation or a particle stop. An
 * initial state other than None makes the controller do this by itself on its first run.
 */
#include "features/rewards/screens/prizes/GiftboxController.h"

#include "engine/particles/ParticleSystem.h"
#include "ui/widgets/RewardMoment.h"
#include "ui/widgets/UIUtils.h"

namespace Tessarine {

void GiftboxWidget::Describe(Engine::Fields<GiftboxWidget>& fields)
{
    fields.Add("sparkles", &GiftboxWidget::sparkles);
    fields.Add("giftboxAnimator", &GiftboxWidget::giftboxAnimator);
}

void GiftboxWidget::PlayAnimation(std::string_view name)
{
    if (giftboxAnimator && !name.empty()) {
        giftboxAnimator->Play(name);
    }
}

void GiftboxWidget::StopParticles()
{
    sparkles->Stop();
}

void GiftboxController::Describe(Engine::Fields<GiftboxController>& fields)
{
    fields.Add("rewardMoment", &GiftboxController::rewardMoment);
    fields.Add("giftboxPrefab", &GiftboxController::giftboxPrefab);
    fields.Add("animSortingLayerName", &GiftboxController::animSortingLayerName);
    fields.Add("animSortingOrder", &GiftboxController::animSortingOrder);
    fields.Add("initialState", &GiftboxController::initialState);
}

void GiftboxController::OnFirstRun()
{
    if (initialState != GiftboxState::None) {
        // LoadContent ends by setting IdleClosed, so the initial state has to be applied after it
        // or it would be overwritten.
        LoadContent();
        SetState(initialState);
    }
}

void GiftboxController::LoadContent()
{
    // A second call keeps the box it already has, but still puts it back to IdleClosed.
    if (giftboxPrefab && !giftbox) {
        giftbox = Instantiate(giftboxPrefab, Owner());
        giftbox->Owner().SetLayerRecursively(Owner().Layer());
        giftbox->Owner().SetLocalScale(1);
        UIUtils::SetSpriteRenderLayerOnChildren(giftbox->Owner(), animSortingLayerName, animSortingOrder, true);
    }
    if (rewardMoment) {
        rewardMoment->LoadRewardMoment();
    }
    SetState(GiftboxState::IdleClosed);
}

void GiftboxController::SetState(GiftboxState state)
{
    // The state is recorded even without a box, but nothing replays it once the box exists.
    currentState = state;
    if (!giftbox) {
        return;
    }
    switch (state) {
    case GiftboxState::None:
        break;
    case GiftboxState::IdleClosed:
        giftbox->PlayIdle();
        break;
    case GiftboxState::ReadyToCollect:
        giftbox->PlayReady();
        break;
    case GiftboxState::OpenBox:
        Open();
        break;
    case GiftboxState::Remove:
        Remove();
        break;
    }
}

void GiftboxController::Open()
{
    giftbox->PlayOpen();
    if (rewardMoment) {
        // The reward waits 2 seconds from the start of the opening animation, so that it does not
        // appear over a closed box.
        CallAfter(OpenAnimRevealTime, [this] { rewardMoment->PlayOpenAnim(); });
    }
}

void GiftboxController::Remove()
{
    // The box itself stays in the scene, and only particles are stopped.
    giftbox->StopParticles();
    if (rewardMoment) {
        rewardMoment->StopParticles();
    }
}

} // namespace Tessarine
