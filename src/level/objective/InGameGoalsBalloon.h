#pragma once

#include "engine/scene/SceneObject.h"

namespace Engine {
class Label;
}

namespace Tessarine {

/// Says in one sentence what the level on the board asks for. It lets a tutorial speak first, and leaves early for a
/// boost, for an achievement's banner, or if the level is won.
class InGameGoalsBalloon : public Engine::Component {
public:
    static void Describe(Engine::Fields<InGameGoalsBalloon>& fields);

private:
    void OnFirstRun() override;
    void OnUpdate() override;

    /// Not before that, or nobody would have read it.
    bool HasCome() const { return Owner().LocalScale().x > 0; }

    Engine::Handle<Engine::Label> GoalsLabel;
};

} // namespace Tessarine
