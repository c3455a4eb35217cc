/*
 * Asks the ad server for a placement's ads and turns the answer into something to show. Load runs
 * through Post and CreateAdQueue, then TryLoadAd and OnAdCreated take turns until an ad loads or
 * the queue is empty; the winner waits in currentAd for Show. GetAds shares the first two steps
 * but returns the ads as data and leaves currentAd alone. Each request has its own queue and
 * timer, whereas currentAd is shared, so the load that finishes last replaces an ad not yet shown.
 */
#include "services/ads/client/FennixBase.h"

#include "app/net/JsonMembers.h"

namespace Kestro::FennixClient {

using namespace Tessarine;
using Engine::Json;
using enum FennixBase::FennixAdEventType;

namespace {

/// Each ad that fails at once takes the search a call deeper.
constexpr std::size_t MOST_ADS_IN_AN_ANSWER = 64;

// A variable without a value is sent as a JSON null, so the server still sees its name.
std::string RequestBody(const GameVariables& parameters)
{
    Json variables = Json::object();
    for (const auto& [name, value] : parameters) {
        variables[name] = value ? Json(*value) : Json();
    }
    return Engine::ToText({{"game_variables", std::move(variables)}});
}

// Returns a copy, and null for a payload that is no object, so providers are never handed a bare
// list or text.
Json PayloadOf(const Json& ad)
{
    const Json& payload = MemberOf(ad, "payload");
    return payload.is_object() ? payload : Json();
}

} // namespace

// Product p, platform ios and language en make the prefix end in /3/p/ios/en/, and its last slash
// lets a placement be appended directly.
FennixBase::FennixBase(const std::string& urlScheme, const std::string& server, const std::string& product,
                       const std::string& platform, const std::string& language, HttpHandle http)
    : urlPrefix(fmt::format("{}{}/{}/{}/{}/{}/", urlScheme, server, version, product, platform, language)), http(http)
{
}

std::string FennixBase::UrlEncode(std::string_view text)
{
    // The percent sign is absent, so text that is already escaped gets escaped again: %20 becomes
    // %2520. Delimiters such as / and & are kept, which suits a whole address.
    constexpr std::string_view PUNCTUATION = "-._~:/?#[]@!$&'()*+,;=";
    std::string encoded;
    for (const char letter : text) {
        // std::isalnum is undefined for negative values, which a plain char may hold for bytes
        // above 127.
        const auto byte = static_cast<unsigned char>(letter);
        const bool isAllowed = std::isalnum(byte) || PUNCTUATION.find(letter) != std::string_view::npos;
        encoded += isAllowed ? std::string(1, letter) : fmt::format("%{:02X}", byte);
    }
    return encoded;
}

void FennixBase::Post(const std::string& placement, const GameVariables& parameters, int timeoutSeconds,
                      AnswerHandler onAnswer)
{
    AdEvents({AdRequested, placement, {}});
    // The transport gets the timer by reference. Binding the request into the answer handler keeps
    // that timer alive for as long as the handler is held, and puts the request before the status
    // and text.
    const auto request = std::make_shared<Request>(Request{placement, GetTimer(), {}});
    request->timer->Start(timeoutSeconds);
    http->Post(CreateUrlForPlacement(placement), RequestBody(parameters), *request->timer,
               std::bind_front(std::move(onAnswer), request));
}

void FennixBase::CreateAdQueue(Request& request, const std::string& text)
{
    const Json answer = DecodeTable(text);
    for (const Json& ad : ListOf(answer, "ads")) {
        // Entries that are not objects do not count towards the limit: of 70 objects the first 64
        // are queued and the rest are dropped.
        if (ad.is_object() && request.ads.size() < MOST_ADS_IN_AN_ANSWER) {
            log->Debug(fmt::format("Queueing ad {0}", TextOf(ad, "id").value_or("")));
            request.ads.push_back(ad);
        }
    }
    // Listeners hear of the ads after the whole queue is built, and before any ad is tried.
    for (const Json& ad : request.ads) {
        AdEvents({AdDataReceived, request.placement, TextOf(ad, "id")});
    }
}

void FennixBase::Load(const std::string& placement, const GameVariables& parameters,
                      HasLoadedCallback hasLoadedCallback, int timeoutSeconds)
{
    Post(placement, parameters, timeoutSeconds,
         [self = shared_from_this(), hasLoadedCallback](const RequestPtr& request, int, const std::string& text) {
             self->log->Debug(fmt::format("Fennix response: {0}", text));
             self->CreateAdQueue(*request, text);
             self->TryLoadAd(request, hasLoadedCallback);
         });
}

// The ad being tried stays at the front until OnAdCreated removes it. With A failing and B
// loading, the queue goes from A, B to B to empty. A provider must therefore call back exactly
// once: a second call would remove the next ad, and no call would leave the caller unanswered.
void FennixBase::TryLoadAd(const RequestPtr& request, const HasLoadedCallback& hasLoadedCallback)
{
    if (request->ads.empty()) {
        hasLoadedCallback(false);
        AdEvents({EmptyAdDataReceived, request->placement, {}});
        return;
    }
    IAdProvider& provider = GetProvider(TextOf(request->ads.front(), "provider"));
    provider.CreateAd(PayloadOf(request->ads.front()),
                      [self = shared_from_this(), request, hasLoadedCallback](std::shared_ptr<IAd> ad) {
                          self->OnAdCreated(request, std::move(ad), hasLoadedCallback);
                      });
}

void FennixBase::OnAdCreated(const RequestPtr& request, std::shared_ptr<IAd> ad,
                             const HasLoadedCallback& hasLoadedCallback)
{
    // Moved out before the pop, which destroys the front element; the id and tracking addresses
    // are still needed below.
    const Json description = std::move(request->ads.front());
    request->ads.pop_front();
    if (!ad->IsLoaded()) {
        log->Debug("ad not loaded, trying to load another...");
        TryLoadAd(request, hasLoadedCallback);
        return;
    }
    // Set before the event and the callback, so either of them may call Show at once.
    currentAd = {CreateTrackableAd(std::move(ad), description), TextOf(description, "id"), request->placement};
    // The timer is read only after an ad has loaded. With a timeout of 5 seconds, an ad that loads
    // after 7 raises Timeout and reports false.
    const bool isLate = request->timer->TimeoutExceeded();
    AdEvents({isLate ? Timeout : AdLoaded, request->placement, currentAd.Id});
    hasLoadedCallback(!isLate);
}

// Handles that no longer point to a provider are skipped. An unmatched type gets the shared null
// provider, so callers need no check.
IAdProvider& FennixBase::GetProvider(const std::optional<std::string>& code) const
{
    for (const Engine::Handle<IAdProvider>& provider : adProviders) {
        if (provider && provider->AdType() == code) {
            return *provider;
        }
    }
    return NullAdProvider::Instance();
}

std::shared_ptr<IAd> FennixBase::CreateTrackableAd(std::shared_ptr<IAd> ad, const Json& description) const
{
    const Json payload = PayloadOf(description);
    // The mere presence of the key decides, whatever its value.
    if (payload.contains("reward")) {
        return std::make_shared<AdWithReward>(std::move(ad), http, TrackingUrls::Of(description), payload, log);
    }
    return std::make_shared<TrackAd>(std::move(ad), http, TrackingUrls::Of(description), log);
}

void FennixBase::Show(ShowCompletedDelegate showCompleted)
{
    // Emptied before the ad is shown, so an ad loaded meanwhile is kept and a second Show cannot
    // repeat this one.
    const AdWithMetaData showing = std::exchange(currentAd, {});
    AdEvents({AdShown, showing.Placement, showing.Id});
    // The placement and id are copied because the local record is gone when the ad closes. The
    // caller hears of the close before the event listeners do.
    showing.Ad->Show([self = shared_from_this(), showCompleted = std::move(showCompleted),
                      placement = showing.Placement, id = showing.Id](bool wasClicked) {
        showCompleted(wasClicked);
        self->AdEvents({wasClicked ? AdClicked : AdClosed, placement, id});
    });
}

void FennixBase::GetAds(const std::string& placement, const GameVariables& parameters, JsonAdsCallback callback,
                        int timeoutSeconds)
{
    Post(placement, parameters, timeoutSeconds,
         [self = shared_from_this(), callback](const RequestPtr& request, int status, const std::string& text) {
             self->log->Debug(fmt::format("GetAds completed: {0}, {1}", status, text));
             self->CreateAdQueue(*request, text);
             // Lateness counts only when there are ads: a late answer without any gives an empty
             // list, not nothing.
             const bool isLate = !request->ads.empty() && request->timer->TimeoutExceeded();
             callback(isLate ? std::nullopt : std::optional(self->LoadPersistentAds(*request)));
         });
}

FennixBase::JsonAds FennixBase::LoadPersistentAds(const Request& request) const
{
    JsonAds records;
    for (const Json& ad : request.ads) {
        const std::optional<std::string> id = TextOf(ad, "id");
        log->Debug(fmt::format("Loading ad {0}", id.value_or("")));
        // An ad lacking one of these three members is left out, so the result can be shorter than
        // the queue.
        if (!ad.contains("payload") || !ad.contains("view_track") || !ad.contains("click_track")) {
            continue;
        }
        Json payload = MemberOf(ad, "payload");
        // The payload travels on alone as text, so it takes the ad's id along unless it has its
        // own.
        if (payload.is_object() && !payload.contains("id")) {
            payload["id"] = id ? Json(*id) : Json();
        }
        records.push_back(std::make_shared<FennixNativeOrreryAd>(http, Engine::ToText(payload), TrackingUrls::Of(ad),
                                                                 std::make_unique<AppStoreView>()));
    }
    return records;
}

void FennixBase::LoadQuests(const std::string& playerId, const GameVariables& parameters,
                            Tessarine::QuestClient::QuestResponseCallback callback, int timeoutSeconds)
{
    if (!questClient) {
        throw std::logic_error("the ad client has been given no quest client");
    }
    const std::shared_ptr<Utilities::ITimer> timer = GetTimer();
    timer->Start(timeoutSeconds);
    // Captures the timer and log but not the client, so the answer can be handled after the client
    // is gone. A late answer leaves the callback uncalled.
    questClient->GetQuests(playerId, parameters, [timer, log = log, callback](const auto& quests) {
        if (timer->TimeoutExceeded()) {
            log->Debug("Quest response received, but timeout is expired.");
        } else {
            callback(quests);
        }
    });
}

} // namespace Kestro::FennixClient
