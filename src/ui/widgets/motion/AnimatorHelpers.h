#pragma once

#include "engine/animation/Animator.h"

namespace Tessarine {

/// Keeps the animator beside it at real-time speed, as long as game time runs at all.
class AnimatorIgnoreTimeScale : public Engine::Component {
protected:
    void OnFirstRun() override { animator = Owner().Find<Engine::Animator>(); }
    void OnUpdate() override;

private:
    Engine::Handle<Engine::Animator> animator;
};

/// Starts an animation at a random point, so that its copies do not run in step.
class AnimationRandomOffset : public Engine::Component {
public:
    static void Describe(Engine::Fields<AnimationRandomOffset>& fields);

protected:
    void OnCreate() override;

private:
    Engine::Handle<Engine::Animator> animator;
    std::string startAnimName;
    /// A fraction of the animation's length.
    float maxOffset = 0;
};

/// Lets an animation event destroy an object: by default its own.
class DestroyAnimationEventHandler : public Engine::Component {
public:
    static void Describe(Engine::Fields<DestroyAnimationEventHandler>& fields);

    void DestroyAnimation();

private:
    Engine::Handle<Engine::SceneObject> destroyTarget;
};

} // namespace Tessarine
