/*
 * Adds the tutorial's component types to the engine's type registry in one call: sequences and
 * bubbles, pointers and helpers, the shade with its lifted objects, the sequence scripts, the
 * intro pages and the tooltips.
 */
#include "tutorial/TutorialTypes.h"

#include "engine/reflect/TypeRegistry.h"
#include "tutorial/CellHighlightController.h"
#include "tutorial/DialogBubble.h"
#include "tutorial/DialogSequences.h"
#include "tutorial/FUEArrow.h"
#include "tutorial/FUEHelper.h"
#include "tutorial/FUEStatTracker.h"
#include "tutorial/LessonShade.h"
#include "tutorial/LiftedObjects.h"
#include "tutorial/intro/CinematicControllers.h"
#include "tutorial/scripts/BoostScripts.h"
#include "tutorial/scripts/EndingScript.h"
#include "tutorial/scripts/FirstStepsScripts.h"
#include "tutorial/tooltips/FUEToolTips.h"
#include "tutorial/tooltips/TooltipDialog.h"

namespace Tessarine {

void RegisterTutorialTypes(Engine::TypeRegistry& types)
{
    types.Add<DialogSequence, DialogSequenceList, DialogBubble, DialogBubbleSubLayout>();
    types.Add<FUEArrow, FUEArrowPointer, FUEHelper, FUEStatTracker, CellHighlightController>();
    types.Add<LessonShade, Dimmer, LiftedObjects>();
    // DialogSequenceController is registered itself, beside the scripts that derive from it.
    // CinematicControllerBase is not: only its two pages are in the list below.
    types.Add<DialogSequenceController, SuperFirstLevelFUECustomScript, FUECustomScript_Level1_End>();
    types.Add<FUECustomScript_Map1, FUE_LockOldPower, FUE_Scrambler_Flame_SafeUnlock, EndingScript>();
    types.Add<IntroPage1Controller, IntroPage2Controller>();
    types.Add<FUEToolTips, TooltipDialog, TooltipText>();
}

} // namespace Tessarine
