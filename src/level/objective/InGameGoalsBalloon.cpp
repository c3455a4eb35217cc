/*
 * Writes the goals sentence into its label once, then decides in each update whether the balloon
 * leaves, stands still or plays on. The same obstacle has two effects: before the balloon has come
 * it holds the animation back, and afterwards it sends the balloon off. A tutorial can hold it but
 * does not send it away.
 */
#include "level/objective/InGameGoalsBalloon.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/flow/IGameStateProvider.h"
#include "app/localization/ILocalizer.h"
#include "board/view/BoardViewEvents.h"
#include "board/view/ViewBoard.h"
#include "engine/animation/Animator.h"
#include "engine/reflect/Fields.h"
#include "engine/ui/Label.h"
#include "level/input/BoardTouchControl.h"
#include "profile/achievements/AchievementToaster.h"
#include "tutorial/FUEHelper.h"
#include "ui/dialogs/LeavingPicture.h"

namespace Tessarine {
namespace {

/// What happens at its place, and needs to be seen.
bool IsInTheWay()
{
    // Without a touch control, the banner alone decides.
    const auto touch = BoardTouchControl::InstanceOrNull();
    return AchievementToaster::IsShowing() || (touch && touch->CurrentMode() == BoardTouchControl::Mode::Hammer);
}

} // namespace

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
    // A boost that needs no aim is used without being armed.
    App::EventManager().RegisterListenerForEvent<Events::BoostSpent>(this, [this](const auto& /*event*/) {
        // A boost spent before the balloon has come is ignored, so the sentence can still be read
        // later.
        if (HasCome()) {
            LeaveInMotion(Owner());
        }
    });
}

void InGameGoalsBalloon::OnUpdate()
{
    const bool isInTheWay = IsInTheWay();
    // A won level ends it even if it has not come yet.
    if (App::GameState().GameWon() || (isInTheWay && HasCome())) {
        LeaveInMotion(Owner());
        return;
    }
    if (const auto animator = Owner().Find<Engine::Animator>()) {
        // Speed 0 holds the animation where it is, and 1 lets it go on from there.
        animator->SetSpeed(isInTheWay || FUEHelper::IsTutorialShowing() ? 0.0f : 1.0f);
    }
}

} // namespace Tessarine
