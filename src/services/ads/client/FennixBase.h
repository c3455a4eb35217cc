#pragma once

#include "engine/core/Event.h"
#include "services/ads/client/GameVariables.h"
#include "services/ads/client/TrackAd.h"
#include "services/ads/rewards/QuestClient.h"

#include <deque>

namespace Kestro::FennixClient {

/// The client of the ad server. Always held by shared_ptr: its requests keep it alive after it has been replaced.
class FennixBase : public std::enable_shared_from_this<FennixBase> {
public:
    static constexpr const char* version = "3";

    enum class FennixAdEventType {
        AdRequested,
        EmptyAdDataReceived,
        AdDataReceived,
        Timeout,
        AdLoaded,
        AdShown,
        AdClicked,
        AdClosed,
    };

    struct FennixAdEvent {
        FennixAdEventType EventType;
        std::string Placement;
        std::optional<std::string> AdId;
    };

    struct AdWithMetaData {
        std::shared_ptr<IAd> Ad = EmptyAd::Instance();
        std::optional<std::string> Id = "";
        std::string Placement;
    };

    using JsonAds = std::deque<std::shared_ptr<FennixNativeOrreryAd>>;
    using HasLoadedCallback = std::function<void(bool hasLoaded)>;
    /// Gets nothing when the answer came too late.
    using JsonAdsCallback = std::function<void(const std::optional<JsonAds>&)>;

    FennixBase(const std::string& urlScheme, const std::string& server, const std::string& product,
               const std::string& platform, const std::string& language, HttpHandle http);
    virtual ~FennixBase() = default;

    /// Escapes what a URI may not hold.
    static std::string UrlEncode(std::string_view text);
    std::string CreateUrlForPlacement(const std::string& placement) const { return urlPrefix + placement; }

    /// The first provider of a type serves it.
    void AddProvider(Engine::Handle<IAdProvider> provider) { adProviders.push_back(provider); }

    /// Makes the first of the placement's ads that loads the current one; even when it is late, and false is reported.
    void Load(const std::string& placement, const GameVariables& parameters, HasLoadedCallback hasLoadedCallback,
              int timeoutSeconds);
    /// Shows the current ad, and forgets it. Without one it never calls back.
    void Show(ShowCompletedDelegate showCompleted);

    /// The placement's ads as data; none is loaded.
    void GetAds(const std::string& placement, const GameVariables& parameters, JsonAdsCallback callback,
                int timeoutSeconds);

    /// Needs a `questClient`. An answer that comes late is dropped.
    void LoadQuests(const std::string& playerId, const GameVariables& parameters,
                    Tessarine::QuestClient::QuestResponseCallback callback, int timeoutSeconds);

    Engine::Event<const FennixAdEvent&> AdEvents;
    AdWithMetaData currentAd;
    std::shared_ptr<Tessarine::ILog> log = std::make_shared<Tessarine::OrreryLog>();
    std::shared_ptr<Tessarine::QuestClient> questClient;

protected:
    virtual std::shared_ptr<Utilities::ITimer> GetTimer() const { return std::make_shared<Utilities::Timer>(); }

private:
    /// One request of a placement, from its posting until it is answered.
    struct Request {
        std::string placement;
        std::shared_ptr<Utilities::ITimer> timer;
        /// Those that have yet to be tried.
        std::deque<Engine::Json> ads;
    };
    using RequestPtr = std::shared_ptr<Request>;
    using AnswerHandler = std::function<void(const RequestPtr&, int status, const std::string& text)>;

    void Post(const std::string& placement, const GameVariables& parameters, int timeoutSeconds,
              AnswerHandler onAnswer);
    void CreateAdQueue(Request& request, const std::string& text);
    void TryLoadAd(const RequestPtr& request, const HasLoadedCallback& hasLoadedCallback);
    void OnAdCreated(const RequestPtr& request, std::shared_ptr<IAd> ad, const HasLoadedCallback& hasLoadedCallback);
    IAdProvider& GetProvider(const std::optional<std::string>& code) const;
    std::shared_ptr<IAd> CreateTrackableAd(std::shared_ptr<IAd> ad, const Engine::Json& description) const;
    JsonAds LoadPersistentAds(const Request& request) const;

    std::string urlPrefix;
    HttpHandle http;
    std::vector<Engine::Handle<IAdProvider>> adProviders;
};

} // namespace Kestro::FennixClient
