/*
 * Fills a layout group with cells for the goals of a level, one frame after its own first frame.
 * The flag showOnlyTargets chooses between two forms: on, cells for the moves limits come first
 * and the goals keep what SetGoalItem shows; off, there are no moves cells and each goal cell gets
 * a coloured ratio of progress.
 */
#include "level/objective/ObjectiveStatusWidget.h"

#include "app/App.h"
#include "app/flow/ISceneNavigator.h"
#include "app/localization/ILocalizer.h"
#include "content/levels/GoalDescription.h"
#include "content/levels/LevelDescription.h"
#include "content/levels/LimitDescription.h"
#include "engine/reflect/Fields.h"
#include "engine/ui/Label.h"
#include "level/widgets/LimitCell.h"

namespace Tessarine {

void ObjectiveStatusWidget::Describe(Engine::Fields<ObjectiveStatusWidget>& fields)
{
    fields.Add("objectiveLayoutGroup", &ObjectiveStatusWidget::objectiveLayoutGroup);
    fields.Add("objectiveCellPrefab", &ObjectiveStatusWidget::objectiveCellPrefab);
    fields.Add("objectiveMetTextColor", &ObjectiveStatusWidget::objectiveMetTextColor);
    fields.Add("objectiveFailedTextColor", &ObjectiveStatusWidget::objectiveFailedTextColor);
    fields.Add("showOnlyTargets", &ObjectiveStatusWidget::showOnlyTargets);
}

Engine::Routine ObjectiveStatusWidget::BuildNextFrame()
{
    co_await Engine::NextFrame();
    // Asked only after the wait, so that a level set by the dialog in its first frame takes
    // precedence over the current one.
    if (!levelDescription) {
        levelDescription = App::SceneNavigator().CurrentLevel();
    }
    if (showOnlyTargets) {
        AddMovesCells();
    }
    AddGoalCells();
}

void ObjectiveStatusWidget::AddMovesCells()
{
    for (const LimitItem& item : levelDescription->Limits) {
        // Limits of another kind get no cell. The null also covers a template without a LimitCell.
        if (const auto cell = item.Limit->IsMovesLimit() ? AddCell() : nullptr) {
            cell->SetLimitItem(item);
        }
    }
}

void ObjectiveStatusWidget::AddGoalCells()
{
    for (const GoalItem& item : levelDescription->Goals) {
        if (const auto cell = AddCell()) {
            cell->SetGoalItem(item);
            if (!showOnlyTargets) {
                // Comes after SetGoalItem, so that the ratio is the last text written to Quantity.
                ShowProgress(*cell, *item.Goal);
            }
        }
    }
}

Engine::Handle<LimitCell> ObjectiveStatusWidget::AddCell() const
{
    return Instantiate(objectiveCellPrefab, objectiveLayoutGroup)->Find<LimitCell>();
}

void ObjectiveStatusWidget::ShowProgress(LimitCell& cell, const GoalDescription& goal) const
{
    const int have = goal.GetCompletedCounter();
    const int required = goal.InitialTarget;
    App::Localizer().UpdateTextWithLocalizedString(
        *cell.Quantity, ILocalizer::RATIO_DISPLAY,
        {{ILocalizer::HAVE, std::to_string(have)}, {ILocalizer::REQUIRED, std::to_string(required)}});
    // Reaching the target counts as met: 19 of 20 takes the failed colour, 20 of 20 the met one.
    cell.Quantity->SetColor(have < required ? objectiveFailedTextColor : objectiveMetTextColor);
}

} // namespace Tessarine
