#pragma once

#include "engine/scene/SceneObject.h"

namespace Tessarine {

class Descriptor;
class LevelDescription;

/// A picture for the levels whose only goal counts one kind of thing.
struct ObjectiveAnimationMapping {
    static void Describe(Engine::Fields<ObjectiveAnimationMapping>& fields);

    Descriptor* descriptor = nullptr;
    Engine::Handle<Engine::SceneObject> uniqueVisualization;
};

/// Shows a level's goals as icons, without numbers.
class ObjectiveAnimation : public Engine::Component {
public:
    static void Describe(Engine::Fields<ObjectiveAnimation>& fields);

    /// The dialog that carries this sets it, at the latest in its own first frame.
    const LevelDescription* levelDescription = nullptr;

private:
    void OnFirstRun() override { StartRoutine(BuildNextFrame()); }
    Engine::Routine BuildNextFrame();
    void BuildObjectives();
    ObjectHandle FindUniqueVisualization() const;

    ObjectHandle iconPrefab;
    /// Of two for one descriptor, the later counts.
    std::vector<ObjectiveAnimationMapping> soloObjectiveUniqueSprites;
    /// The layout for n icons is at n - 1. Its children are their places.
    std::vector<ObjectHandle> layoutConfigs;
};

} // namespace Tessarine
