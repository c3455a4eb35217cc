#pragma once

#include <set>

#include "engine/core/Event.h"
#include "social/gifts/RequestTrackedData.h"

namespace Tessarine {

/// Sends to one friend, and knows for that friend's buttons whether such a send is still under way.
class GiftingManager : public Engine::Tracked {
public:
    static GiftingManager& Instance();

    void Initialize();

    void Ask(const std::string& giftKey, const std::string& friendId, const std::string& charmMessage,
             const std::string& source);
    void Gift(const std::string& giftKey, const std::string& friendId, const std::string& charmMessage,
              const std::string& source);
    /// The callback runs once the message has reached the friend.
    void Message(const std::string& giftKey, const std::string& friendId, const std::string& charmMessage,
                 const std::string& source, std::function<void()> onReceived = {});

    bool CanAsk(const std::string& friendId, const GiftDescription* gift) const;
    bool CanGift(const std::string& friendId, const GiftDescription* gift) const;
    bool CanRequest(const std::string& friendId, const GiftDescription* gift, RequestType type) const;

    /// A send to that friend has begun or ended.
    Engine::Event<RequestType, const std::string&> RequestStateChanged;

private:
    void Send(RequestType type, const std::string& giftKey, const std::string& friendId,
              const std::string& charmMessage, const std::string& source, std::function<void()> onReceived = {});
    void OnRequestCompleted(RequestType type, const FriendIds& ids);

    std::set<std::pair<RequestType, std::string>> pending;
};

/// Holds the gifts from which each friend's gift of the day is drawn.
struct GiftOfTheDayManager {
    static const GiftOfTheDayManager& Instance();

    std::vector<std::string> giftKeys;
};

} // namespace Tessarine
