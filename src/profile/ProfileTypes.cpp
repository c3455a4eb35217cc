/*
 * Hands eight component types to the caller's registry in two calls, three in the first and five
 * in the second, and keeps no state of its own.
 */
#include "profile/ProfileTypes.h"

#include "engine/reflect/TypeRegistry.h"
#include "profile/Initializers.h"
#include "profile/achievements/AchievementToaster.h"
#include "profile/cloud/ReturnWatch.h"
#include "profile/ui/RewardDialog.h"
#include "profile/ui/TemporalItemText.h"
#include "store/StoreConfirmationCell.h"

namespace Tessarine {

void RegisterProfileTypes(Engine::TypeRegistry& types)
{
    types.Add<PersistenceInitializer, MetagameInitializer, Persistence::ReturnWatch>();
    types.Add<AchievementToaster, RewardBundleWidget, RewardDialog, StoreConfirmationCell, TemporalItemText>();
}

} // namespace Tessarine
