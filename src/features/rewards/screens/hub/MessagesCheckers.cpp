/*
 * Answers for the badge and the lock of the messages. The badge checker asks for a refresh when
 * request data has loaded, a request has been sent or gifts have been accepted, and both answers
 * depend on gifting being unlocked.
 */
#include "features/rewards/screens/hub/MessagesCheckers.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "social/SocialFactory.h"
#include "social/gifts/SocialUtils.h"

namespace Tessarine {

void MessagesLiveHubBadgeChecker::OnFirstRun()
{
    // It takes whatever arguments an event passes, so one function serves all three.
    const auto refresh = [this](auto&&...) { RefreshController(); };
    FacebookRequestManager::Instance().OnDataLoaded.Add(this, refresh);
    FacebookRequestManager::Instance().OnRequestSent.Add(this, refresh);
    App::EventManager().RegisterListenerForEvent<Events::SocialGiftsAccepted>(this, refresh);
}

bool MessagesLiveHubBadgeChecker::CheckBadge() const
{
    FacebookRequestManager& requests = FacebookRequestManager::Instance();
    // Gifts and requests count alike, so a single request without gifts is enough.
    const std::size_t waiting = requests.GetAllPendingGifts().size() + requests.GetAllPendingRequests().size();
    return SocialFactory::Facebook().IsAuthenticated() && SocialUtils::IsGiftingUnlocked() && waiting > 0;
}

bool MessagesLiveHubNavButtonLockChecker::IsLocked() const
{
    return !SocialUtils::IsGiftingUnlocked();
}

} // namespace Tessarine
