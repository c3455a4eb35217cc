#pragma once

#include "engine/scene/SceneObject.h"

namespace Engine {
class Animator;
class Label;
} // namespace Engine

namespace Tessarine {

/// A number that a promotion adds to the level's HUD, and that the board counts up.
class CounterDisplay : public Engine::Component {
public:
    static void Describe(Engine::Fields<CounterDisplay>& fields);

    void IncrementCounter(int delta);
    /// Shows 0, without the animation.
    void ResetCounter();

private:
    void ShowValue();

    Engine::Handle<Engine::Label> numberText;
    Engine::Handle<Engine::Animator> displayAnimator;
    int counterValue = 0;
};

} // namespace Tessarine
