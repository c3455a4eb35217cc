#include "level/objective/InGameGoalsBalloon.h"

#include "app/App.h"
#include "app/flow/IGameStateProvider.h"
#include "app/localization/ILocalizer.h"
#include "board/view/ViewBoard.h"
#include "engine/animation/Animator.h"
#include "engine/reflect/Fields.h"
#include "engine/ui/Label.h"
#include "tutorial/FUEHelper.h"
#include "ui/dialogs/LeavingPicture.h"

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

void InGameGoalsBalloon::OnUpdate()
{
    if (App::GameState().GameWon()) {
        LeaveInMotion(Owner());
        return;
    }
    if (const auto animator = Owner().Find<Engine::Animator>()) {
        animator->SetSpeed(FUEHelper::IsTutorialShowing() ? 0.0f : 1.0f);
    }
}

} // namespace Tessarine
