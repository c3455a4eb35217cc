#pragma once

#include "engine/core/Handle.h"

#include <vector>

namespace Engine {
class SceneObject;
} // namespace Engine

namespace Tessarine {

class AutoPlayTarget;

/// What the automatic player can press, by group. The newest group usually covers the others.
class TargetSets {
public:
    void Add(AutoPlayTarget& target);
    void Remove(AutoPlayTarget& target);
    bool IsEmpty() const { return sets.empty(); }

    /// Presses one target of the newest group, chosen by weight. If that one is switched off, another.
    /// When nothing has come of it several times, the group is itself covered, and an older one has its turn.
    void ClickOne();

private:
    struct TargetSet {
        float TotalSelectionWeight() const;

        Engine::Handle<Engine::SceneObject> GroupParent;
        /// By ascending weight.
        std::vector<Engine::Handle<AutoPlayTarget>> AutoPlayTargets;
    };

    const TargetSet& SetInTurn() const;

    std::vector<TargetSet> sets;
    /// Since a target last came or went.
    std::size_t pressesInVain = 0;
};

} // namespace Tessarine
