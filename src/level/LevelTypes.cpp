/*
 * Tells the engine's type registry about the components, assets and effects that a level is built
 * from. One function does it in a single pass, a group of related types to each call, and keeps no
 * state of its own. Types are passed as template arguments, which is why this source includes the
 * headers of everything it names, while its own header gets by with a forward declaration of the
 * registry.
 */
#include "level/LevelTypes.h"

#include "engine/reflect/TypeRegistry.h"
#include "level/autoplay/AutoPlay.h"
#include "level/autoplay/AutoPlayTarget.h"
#include "level/boosts/Boosts.h"
#include "level/boosts/SingleBoostUnlockDialog.h"
#include "level/boosts/effects/BoardEffects.h"
#include "level/boosts/effects/GemEffects.h"
#include "level/boosts/effects/SuperBoostEffects.h"
#include "level/dialogs/DialogStars.h"
#include "level/dialogs/LosePostGameDialog.h"
#include "level/dialogs/ObjectiveBanner.h"
#include "level/dialogs/QuitConfirmationDialog.h"
#include "level/dialogs/SettingsLevelDialog.h"
#include "level/dialogs/StarMultiplierAnimator.h"
#include "level/dialogs/WinPostGameDialog.h"
#include "level/hud/LastHurrahSequence.h"
#include "level/hud/LevelHUD.h"
#include "level/hud/TimeLimitDisplay.h"
#include "level/hud/WorldSpaceUIHelper.h"
#include "level/input/BoardTouchControl.h"
#include "level/input/MultiSelectIndicator.h"
#include "level/objective/CounterDisplay.h"
#include "level/objective/InGameGoalsBalloon.h"
#include "level/objective/ObjectiveAnimation.h"
#include "level/objective/ObjectiveStatusWidget.h"
#include "level/positive/PositiveThoughtsInteraction.h"
#include "level/wheel/BoostWheelRound.h"
#include "level/wheel/BoostWheelScroll.h"
#include "level/wheel/DraggableBoostIcon.h"
#include "level/wheel/RecipeIcon.h"
#include "level/widgets/CollectedIngredientsWidget.h"
#include "level/widgets/LimitCell.h"
#include "level/widgets/LimitedCanvasScaler.h"
#include "level/widgets/StarMeter.h"
#include "tutorial/tooltips/TooltipHelper.h"

namespace Tessarine {

void RegisterLevelTypes(Engine::TypeRegistry& types)
{
    using namespace Boost;
    types.Add<BoardTouchControl, MultiSelectIndicator, MultiSelectIndicatorCell>();
    // BoostList is the asset that holds the BoostDescription entries, and each entry points at one
    // of the effect assets registered in the next calls.
    types.Add<BoostDescription, BoostList>();
    types.Add<HammerBoostEffect, MegaHammerBoostEffect, AppendDescriptorEffect, AppendDescriptorToMatchesEffect,
              DetonatorEffect, MysteryGemEffect>();
    types.Add<BlazingSteedEffect, PhoenixEffect, RainDeerEffect, StarwhalEffect, WildBullEffect>();
    types.Add<ScramblerEffect, MicroScramblerEffect, DivinerEffect, SwapCellsEffect, ButterflyMagnetEffect,
              PlaceButtercupFixtureEffect, TidalWaveEffect, TimeMachineEffect, PositiveThinkingEffect>();
    types.Add<BoostWheelRound, BoostWheelScroll, RecipeIcon, DraggableBoostIcon, SingleBoostUnlockDialog>();
    types.Add<TooltipHelper>();
    types.Add<LimitCell, StarMeter, CollectedIngredientsWidget, LimitedCanvasScaler>();
    types.Add<LevelHUD, LevelNotices, LevelEnding>();
    types.Add<TimeLimitDisplay, WorldSpaceUIHelper, LastHurrahSequence, PositiveThoughtsInteraction>();
    types.Add<ObjectiveAnimation, ObjectiveStatusWidget, InGameGoalsBalloon, CounterDisplay>();
    types.Add<ObjectiveBanner, SettingsLevelDialog, QuitConfirmationDialog>();
    types.Add<WinPostGameDialog, LosePostGameDialog, DialogStars, StarMultiplierAnimator>();
    // AutoPlay is instantiated from a template, and targets find their group by looking for an
    // AutoPlayGroupMarker above them. The marker has no members; its type alone carries the
    // meaning. It is declared in the header of AutoPlayTarget.
    types.Add<AutoPlay, AutoPlayTarget, AutoPlayGroupMarker>();
}

} // namespace Tessarine
