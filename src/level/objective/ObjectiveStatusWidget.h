#pragma once

#include "engine/scene/SceneObject.h"

namespace Tessarine {

class GoalDescription;
class LevelDescription;
class LimitCell;

/// Lists a level's goals in cells: with how far the player has come, or as targets beside the moves allowed.
class ObjectiveStatusWidget : public Engine::Component {
public:
    static void Describe(Engine::Fields<ObjectiveStatusWidget>& fields);

    /// The level in play, unless the dialog that carries this sets another, at the latest in its own first frame.
    const LevelDescription* levelDescription = nullptr;

private:
    void OnFirstRun() override { StartRoutine(BuildNextFrame()); }
    Engine::Routine BuildNextFrame();
    void AddMovesCells();
    void AddGoalCells();
    /// False if the template is no LimitCell.
    Engine::Handle<LimitCell> AddCell() const;
    void ShowProgress(LimitCell& cell, const GoalDescription& goal) const;

    Engine::Handle<Engine::SceneObject> objectiveLayoutGroup;
    Engine::Handle<Engine::SceneObject> objectiveCellPrefab;
    Engine::Color objectiveMetTextColor;
    Engine::Color objectiveFailedTextColor;
    bool showOnlyTargets = false;
};

} // namespace Tessarine
