/*
 * Enters the tutorial's types in the engine's type registry, several to a call, as template
 * arguments.
 */
#include "map/tutorial/TutorialTypes.h"

#include "engine/reflect/TypeRegistry.h"
#include "map/tutorial/CellHighlightController.h"
#include "map/tutorial/DialogBubble.h"
#include "map/tutorial/DialogSequences.h"
#include "map/tutorial/FUEArrow.h"
#include "map/tutorial/FUEHelper.h"
#include "map/tutorial/FUEStatTracker.h"
#include "map/tutorial/intro/CinematicControllers.h"
#include "map/tutorial/scripts/BoostScripts.h"
#include "map/tutorial/scripts/FirstStepsScripts.h"
#include "map/tutorial/tooltips/FUEToolTips.h"
#include "map/tutorial/tooltips/TooltipDialog.h"

namespace Tessarine {

// The lists are fixed at compile time and nothing is kept here between calls. A new tutorial type
// has to be named in one of them, with its header included above, to be registered by this
// function.
void RegisterTutorialTypes(Engine::TypeRegistry& types)
{
    types.Add<DialogSequence, DialogSequenceList, DialogBubble, DialogBubbleSubLayout>();
    types.Add<FUEArrow, FUEArrowPointer, FUEHelper, FUEStatTracker, CellHighlightController>();
    types.Add<DialogSequenceController, SuperFirstLevelFUECustomScript, FUECustomScript_Level1_End>();
    types.Add<FUECustomScript_Map1, FUE_LockOldPower, FUE_Scrambler_Flame_SafeUnlock>();
    types.Add<IntroPage1Controller, IntroPage2Controller>();
    types.Add<FUEToolTips, TooltipDialog, TooltipText>();
}

} // namespace Tessarine
