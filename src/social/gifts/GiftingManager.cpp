/*
 * Starts asks, gifts and messages to single friends, and remembers each as pending until it ends.
 * Ask(), Gift() and Message() differ only in the type they pass to Send(), which marks the pair of
 * type and friend and hands the request on. The mark is cleared by OnRequestCompleted(), and
 * listeners are told of both changes. Initialize() has to run before the first send, or the end of
 * a send that was started is not heard.
 */
#include "social/gifts/GiftingManager.h"

#include "social/gifts/GiftDescription.h"
#include "social/gifts/SocialUtils.h"

namespace Tessarine {

GiftingManager& GiftingManager::Instance()
{
    static GiftingManager instance;
    return instance;
}

void GiftingManager::Initialize()
{
    FacebookRequestManager::Instance().OnSendEnded.Add(this, &GiftingManager::OnRequestCompleted);
}

void GiftingManager::Ask(const std::string& giftKey, const std::string& friendId, const std::string& charmMessage,
                         const std::string& source)
{
    Send(RequestType::Ask, giftKey, friendId, charmMessage, source);
}

void GiftingManager::Gift(const std::string& giftKey, const std::string& friendId, const std::string& charmMessage,
                          const std::string& source)
{
    Send(RequestType::Gift, giftKey, friendId, charmMessage, source);
}

void GiftingManager::Message(const std::string& giftKey, const std::string& friendId, const std::string& charmMessage,
                             const std::string& source, std::function<void()> onReceived)
{
    Send(RequestType::CharmMessage, giftKey, friendId, charmMessage, source, std::move(onReceived));
}

void GiftingManager::Send(RequestType type, const std::string& giftKey, const std::string& friendId,
                          const std::string& charmMessage, const std::string& source, std::function<void()> onReceived)
{
    // Marked before the event, so a listener that calls CanRequest() already gets false.
    pending.emplace(type, friendId);
    RequestStateChanged(type, friendId);
    // A send that does not start is ended at once, or the friend would stay blocked.
    if (!SocialUtils::SendFacebookRequest(type, GiftItems::FromKey(giftKey), {friendId}, source, charmMessage, true,
                                          false, std::move(onReceived))) {
        OnRequestCompleted(type, {friendId});
    }
}

void GiftingManager::OnRequestCompleted(RequestType type, const FriendIds& ids)
{
    for (const std::string& id : ids) {
        // Erased before the event, so listeners see the new state. An id that was not pending does
        // no harm, but still raises the event.
        pending.erase({type, id});
        RequestStateChanged(type, id);
    }
}

bool GiftingManager::CanAsk(const std::string& friendId, const GiftDescription* gift) const
{
    return CanRequest(friendId, gift, RequestType::Ask);
}

bool GiftingManager::CanGift(const std::string& friendId, const GiftDescription* gift) const
{
    return CanRequest(friendId, gift, RequestType::Gift);
}

bool GiftingManager::CanRequest(const std::string& friendId, const GiftDescription* gift, RequestType type) const
{
    // The mark holds no gift key: while one gift to a friend is under way, other gifts to that
    // friend wait too, but an ask does not.
    return !pending.contains({type, friendId}) && SocialUtils::IsRequestAllowed(type, gift, friendId);
}

const GiftOfTheDayManager& GiftOfTheDayManager::Instance()
{
    // The keys are read once, at the first call.
    static const GiftOfTheDayManager instance{{GiftItems::BronzeTreat()->Key(), GiftItems::Life()->Key()}};
    return instance;
}

} // namespace Tessarine
