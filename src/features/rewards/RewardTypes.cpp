/*
 * Adds the loot and daily reward types to the engine's type registry, then passes the same
 * registry on for the reward screens, so that one call covers both groups. A new type of either
 * group listed here needs its header included above.
 */
#include "features/rewards/RewardTypes.h"

#include "engine/reflect/TypeRegistry.h"
#include "features/rewards/daily/DailyChallengesManager.h"
#include "features/rewards/daily/DailyTimer.h"
#include "features/rewards/daily/QuestionOfTheDayManager.h"
#include "features/rewards/loot/SurpriseLootItems.h"
#include "features/rewards/loot/SurpriseLootTableItems.h"
#include "features/rewards/screens/RewardScreenTypes.h"

namespace Tessarine {

void RegisterRewardTypes(Engine::TypeRegistry& types)
{
    types.Add<SurpriseLootDescription, SurpriseLootItemList, SurpriseLootTableDescription, SurpriseLootTableItemList>();
    types
        .Add<DailyChallengesDescription, DailyChallengesManager, DailyTimer, DailyTimerText, QuestionOfTheDayManager>();
    RegisterRewardScreenTypes(types);
}

} // namespace Tessarine
