#pragma once

#include "engine/core/Handle.h"

#include <vector>

namespace Engine {
class SceneObject;
} // namespace Engine

namespace Tessarine {

class AutoPlayTarget;

/// What the automatic player can press, by group. Only the newest group counts, since it covers the others.
class TargetSets {
public:
    void Add(AutoPlayTarget& target);
    void Remove(AutoPlayTarget& target);
    bool IsEmpty() const { return sets.empty(); }

    /// Presses one target of the newest group, chosen by weight. If that one is switched off, another.
    void ClickOne() const;

private:
    struct TargetSet {
        float TotalSelectionWeight() const;

        Engine::Handle<Engine::SceneObject> GroupParent;
        /// By ascending weight.
        std::vector<Engine::Handle<AutoPlayTarget>> AutoPlayTargets;
    };

    std::vector<TargetSet> sets;
};

} // namespace Tessarine
