#pragma once

#include "engine/scene/SceneObject.h"

namespace Engine {
class Label;
}

namespace Tessarine {

/// Says in one sentence what the level on the board asks for. It lets a tutorial speak first, and leaves
/// early if the level is won.
class InGameGoalsBalloon : public Engine::Component {
public:
    static void Describe(Engine::Fields<InGameGoalsBalloon>& fields);

private:
    void OnFirstRun() override;
    void OnUpdate() override;

    Engine::Handle<Engine::Label> GoalsLabel;
};

} // namespace Tessarine
