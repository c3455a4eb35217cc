#pragma once

#include <deque>

#include "engine/scene/Component.h"
#include "social/gifts/FacebookRequestResult.h"
#include "social/gifts/RequestTrackedData.h"

namespace Kestro::Facebook {

/// One gift or ask to some friends.
struct RequestQueueObject {
    std::string title;
    std::string message;

    /// Charm keys, joined by commas.
    std::string charmMessage;
    const Tessarine::GiftDescription* giftDescription = nullptr;
    FriendIds fbIds;
    RequestType requestType = RequestType::None;
    bool applyRestrictions = false;

    /// Called once the send has reached any of the friends.
    std::function<void()> onReceived = {};
};

/// Why a send would break a gift's limits.
struct ErrorDescription {
    void AddIdsWithErrors(const FriendIds& ids)
    {
        FbIdsWithErrors.insert(FbIdsWithErrors.end(), ids.begin(), ids.end());
    }

    /// The friends who have had their share.
    FriendIds FbIdsWithErrors;

    /// 0 for a restriction without a period.
    std::int64_t waitInSeconds = 0;
    int totalExceedAmount = 0;
};

} // namespace Kestro::Facebook

namespace Tessarine {

namespace Events {

/// The player has accepted a gift, or a group of them, here or on another device.
struct SocialGiftsAccepted {};

// Reserved: nothing sends these two.
struct FacebookRequestSuccess {};
struct GiftSentSuccess {};

} // namespace Events

/// Sends gifts and asks through the network's dialog, one at a time, and takes over those that friends have sent.
class FacebookRequestManager : public Engine::Component, public Persistence::IPersistableConsumer {
public:
    static FacebookRequestManager& Instance();

    /// Whether the received requests of this login have come.
    bool IsDataLoaded() const { return isDataLoaded; }

    /// The cloud can replace it between frames.
    RequestTrackedData& GetTrackedData();

    // Both purge first.
    std::vector<RequestObject> GetAllPendingRequests();
    std::vector<GiftObject> GetAllPendingGifts();

    /// Drops what has expired, is there twice, or names no gift.
    void PurgeCache();

    /// While another dialog is open, the send waits or is refused.
    void SendGiftRequest(RequestQueueObject send, bool queueRequest = true);
    void AddAppRequestToQueue(RequestQueueObject send) { requestQueue.push_back(std::move(send)); }

    /// Nothing when the send is allowed.
    std::optional<ErrorDescription> CheckRestrictions(const GiftDescription* gift, const FriendIds& fbids,
                                                      RequestType type);

    /// Null for a gift that was never counted.
    GiftRestrictions* GetGiftRestrictions(const std::string& giftKey);
    void AddGiftRequests(const GiftDescription& gift, const FriendIds& fbids, RequestType type);
    void RemoveGiftRequests(const GiftDescription& gift, const FriendIds& fbids, RequestType type);
    void RecordGiftSent(const FriendIds& userIds, const GiftDescription& gift, RequestType type);
    static FriendIds FilterNonRecipientGiftRequests(FriendIds intended, const FriendIds& received);

    void OnNetworkDataLoaded(const Persistence::PersistableType& type,
                             const std::shared_ptr<Persistence::IPersistable>& newData) override;

    Engine::Event<bool, RequestErrorType> OnRequestSent;

    /// After a dialog: with the friends reached or, if it was cancelled, with all.
    Engine::Event<RequestType, const FriendIds&> OnRequestCompleted;

    /// Once for every send, however it ends, with all the friends that it was meant for.
    Engine::Event<RequestType, const FriendIds&> OnSendEnded;
    Engine::Event<> OnDataLoaded;

private:
    void OnCreate() override;
    void OnApplicationPause(bool paused) override;

    void HandleLoginChanged(SocialLoginType type);
    void StampIdentity();
    void HandleRequestData(const std::optional<std::vector<AppRequestData>>& requests);
    void TakeOver(const std::vector<AppRequestData>& requests);
    void AddPending(const AppRequestData& request);

    void Open(const RequestQueueObject& send);
    bool PassRestrictions(const RequestQueueObject& send);
    void Refuse(const RequestQueueObject& send, RequestErrorType reason);
    void HandleDialogResult(int dialog, const RequestQueueObject& send, const FacebookRequestResult& result);
    void RecordSuccess(const RequestQueueObject& send, const FriendIds& recipients);
    void AdvanceQueue();

    std::shared_ptr<RequestTrackedData> data;
    std::deque<RequestQueueObject> requestQueue;
    bool isDataLoaded = false;
    bool giftInProgress = false;

    /// Tells the open dialog from one that was given up, whose answer may still come.
    int latestDialog = 0;

    /// Tells a dialog's answer from one that belongs to a login that is over.
    int logOuts = 0;
};

} // namespace Tessarine
