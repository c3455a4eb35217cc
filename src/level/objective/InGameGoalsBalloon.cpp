#include "level/objective/InGameGoalsBalloon.h"

#include "app/App.h"
#include "app/localization/ILocalizer.h"
#include "board/view/ViewBoard.h"
#include "engine/reflect/Fields.h"
#include "engine/ui/Label.h"

namespace Tessarine {

void InGameGoalsBalloon::Describe(Engine::Fields<InGameGoalsBalloon>& fields)
{
    fields.Add("GoalsLabel", &InGameGoalsBalloon::GoalsLabel);
}

void InGameGoalsBalloon::OnFirstRun()
{
    const auto board = View::ViewBoard::InstanceOrNull();
    if (board && board->TheLevelDescription) {
        App::Localizer().UpdateTextWithString(*GoalsLabel, board->TheLevelDescription->GenerateGoalsAndLimitsString());
    }
}

} // namespace Tessarine
