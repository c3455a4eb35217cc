#include "features/rewards/screens/hub/MessagesCheckers.h"

#include "app/App.h"
#include "app/IPlayer.h"
#include "features/constellations/ConstellationUnlockables.h"
#include "profile/IPlayerProfile.h"
#include "social/SocialFactory.h"

namespace Tessarine {

namespace {

bool IsGiftingUnlocked()
{
    return App::LocalPlayer().Profile().GetInventory().IsUnlocked(ConstellationUnlockables::GiftingFeatureUnlock());
}

} // namespace

void MessagesLiveHubBadgeChecker::OnFirstRun()
{
    // TODO(social): add RefreshController to FacebookRequestManager's OnDataLoaded.
}

bool MessagesLiveHubBadgeChecker::CheckBadge() const
{
    // TODO(social): count FacebookRequestManager's pending gifts and requests.
    const int waiting = 0;
    return SocialFactory::Facebook().IsAuthenticated() && IsGiftingUnlocked() && waiting > 0;
}

bool MessagesLiveHubNavButtonLockChecker::IsLocked() const
{
    return !IsGiftingUnlocked();
}

} // namespace Tessarine
