/*
 * Three independent components: one cancels the time scale out of an animator's speed, one starts
 * playback at a random offset, and one destroys an object when its method is called.
 */
#include "ui/widgets/motion/AnimatorHelpers.h"

#include "engine/scene/Time.h"
#include "engine/util/Random.h"

namespace Tessarine {

void AnimatorIgnoreTimeScale::OnUpdate()
{
    // At scale 0.5 the speed becomes 2, and the product is 1. At scale 0 there is nothing to
    // divide by, so the animator keeps its last speed.
    if (Engine::Time::Scale() > 0) {
        animator->SetSpeed(1 / Engine::Time::Scale());
    }
}

void AnimationRandomOffset::Describe(Engine::Fields<AnimationRandomOffset>& fields)
{
    fields.Add("animator", &AnimationRandomOffset::animator);
    fields.Add("startAnimName", &AnimationRandomOffset::startAnimName);
    fields.Add("maxOffset", &AnimationRandomOffset::maxOffset);
}

void AnimationRandomOffset::OnCreate()
{
    animator->Play(startAnimName, Engine::Animator::ANY_LAYER, Engine::Random::Range(0.0f, maxOffset));
}

void DestroyAnimationEventHandler::Describe(Engine::Fields<DestroyAnimationEventHandler>& fields)
{
    fields.Add("destroyTarget", &DestroyAnimationEventHandler::destroyTarget);
    fields.Method("DestroyAnimation", &DestroyAnimationEventHandler::DestroyAnimation);
}

void DestroyAnimationEventHandler::DestroyAnimation()
{
    if (!destroyTarget) {
        destroyTarget = Owner();
    }
    Engine::Destroy(destroyTarget);
}

} // namespace Tessarine
