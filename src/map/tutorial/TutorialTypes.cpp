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

void RegisterTutorialTypes(Engine::TypeRegistry& types)
{
    types.Add<DialogSequence>();
    types.Add<DialogSequenceList>();
    types.Add<DialogBubble>();
    types.Add<DialogBubbleSubLayout>();
    types.Add<FUEArrow>();
    types.Add<FUEArrowPointer>();
    types.Add<FUEHelper>();
    types.Add<FUEStatTracker>();
    types.Add<CellHighlightController>();

    types.Add<DialogSequenceController>();
    types.Add<SuperFirstLevelFUECustomScript>();
    types.Add<FUECustomScript_Level1_End>();
    types.Add<FUECustomScript_Map1>();
    types.Add<FUE_LockOldPower>();
    types.Add<FUE_Scrambler_Flame_SafeUnlock>();

    types.Add<IntroPage1Controller>();
    types.Add<IntroPage2Controller>();
    types.Add<FUEToolTips>();
    types.Add<TooltipDialog>();
    types.Add<TooltipText>();
}

} // namespace Tessarine
