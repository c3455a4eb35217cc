#pragma once

#include "engine/scene/Component.h"

namespace Engine {
class Animator;
class Label;
} // namespace Engine

namespace Tessarine::Map {

/// Slides onto the map and counts off one of the levels that are left until crafting opens: each of them once, and only
/// where nothing covers the map.
class CountdownToaster : public Engine::Component {
public:
    static void Describe(Engine::Fields<CountdownToaster>& fields);

    static int GetCurrentPlayerLevel();
    int GetLevelsRemaining() const { return FinalUnlockLevel - GetCurrentPlayerLevel(); }

protected:
    void OnFirstRun() override;

private:
    Engine::Routine StartAfterDelay();
    void ChangeTheNumber();

    float animationDelayTime = 1.5f;
    int StartLevelShowToaster = 5;
    int FinalUnlockLevel = 18;
    Engine::Handle<Engine::Animator> anim;
    Engine::Handle<Engine::Label> Counter;
};

} // namespace Tessarine::Map
