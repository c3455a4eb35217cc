#pragma once

#include "engine/scene/Component.h"

namespace Engine {
class Animator;
}

namespace Tessarine::Map {

/// The clouds that sweep over the screen while one island gives way to another.
class IslandTransition : public Engine::Component {
public:
    static void Describe(Engine::Fields<IslandTransition>& fields);

    void NextIsland();
    void PreviousIsland();
    /// Lets the clouds blow over, and destroys them.
    void Dismiss();

private:
    static constexpr const char* NextAnimationName = "Next";
    static constexpr const char* PreviousAnimationName = "Previous";

    void OnBlownOver();

    Engine::Handle<Engine::Animator> animator;
};

} // namespace Tessarine::Map
