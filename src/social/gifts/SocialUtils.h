#pragma once

#include "social/gifts/FacebookRequestManager.h"
#include "social/gifts/GiftGroupUtils.h"

namespace Kestro::Facebook {

enum class GiftType { None, Treat, Life, All, Default, GiftOfTheDay, CharmMessage };

} // namespace Kestro::Facebook

namespace Tessarine {

/// The way by which every screen sends to friends: it checks the connection, the permission and the gift's limits,
/// and tells the player what stands in the way. `source` names the screen for telemetry.
class SocialUtils {
public:
    static bool IsGiftingUnlocked();

    /// Gifts and asks wait for their level. Messages never do.
    static bool MustWait(const std::string& giftKey);

    /// True if gifting is locked, after telling the player when it opens.
    static bool HandleGiftingLocked(const std::string& source);

    /// False when there is no connection.
    static bool SendUsingFriendSelector(RequestType type, const std::string& source, GiftType giftType);

    /// True when the send was handed to the request manager.
    static bool SendFacebookRequest(RequestType type, const GiftDescription* gift, const FriendIds& ids,
                                    const std::string& source, const std::string& charmMessage = {},
                                    bool applyRestrictions = true, bool alreadySentTelemetryData = false,
                                    std::function<void()> onReceived = {});
    static bool SendFacebookRequest(RequestType type, const std::string& giftKey, const FriendIds& ids,
                                    const std::string& source, const std::string& charmMessage = {},
                                    bool applyRestrictions = true);

    /// One send for each kind of gift among the entries. False if none of them was handed over.
    static bool SendMultipleRequests(RequestType type, const std::string& source,
                                     const std::vector<RequestQueueObject>& entries, bool applyRestrictions);
    static void DisplaySocialErrorDialog(bool isAsk, const ErrorDescription& error);

    /// The limits of the treat and of the life together.
    static std::optional<ErrorDescription> CheckAllFacebookRestrictions(const FriendIds& ids, RequestType type);
    static FriendIds GetValidFriendsForRequest(RequestType type, GiftType giftType);
    static bool IsRequestAllowed(RequestType type, const GiftDescription* gift, const std::string& friendId);
    static bool IsRequestAllowed(RequestType type, const std::string& giftKey, const std::string& friendId);
    static bool IsRequestAllowed(RequestType type, GiftType giftType, const std::string& friendId);

    /// Null for None and All.
    static const GiftDescription* GetGiftDescription(GiftType giftType, const std::string& friendId);
    static std::string GetGiftKeyFromType(GiftType giftType, const std::string& friendId);

    static GiftGroupUtils::Groups GetGroupedPendingGifts(const GiftGroupUtils::Policies& policies);
    static bool GetHasReceivableLives();

    // String ids for the network's dialog.
    static std::string GetFacebookRequestTitle(RequestType type);
    static std::string GetFacebookRequestMessage(RequestType type);

    static std::string GetWendermoorSubtype(RequestType type) { return type == RequestType::Ask ? "Request" : "Gift"; }
    static std::string GetWendermoorEventType(RequestType type, bool success);
};

} // namespace Tessarine
