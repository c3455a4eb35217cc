/*
 * Switches the parts of the message centre by login, mail and network, counts what waits for a
 * badge, and creates the centre inside its container. The centre and the badge register for events
 * once, then read the whole state anew in Refresh, so the order in which events arrive does not
 * matter. The try again button and network events share AskAgain, which can start a reload before
 * it redraws.
 */
#include "social/screens/MessageCenter.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/events/PlatformEvents.h"
#include "app/platform/IPlugIns.h"
#include "profile/cloud/VarnokStorage.h"
#include "shell/hud/Hud.h"
#include "social/SocialFactory.h"
#include "social/gifts/SocialUtils.h"
#include "social/screens/GiftsPage.h"
#include "ui/dialogs/LeavingPicture.h"

namespace Tessarine {

void MessageCenter::Describe(Engine::Fields<MessageCenter>& fields)
{
    fields.Add("notConnectedObject", &MessageCenter::notConnectedObject);
    fields.Add("waitingObject", &MessageCenter::waitingObject);
    fields.Add("failureObject", &MessageCenter::failureObject);
    fields.Add("giftsPage", &MessageCenter::giftsPage);
    fields.Method("OnTryAgainClick", &MessageCenter::AskAgain);
}

void MessageCenter::OnFirstRun()
{
    // Another device may have accepted what waits here.
    Persistence::VarnokStorage::Instance().DoNetworkSavesImmediately(true);
    FacebookRequestManager::Instance().OnDataLoaded.Add(this, &MessageCenter::Refresh);
    SocialFactory::Facebook().OnSocialNetworkLoginChanged.Add(this, [this](auto, auto) { Refresh(); });
    // The page sends this at the end of each refresh. Refresh here must not refresh the page in
    // return, or the two would call each other without end.
    giftsPage->hasGiftsChanged.Add(this, &MessageCenter::Refresh);
    App::EventManager().RegisterListenerForEvent<Events::NetworkMonitorEvent>(this, [this](auto&) { AskAgain(); });
    Refresh();
}

void MessageCenter::Refresh()
{
    const bool isLoggedIn = SocialFactory::Facebook().IsAuthenticated();
    const bool hasMail = FacebookRequestManager::Instance().IsDataLoaded();
    SetActiveInMotion(notConnectedObject, !isLoggedIn);
    // The conditions exclude each other, so exactly one part is switched on. A player who is
    // logged in without mail sees the waiting part when online and the failure part when offline.
    // Once the mail is there the network no longer matters.
    const bool isWaiting = isLoggedIn && !hasMail;
    const bool isOnline = App::PlugIns().IsNetworkReachable();
    SetActiveInMotion(waitingObject, isWaiting && isOnline);
    SetActiveInMotion(failureObject, isWaiting && !isOnline);
    SetActiveInMotion(giftsPage->visualObject, isLoggedIn && hasMail);
}

void MessageCenter::AskAgain()
{
    // Once the mail has come, further network events only redraw and do not load it again.
    if (ISocial& facebook = SocialFactory::Facebook();
        facebook.IsAuthenticated() && !FacebookRequestManager::Instance().IsDataLoaded()) {
        // It would do so by itself, but only after a wait of up to some minutes.
        facebook.ReloadData();
    }
    // Redraws without waiting for the reload, so the failure part gives way to the waiting part as
    // soon as the network is back.
    Refresh();
}

void MessagesBadge::Describe(Engine::Fields<MessagesBadge>& fields)
{
    fields.Add("badge", &MessagesBadge::badge);
    fields.Add("count", &MessagesBadge::count);
    fields.Add("countsGifts", &MessagesBadge::countsGifts);
    fields.Add("countsAsks", &MessagesBadge::countsAsks);
}

void MessagesBadge::OnFirstRun()
{
    const auto refresh = [this](auto&&...) { Refresh(); };
    FacebookRequestManager::Instance().OnDataLoaded.Add(this, refresh);
    // Sending a gift can settle a friend's ask, which lowers the count.
    FacebookRequestManager::Instance().OnRequestSent.Add(this, refresh);
    SocialFactory::Facebook().OnSocialNetworkLoginChanged.Add(this, refresh);
    App::EventManager().RegisterListenerForEvent<Events::SocialGiftsAccepted>(this, refresh);
    Refresh();
}

void MessagesBadge::Refresh()
{
    FacebookRequestManager& requests = FacebookRequestManager::Instance();
    // Gifts and asks that must wait are left out, so the badge does not call the player to
    // something that cannot be answered yet.
    const auto canBeAnswered = [](const ReceivedRequest& request) { return !SocialUtils::MustWait(request.GiftKey); };
    std::ptrdiff_t waiting = 0;
    if (requests.IsDataLoaded()) {
        // Counts single gifts and not rows, so a group of five adds 5.
        waiting += countsGifts ? std::ranges::count_if(requests.GetAllPendingGifts(), canBeAnswered) : 0;
        waiting += countsAsks ? std::ranges::count_if(requests.GetAllPendingRequests(), canBeAnswered) : 0;
    }
    badge->SetActive(waiting > 0);
    count->SetText(std::to_string(waiting));
}

namespace Map {

void MessageCenterContent::Describe(Engine::Fields<MessageCenterContent>& fields)
{
    fields.Add("contentParent", &MessageCenterContent::contentParent);
}

void MessageCenterContent::Initialize(std::function<void()> onInitializationComplete)
{
    // Each call creates another centre under the same parent, so one call per content is enough.
    Instantiate(Hud::Instance()->GetMessageCenterPrefab(), contentParent);
    if (onInitializationComplete) {
        onInitializationComplete();
    }
}

} // namespace Map

} // namespace Tessarine
