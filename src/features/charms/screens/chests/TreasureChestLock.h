#pragma once

#include "engine/scene/SceneObject.h"
#include "features/charms/chests/TreasureChestInstance.h"

namespace Engine {
class Animator;
class Image;
class Sprite;
} // namespace Engine

namespace Tessarine {

/// Waits until the state that the animator has just been told to play is over.
Engine::Routine WaitForCurrentAnimation(Engine::Handle<Engine::Animator> animator);

/// The lock of a chest. Its picture tells how many keys it still wants.
class TreasureChestLock : public Engine::Component {
public:
    static void Describe(Engine::Fields<TreasureChestLock>& fields);

    void SetLockSprite(Engine::Sprite* sprite);
    Engine::RoutineHandle PlayKeyAnimation() { return Play(LockAnimationStates::Receive_Key); }
    Engine::RoutineHandle PlayUnlockAnimation() { return Play(LockAnimationStates::Unlocking); }

private:
    Engine::RoutineHandle Play(LockAnimationStates state);

    Engine::Handle<Engine::Image> lockImage;
    Engine::Handle<Engine::Animator> animator;
};

} // namespace Tessarine
