/*
 * Adds the live events' classes to the type registry, grouped by role: the manager with its data,
 * the activation criteria, the behaviours for the level and the map, and the displays. The classes
 * are named as template arguments, so a new one needs its header included above and a place in one
 * of the lists below. No call uses the result of another.
 */
#include "store/promotions/PromotionTypes.h"

#include "engine/reflect/TypeRegistry.h"
#include "store/promotions/EventDisplays.h"
#include "store/promotions/PromotionCriteria.h"
#include "store/promotions/PromotionData.h"
#include "store/promotions/PromotionManager.h"
#include "store/promotions/level/CountingBehaviors.h"
#include "store/promotions/level/DialogBehaviors.h"
#include "store/promotions/level/DisplayLevelHudStats.h"
#include "store/promotions/level/ReplaceGemBehavior.h"
#include "store/promotions/map/EventIslandDialog.h"
#include "store/promotions/map/GoalMapAnimationBehavior.h"
#include "store/promotions/map/PromotionButtonDisplayBehavior.h"
#include "store/promotions/map/ShowEventRewardsOnLevelEntryDialogPromotion.h"
#include "store/promotions/map/SpecialCampaignBehavior.h"

namespace Tessarine {

void RegisterPromotionTypes(Engine::TypeRegistry& types)
{
    types.Add<PromotionManager, PromotionData, PromotionTimerWrapper>();
    types.Add<LevelRangeActivationCriterion, ServerSettingActivationCriterion, OncePerLevelCriterion>();
    types.Add<ReplaceGemBehavior, DisplayLevelHudStats>();
    // These three come from CountingBehaviors.h, and the next three from DialogBehaviors.h.
    types.Add<IncrementCounterOnVictory, IncrementCounterWhenDescriptorDestroyed, EventProgressTracker>();
    types.Add<ShowCollectedPromotionGemsBehavior, ReplacePostGameDialogBehavior, PopulatePromotionDialogCounter>();
    types.Add<PromotionButtonDisplayBehavior, SpecialCampaignBehavior, ShowEventRewardsOnLevelEntryDialogPromotion>();
    types.Add<GoalMapAnimationBehavior, GoalMapAnimationTrigger>();
    // EventIslandDialog and EventCompletedDisplayToggle are scene pieces, not promotion behaviours
    // with Activate and Deactivate.
    types.Add<StatCounterDisplay, PromotionTokenCounter, EventIcon, EventIslandDialog, EventCompletedDisplayToggle>();
}

} // namespace Tessarine
