/*
 * Runs two flows over one saved record. Outgoing sends wait in a queue and go through the
 * network's dialog one at a time; the answer corrects the limit counters, is recorded, and lets
 * the next send start. Incoming requests are copied into the record, saved on the device and then
 * deleted from the network, in that order, so a failed write leaves the network's copies in place.
 * The record belongs to one player ID and is swapped when that ID changes. giftInProgress,
 * latestDialog and logOuts decide what a late answer may still touch.
 */
#include "social/gifts/FacebookRequestManager.h"

#include <set>

#include "app/App.h"
#include "app/events/EventManager.h"
#include "app/events/PlayerEvents.h"
#include "content/maps/Counters.h"
#include "engine/core/Json.h"
#include "engine/scene/Lasting.h"
#include "engine/util/Numbers.h"
#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"
#include "profile/cloud/VarnokStorage.h"
#include "profile/save/GamePersistableManager.h"
#include "profile/save/ID.h"
#include "profile/save/LocalStorage.h"
#include "social/GraphJson.h"
#include "social/SocialDialogBuilder.h"
#include "social/SocialFactory.h"
#include "social/gifts/GiftDescription.h"
#include "social/gifts/GiftGroupUtils.h"
#include "social/gifts/SocialUtils.h"
#include "telemetry/CorvelMetrics.h"
#include "telemetry/WendermoorObject.h"

namespace Tessarine {
namespace {

using Engine::Json;
using Persistence::GamePersistableManager;

constexpr const char* ASK_TYPE = "request";
constexpr const char* GIFT_TYPE = "gift";
constexpr std::size_t LONGEST_CHARM_TEXT = 1024;
constexpr double SECONDS_PER_DAY = 24 * 60 * 60;

// A request whose key names no gift is not current, and a gift with ExpirationInDays below 1 does
// not expire.
bool IsCurrent(const ReceivedRequest& request, std::int64_t waitedUntil, std::int64_t now)
{
    const GiftDescription* gift = GiftItems::FromKey(request.GiftKey);
    if (!gift) {
        return false;
    }
    // Age runs from the later of the two times, so waiting while gifting is locked costs a gift
    // nothing. For a gift of 2 days sent at 1000, with waitedUntil at 5000, expiry is 5000 +
    // 172800 = 177800. At 177800 exactly it is gone, because the comparison is strict.
    const auto agesFrom = static_cast<double>(std::max(request.SentDate, waitedUntil));
    const double expiry = agesFrom + gift->ExpirationInDays * SECONDS_PER_DAY;
    return gift->ExpirationInDays < 1 || expiry > static_cast<double>(now);
}

template <class Entry>
void Purge(std::vector<Entry>& entries, std::int64_t waitedUntil, std::int64_t now)
{
    std::set<std::string> seen;
    // An outdated entry is dropped before its ID reaches the set, so it can't push out a current
    // one with the same ID. The set is captured by reference because the algorithm may copy the
    // predicate.
    std::erase_if(entries, [&](const Entry& entry) {
        return !IsCurrent(entry, waitedUntil, now) || !seen.insert(entry.RequestId).second;
    });
}

// These two kinds are tracked with counters. A Custom gift decides for itself, in
// PassRestrictions.
bool IsLimited(const GiftDescription& gift)
{
    return gift.Restriction == GiftRestrictionType::TimeSpan || gift.Restriction == GiftRestrictionType::LifeTime;
}

// The friend's device reads this text back in AddPending, so the keys and the two type strings
// must match there. "charms" is left out when empty, and AddPending takes a missing one as empty.
// giftDescription must not be null; AdvanceQueue drops such sends first.
std::string PayloadOf(const RequestQueueObject& send)
{
    Json payload{{"type", send.requestType == RequestType::Ask ? ASK_TYPE : GIFT_TYPE},
                 {"key", send.giftDescription->Key()}};
    if (!send.charmMessage.empty()) {
        payload["charms"] = send.charmMessage;
    }
    return Engine::ToText(payload);
}

std::unique_ptr<SocialDialogConfiguration> DialogFor(const RequestQueueObject& send, SocialDialogCallback handler)
{
    return SocialDialogBuilder::Builder()
        .AddNetwork(SocialNetwork::Facebook)
        .ConfigMessage(send.title, send.message, send.giftDescription->GetOpenGraphObjectId().value_or(""),
                       send.requestType == RequestType::Ask)
        .AttachData(PayloadOf(send))
        .WithHandler(std::move(handler))
        .SetConfig({SocialDialogType::AppRequest})
        .ConfigRecipients(send.fbIds, std::nullopt)
        .Build();
}

/// Once a request is deleted, this record is its only copy: the account's cloud must not lag behind.
void SaveToCloud()
{
    Persistence::VarnokStorage::Instance().DoIndependentNetworkSaves(false);
}

} // namespace

FacebookRequestManager& FacebookRequestManager::Instance()
{
    static const auto instance = Engine::CreateLasting<FacebookRequestManager>("_FacebookRequestManager");
    return *instance;
}

void FacebookRequestManager::OnCreate()
{
    ISocial& facebook = SocialFactory::Facebook();
    facebook.OnSocialNetworkAppRequestDataLoaded.Add(this, [this](auto, auto& list) { HandleRequestData(list); });
    facebook.OnSocialNetworkDataLoaded.Add(this, [](auto) { SocialFactory::Facebook().GetRequestData(); });
    facebook.OnSocialNetworkLoginChanged.Add(this, [this](auto, auto type) { HandleLoginChanged(type); });
    facebook.OnSocialNetworkInitialized.Add(this, [this](auto) { StampIdentity(); });
    // The ID can change without a login event from the network. StampIdentity returns early when
    // the ID is the same, so the extra calls do no harm.
    App::EventManager().RegisterListenerForEvent<Events::PlayerIDChanged>(this, [this](auto&) { StampIdentity(); });
    // Comes last, so that the listeners are in place however soon the answer arrives.
    facebook.GetRequestData();
}

/// A dialog that the player has left by switching apps may never answer.
void FacebookRequestManager::OnApplicationPause(bool paused)
{
    // The slot is freed on leaving and on return, but the queue moves on return alone, so that no
    // dialog is opened for a player who is away.
    giftInProgress = false;
    if (!paused) {
        AdvanceQueue();
    }
}

RequestTrackedData& FacebookRequestManager::GetTrackedData()
{
    // Loads on first use, and again if the cast in OnNetworkDataLoaded gave null.
    if (!data) {
        data = GamePersistableManager::GetPersistable<RequestTrackedData>(this);
    }
    return *data;
}

void FacebookRequestManager::OnNetworkDataLoaded(const Persistence::PersistableType&,
                                                 const std::shared_ptr<Persistence::IPersistable>& newData)
{
    data = std::dynamic_pointer_cast<RequestTrackedData>(newData);
    // The new record may carry another ID or entries that have expired, so it is stamped and
    // purged before the listeners hear of it.
    StampIdentity();
    PurgeCache();
    App::EventManager().SendEvent<Events::SocialGiftsAccepted>();
}

void FacebookRequestManager::HandleLoginChanged(SocialLoginType type)
{
    StampIdentity();
    if (type != SocialLoginType::LogOut) {
        return;
    }
    // Answers to dialogs opened before this point now fail the comparison in Open: they end their
    // send but record nothing.
    ++logOuts;
    isDataLoaded = false;
    giftInProgress = false;
    // The queue is emptied before the first listener runs, so a listener that queues a new send
    // doesn't disturb this loop. The waiting sends never get a dialog, but still have to report
    // their end.
    for (const RequestQueueObject& send : std::exchange(requestQueue, {})) {
        OnSendEnded(send.requestType, send.fbIds);
    }
    SaveToCloud();
}

/// Each account has a record of its own, which waits on the device for its return.
void FacebookRequestManager::StampIdentity()
{
    RequestTrackedData& record = GetTrackedData();
    const std::string id = GamePersistableManager::PlayerID().StringValue();
    if (record.FacebookId == id) {
        return;
    }
    const auto absent = GamePersistableManager::GetPersistable<AbsentPlayersMail>();
    // Only the record of a social ID is set aside; one without an owner, or with another kind of
    // ID, stays in place for the new ID. If social account A logs out, Records[A] gets the mail
    // and the live record starts afresh. owner is a copy because the exchange clears the record.
    if (const std::string owner = record.FacebookId; !owner.empty() && Persistence::ID::IsSocialID(owner)) {
        absent->Records[owner] = std::exchange(record, {});
    }
    if (const RequestTrackedData* own = absent->Records.TryGet(id)) {
        // Must come before the erase, as own points into the map.
        record = *own;
        absent->Records.erase(id);
    }
    // Must follow both swaps, since each of them overwrites the ID along with the rest of the
    // record.
    record.FacebookId = id;
    record.OnDataChanged();
    absent->OnDataChanged();
}

void FacebookRequestManager::HandleRequestData(const std::optional<std::vector<AppRequestData>>& requests)
{
    // Without a list nothing is taken over, but the stored entries are still purged and the
    // listeners are still told.
    if (requests) {
        TakeOver(*requests);
    }
    PurgeCache();
    isDataLoaded = true;
    OnDataLoaded();
}

void FacebookRequestManager::TakeOver(const std::vector<AppRequestData>& requests)
{
    RequestTrackedData& record = GetTrackedData();
    // Holds the IDs of the latest list alone. A request whose deletion has not gone through turns
    // up again and must not be added twice, even if the player has already used it. With 1 and 2
    // taken before and a list of 2 and 3, only 3 is added, and the record then holds 2 and 3.
    const std::vector<std::string> takenBefore = std::exchange(record.TakenRequestIds, {});
    for (const AppRequestData& request : requests) {
        record.TakenRequestIds.push_back(request.requestId);
        if (std::ranges::count(takenBefore, request.requestId) == 0) {
            AddPending(request);
        }
    }
    record.OnDataChanged();

    Persistence::LocalStorage& files = Persistence::LocalStorage::Instance();
    files.Save(record);
    // Deleting has to wait until the record is on the device, because afterwards no other copy is
    // left on the network. If the write failed, the requests stay there for a later fetch.
    if (requests.empty() || files.IsUnwritten(RequestTrackedData::Type())) {
        return;
    }
    // Covers the whole list: requests taken before, whose deletion is tried again, and those that
    // AddPending has skipped.
    for (const AppRequestData& request : requests) {
        SocialFactory::Facebook().DeleteRequest(request);
    }
    SaveToCloud();
}

void FacebookRequestManager::AddPending(const AppRequestData& request)
{
    const Json payload = Engine::TryParseJson(request.data).value_or(Json());
    const std::optional<std::string> type = GetStringFromDict(payload, "type");
    const std::optional<std::string> key = GetStringFromDict(payload, "key");
    // A payload without a type or key, or with a key that names no gift here, adds nothing.
    // TakeOver still notes its ID and deletes it.
    if (!type || !key || !GiftItems::FromKey(*key)) {
        return;
    }
    // The sender's device sets the length of this text, so it is cut before it goes into the saved
    // record.
    const std::string charms = GetStringFromDict(payload, "charms").value_or("");
    const ReceivedRequest received{.GiftKey = *key,
                                   .RequestId = request.requestId,
                                   .Uid = request.networkId,
                                   .CharmMessage = Engine::Text::Left(charms, LONGEST_CHARM_TEXT),
                                   .SentDate = request.sentTime.ToUnixSeconds()};
    // Any type other than ASK_TYPE is filed as a gift, under its key.
    if (*type == ASK_TYPE) {
        GiftGroupUtils::MarkRequestsByUsersAsRead({received.Uid}, *key);
        GetTrackedData().PendingRequests.push_back({received, request.objectID});
    } else {
        GetTrackedData().PendingGifts[*key].push_back({received, request.objectID});
    }
}

void FacebookRequestManager::PurgeCache()
{
    RequestTrackedData& record = GetTrackedData();
    const std::int64_t now = WallClockSeconds();
    // While gifting is locked this time follows the clock, so nothing ages. After unlocking it
    // stands still and ages count from there. A time in the future, as after the clock was set
    // back, is pulled to now; otherwise entries would outlast their term.
    if (!SocialUtils::IsGiftingUnlocked() || record.GiftsWaitedUntil > now) {
        record.GiftsWaitedUntil = now;
    }
    Purge(record.PendingRequests, record.GiftsWaitedUntil, now);
    for (auto& [key, gifts] : record.PendingGifts) {
        // A gift filed under a key other than its own is dropped, so the map key can be relied on
        // as the gift's key.
        std::erase_if(gifts, [&key = key](const GiftObject& gift) { return gift.GiftKey != key; });
        Purge(gifts, record.GiftsWaitedUntil, now);
    }
    record.PendingGifts.erase_if([](const auto& entry) { return entry.second.empty(); });
    record.OnDataChanged();
}

// Returns a copy, which stays valid when the cloud replaces the record but may then be out of
// date.
std::vector<RequestObject> FacebookRequestManager::GetAllPendingRequests()
{
    PurgeCache();
    return GetTrackedData().PendingRequests;
}

std::vector<GiftObject> FacebookRequestManager::GetAllPendingGifts()
{
    PurgeCache();
    std::vector<GiftObject> all;
    for (const auto& [key, gifts] : GetTrackedData().PendingGifts) {
        all.insert(all.end(), gifts.begin(), gifts.end());
    }
    return all;
}

void FacebookRequestManager::SendGiftRequest(RequestQueueObject send, bool queueRequest)
{
    // queueRequest matters only while a dialog is open. Otherwise the send joins the end of the
    // queue, which starts to move at once.
    if (giftInProgress && !queueRequest) {
        Refuse(send, RequestErrorType::GiftingInProgress);
        return;
    }
    AddAppRequestToQueue(std::move(send));
    AdvanceQueue();
}

void FacebookRequestManager::AdvanceQueue()
{
    // Open normally sets giftInProgress and so stops the loop. A send that ends without a dialog
    // lets it go on to the next.
    while (!giftInProgress && !requestQueue.empty()) {
        // Taken out before anything else is called, because listeners, or a dialog that fails to
        // open, can come back into this queue.
        const RequestQueueObject send = std::move(requestQueue.front());
        requestQueue.pop_front();
        // With no gift or no friends there is nothing to send or refuse, so OnRequestSent stays
        // silent and only the end is reported.
        if (!send.giftDescription || send.fbIds.empty()) {
            OnSendEnded(send.requestType, send.fbIds);
        } else if (PassRestrictions(send)) {
            Open(send);
        } else {
            Refuse(send, RequestErrorType::Restricted);
        }
    }
}

/// A limited gift is counted ahead, so that nothing else gets in while the dialog is open.
bool FacebookRequestManager::PassRestrictions(const RequestQueueObject& send)
{
    const GiftDescription& gift = *send.giftDescription;
    if (send.applyRestrictions && gift.Restriction == GiftRestrictionType::Custom) {
        // Has to run before MethodResult is read, since that is where the verdict is found.
        gift.Execute();
        return gift.MethodResult;
    }
    if (send.applyRestrictions && IsLimited(gift)) {
        // Counts every intended friend; HandleDialogResult takes back those who were not reached.
        // With A, B and C counted and A and C reached, B is taken off again.
        AddGiftRequests(gift, send.fbIds, send.requestType);
    }
    return true;
}

void FacebookRequestManager::Refuse(const RequestQueueObject& send, RequestErrorType reason)
{
    OnRequestSent(false, reason);
    OnSendEnded(send.requestType, send.fbIds);
}

void FacebookRequestManager::Open(const RequestQueueObject& send)
{
    // The answer may come long after this call, so the callback holds its own copy of the send, a
    // handle that it tests before use, and the number of this dialog.
    const auto onResult = [self = Engine::Handle<FacebookRequestManager>(this), send, dialog = ++latestDialog,
                           logOutsBefore = logOuts](bool success, const std::optional<std::string>& text) {
        if (self && self->logOuts == logOutsBefore) {
            self->HandleDialogResult(dialog, send, FacebookRequestResult(success, text));
        } else if (self) {
            // The login has changed since the dialog was opened, so the result must not go into
            // the record that is live now.
            self->OnSendEnded(send.requestType, send.fbIds);
        }
    };
    // Set before ShowUI, because the answer may come during that call and clear it. Set
    // afterwards, it would block the queue with no dialog open.
    giftInProgress = true;
    if (!SocialFactory::Facebook().ShowUI(*DialogFor(send, onResult))) {
        // No dialog was opened, so the failure is reported by hand. It takes the usual path, which
        // returns the counts and starts the next send.
        onResult(false, std::nullopt);
    }
}

void FacebookRequestManager::HandleDialogResult(int dialog, const RequestQueueObject& send,
                                                const FacebookRequestResult& result)
{
    if (send.applyRestrictions) {
        // After a failure or a cancel recipients is empty, so all the friends count as missed and
        // the whole advance count is taken back.
        const FriendIds missed = FilterNonRecipientGiftRequests(send.fbIds, result.recipients);
        RemoveGiftRequests(*send.giftDescription, missed, send.requestType);
    }
    if (result.IsSuccess()) {
        RecordSuccess(send, result.recipients);
    } else if (send.giftDescription == GiftItems::Life() && send.requestType == RequestType::Ask) {
        SocialTrackedData::Instance().SetAskForLives(true);
    }
    Persistence::LocalStorage::Instance().Save(GetTrackedData());

    OnRequestSent(result.IsSuccess(), result.errorType);
    // Listeners get all the friends after a cancel and none after an error, as recipients is empty
    // then.
    const bool isCancelled = result.errorType == RequestErrorType::UserCanceled;
    OnRequestCompleted(send.requestType, isCancelled ? send.fbIds : result.recipients);
    OnSendEnded(send.requestType, send.fbIds);
    // The late answer of an abandoned dialog is recorded, but must not free a slot that a newer
    // one holds. If dialog 4 was given up and 5 is open, the answer to 4 leaves giftInProgress
    // set.
    if (dialog == latestDialog) {
        giftInProgress = false;
        AdvanceQueue();
    }
}

void FacebookRequestManager::RecordSuccess(const RequestQueueObject& send, const FriendIds& recipients)
{
    if (!send.charmMessage.empty()) {
        Profile().GetCounters().Increment(Counters::MessagesSent());
    }
    RecordGiftSent(recipients, *send.giftDescription, send.requestType);
    // Logs the number of friends intended, whereas RecordGiftSent counts those reached.
    CorvelMetrics::Instance().LogSocialRequest(send.giftDescription->Key(), static_cast<int>(send.fbIds.size()));
    // A success can come without recipients, and then nobody has received anything.
    if (send.onReceived && !recipients.empty()) {
        send.onReceived();
    }
}

void FacebookRequestManager::RecordGiftSent(const FriendIds& userIds, const GiftDescription& gift, RequestType type)
{
    SocialTrackedData::Instance().RecordRequestSent(gift.Key(), static_cast<int>(userIds.size()), type);
    GiftGroupUtils::MarkRequestsByUsersAsRead(userIds, gift.Key());
    WendermoorObject::Instance().ReportSendGift(gift.Key(), gift.Contents());
}

// Each received ID removes one match, and an unknown one is ignored: A, B, C against C, A, D
// leaves B. intended is passed by value to serve as the working copy.
FriendIds FacebookRequestManager::FilterNonRecipientGiftRequests(FriendIds intended, const FriendIds& received)
{
    for (const std::string& id : received) {
        if (const auto found = std::ranges::find(intended, id); found != intended.end()) {
            intended.erase(found);
        }
    }
    return intended;
}

GiftRestrictions* FacebookRequestManager::GetGiftRestrictions(const std::string& giftKey)
{
    return GetTrackedData().GiftRestrictions.TryGet(giftKey);
}

void FacebookRequestManager::AddGiftRequests(const GiftDescription& gift, const FriendIds& fbids, RequestType type)
{
    // Changes are made to a local copy, so they count only once SetRestrictionData has stored it.
    // RemoveGiftRequests edits the stored counters in place.
    GiftRestrictions counters = GetTrackedData().GiftRestrictions.ValueOr(gift.Key());
    counters.Initialize(gift);
    counters.AddGiftRequests(type, fbids);
    GetTrackedData().SetRestrictionData(gift, std::move(counters));
    GetTrackedData().OnDataChanged();
}

void FacebookRequestManager::RemoveGiftRequests(const GiftDescription& gift, const FriendIds& fbids, RequestType type)
{
    if (GiftRestrictions* counters = GetGiftRestrictions(gift.Key())) {
        counters->RemoveGiftRequests(type, fbids);
        GetTrackedData().OnDataChanged();
    }
}

std::optional<ErrorDescription> FacebookRequestManager::CheckRestrictions(const GiftDescription* gift,
                                                                          const FriendIds& fbids, RequestType type)
{
    GiftRestrictions* counters = gift && IsLimited(*gift) ? GetGiftRestrictions(gift->Key()) : nullptr;
    const bool hasPeriod = counters && gift->Restriction == GiftRestrictionType::TimeSpan;
    // Without counters nothing has been sent yet, and once a period is over its counts no longer
    // apply; either way the send is allowed.
    if (!counters || fbids.empty() || (hasPeriod && counters->IsPeriodOver(*gift))) {
        return std::nullopt;
    }

    ErrorDescription error;
    // A limit of 0 or less means that there is no limit per period. The limit per friend is still
    // checked below.
    if (const int limit = gift->GetLimitPerPeriod(type); limit > 0) {
        const int excess = counters->AmountPastLimitPerPeriod(type, static_cast<int>(fbids.size()), limit);
        error.totalExceedAmount = std::max(excess, 0);
    }
    error.AddIdsWithErrors(counters->GetIdsAtLimit(type, fbids, gift->GetLimitPerFriend(type)));
    // With resetTime at 10000 and the clock at 9400 the wait is 600 seconds. A LifeTime gift has
    // no reset to wait for, so it gets 0.
    error.waitInSeconds = hasPeriod ? Engine::Numbers::WrapSub(counters->resetTime, WallClockSeconds()) : 0;
    GetTrackedData().OnDataChanged();
    // The wait alone is no error: either the amount or at least one friend must be over the limit.
    return error.totalExceedAmount > 0 || !error.FbIdsWithErrors.empty() ? std::optional(error) : std::nullopt;
}

} // namespace Tessarine
