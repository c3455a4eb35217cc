/*
 * Declares the component that holds a reward's prefab, its copy and the canvas that fades.
 */
#pragma once

#include "engine/scene/SceneObject.h"

namespace Tessarine {

class FadeCanvasGroup;

/// Fades a reward's picture in, and plays its opening.
class RewardMoment : public Engine::Component {
public:
    static void Describe(Engine::Fields<RewardMoment>& fields);

    void LoadRewardMoment();
    void FadeIn();
    void FadeOut();
    void PlayOpenAnim();
    void StopParticles();

private:
    Engine::Handle<Engine::SceneObject> rewardPrefab;
    Engine::Handle<Engine::SceneObject> rewardContainer;
    Engine::Handle<FadeCanvasGroup> fadeCanvas;
    // Empty until LoadRewardMoment makes the copy, and replaced, not destroyed, if that is called
    // again.
    Engine::Handle<Engine::SceneObject> rewardInstance;
};

} // namespace Tessarine
