#include "features/rewards/screens/RewardScreenTypes.h"

#include "engine/reflect/TypeRegistry.h"
#include "features/rewards/screens/hub/HorizontalScrollSnap.h"
#include "features/rewards/screens/hub/LiveHub.h"
#include "features/rewards/screens/hub/LiveHubNavButton.h"
#include "features/rewards/screens/hub/LiveHubPage.h"
#include "features/rewards/screens/hub/LiveHubWidget.h"
#include "features/rewards/screens/hub/MessagesCheckers.h"
#include "features/rewards/screens/prizes/EggPrizeDialog.h"
#include "features/rewards/screens/prizes/RareRewardBanner.h"

namespace Tessarine {

void RegisterRewardScreenTypes(Engine::TypeRegistry& types)
{
    types.Add<HorizontalScrollSnap, LiveHub, LiveHubPage, LiveHubNavButton, LiveHubWidget>();
    types.Add<LiveHubBadgeController, LiveHubNavButtonLocker>();
    types.Add<MessagesLiveHubBadgeChecker, MessagesLiveHubNavButtonLockChecker>();

    types.Add<EggPrizeDialog, RewardEgg, RewardEggText, EggMainPrizeController>();
    types.Add<RareRewardBanner, RareRewardBannerSpawner>();
}

} // namespace Tessarine
