/*
 * Adds the classes of a level's HUD, objectives and dialogs to the type registry. They are passed
 * as template arguments, so each one's header has to be included here.
 */
#include "level/LevelFlowTypes.h"

#include "engine/reflect/TypeRegistry.h"
#include "level/dialogs/DialogStars.h"
#include "level/dialogs/ObjectiveBanner.h"
#include "level/dialogs/SettingsLevelDialog.h"
#include "level/dialogs/StarMultiplierAnimator.h"
#include "level/dialogs/WinPostGameDialog.h"
#include "level/hud/LastHurrahSequence.h"
#include "level/hud/LevelHUD.h"
#include "level/hud/TimeLimitDisplay.h"
#include "level/hud/WorldSpaceUIHelper.h"
#include "level/objective/CounterDisplay.h"
#include "level/objective/InGameGoalsBalloon.h"
#include "level/objective/ObjectiveAnimation.h"
#include "level/objective/ObjectiveStatusWidget.h"
#include "level/positive/PositiveThoughtsInteraction.h"

namespace Tessarine {

void RegisterLevelFlowTypes(Engine::TypeRegistry& types)
{
    // One call for each folder: hud, objective, dialogs and positive. A new class needs its
    // include and a place in one of them.
    types.Add<LevelHUD, TimeLimitDisplay, WorldSpaceUIHelper, LastHurrahSequence>();
    types.Add<ObjectiveAnimation, ObjectiveStatusWidget, InGameGoalsBalloon, CounterDisplay>();
    types.Add<ObjectiveBanner, SettingsLevelDialog, WinPostGameDialog, DialogStars, StarMultiplierAnimator>();
    types.Add<PositiveThoughtsInteraction>();
}

} // namespace Tessarine
