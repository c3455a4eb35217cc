#include "features/rewards/screens/hub/MessagesCheckers.h"

#include "app/App.h"
#include "app/IPlayer.h"
#include "app/events/EventManager.h"
#include "features/constellations/ConstellationUnlockables.h"
#include "profile/IPlayerProfile.h"
#include "social/SocialFactory.h"
#include "social/gifts/FacebookRequestManager.h"

namespace Tessarine {

namespace {

bool IsGiftingUnlocked()
{
    return App::LocalPlayer().Profile().GetInventory().IsUnlocked(ConstellationUnlockables::GiftingFeatureUnlock());
}

} // namespace

void MessagesLiveHubBadgeChecker::OnFirstRun()
{
    const auto refresh = [this](auto&&...) { RefreshController(); };
    FacebookRequestManager::Instance().OnDataLoaded.Add(this, refresh);
    FacebookRequestManager::Instance().OnRequestSent.Add(this, refresh);
    App::EventManager().RegisterListenerForEvent<Events::SocialGiftsAccepted>(this, refresh);
}

bool MessagesLiveHubBadgeChecker::CheckBadge() const
{
    FacebookRequestManager& requests = FacebookRequestManager::Instance();
    const std::size_t waiting = requests.GetAllPendingGifts().size() + requests.GetAllPendingRequests().size();
    return SocialFactory::Facebook().IsAuthenticated() && IsGiftingUnlocked() && waiting > 0;
}

bool MessagesLiveHubNavButtonLockChecker::IsLocked() const
{
    return !IsGiftingUnlocked();
}

} // namespace Tessarine
