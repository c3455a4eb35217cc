/*
 * Makes a copy of the reward prefab in its container, fades the canvas in or out and plays the
 * opening on the copy. LoadRewardMoment has to come before PlayOpenAnim, which does nothing
 * without a copy.
 */
#include "ui/widgets/RewardMoment.h"

#include "engine/animation/Animator.h"
#include "engine/particles/ParticleSystem.h"
#include "ui/dialogs/LeavingPicture.h"
#include "ui/widgets/UIUtils.h"
#include "ui/widgets/motion/FadeCanvasGroup.h"

namespace Tessarine {
namespace {

constexpr const char* OPEN_STATE = "RewardMomentOpen";

} // namespace

void RewardMoment::Describe(Engine::Fields<RewardMoment>& fields)
{
    fields.Add("rewardPrefab", &RewardMoment::rewardPrefab);
    fields.Add("rewardContainer", &RewardMoment::rewardContainer);
    fields.Add("fadeCanvas", &RewardMoment::fadeCanvas);
}

void RewardMoment::LoadRewardMoment()
{
    // The fade below runs even when either of these is unset and no copy is made.
    if (rewardPrefab && rewardContainer) {
        rewardInstance = UIUtils::InstantiatePrefab(rewardPrefab, rewardContainer);
    }
    FadeIn();
}

void RewardMoment::FadeIn()
{
    if (fadeCanvas) {
        fadeCanvas->FadeIn();
    }
}

void RewardMoment::FadeOut()
{
    if (fadeCanvas) {
        fadeCanvas->FadeOut();
    }
}

void RewardMoment::PlayOpenAnim()
{
    if (const auto animator = rewardInstance ? rewardInstance->FindInChildren<Engine::Animator>() : nullptr) {
        // If the opening is already in progress or still in its state, a picture of the present
        // look is left behind before Play is called again.
        if (animator->IsInState(OPEN_STATE)) {
            LeavingPicture::Of(*rewardInstance);
        }
        animator->Play(OPEN_STATE);
    }
}

void RewardMoment::StopParticles()
{
    for (const auto& particles : Owner().FindAllInChildren<Engine::ParticleSystem>()) {
        particles->Stop();
    }
}

} // namespace Tessarine
