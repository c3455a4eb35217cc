#pragma once

#include "app/debug/OrreryLog.h"
#include "app/net/OrreryHttp.h"
#include "engine/core/Handle.h"
#include "engine/core/Json.h"
#include "engine/scene/Routine.h"
#include "services/ads/client/AdImage.h"
#include "services/ads/client/AdPlatform.h"
#include "services/ads/client/IAd.h"

namespace Kestro::FennixClient {

using HttpHandle = Engine::Handle<Utilities::IHttp>;

/// Where the server wants to hear what became of an ad. Nothing is sent to one that is absent.
struct TrackingUrls {
    static TrackingUrls Of(const Engine::Json& ad);

    std::optional<std::string> viewTrackUrl;
    std::optional<std::string> clickTrackUrl;
    std::optional<std::string> installTrackUrl;
};

/// Shows another ad, and tells the server of the view and of a click.
class TrackAd : public IAd, public std::enable_shared_from_this<TrackAd> {
public:
    TrackAd(std::shared_ptr<IAd> adToWrap, HttpHandle http, TrackingUrls urls, std::shared_ptr<Tessarine::ILog> log);

    void Show(ShowCompletedDelegate showCompleted) override;
    bool IsLoaded() const override { return adToWrap->IsLoaded(); }

    void TrackView() const { Post(urls.viewTrackUrl); }
    void TrackClick() const { Post(urls.clickTrackUrl); }
    void TrackInstall() const;

protected:
    virtual void OnClicked() const { TrackClick(); }

    HttpHandle http;

private:
    void Post(const std::optional<std::string>& url) const;

    std::shared_ptr<IAd> adToWrap;
    TrackingUrls urls;
    std::shared_ptr<Tessarine::ILog> log;
};

/// An ad whose click redeems a claim token, in place of being tracked.
class AdWithReward final : public TrackAd {
public:
    AdWithReward(std::shared_ptr<IAd> adToWrap, HttpHandle http, TrackingUrls urls, const Engine::Json& payload,
                 std::shared_ptr<Tessarine::ILog> log);

    bool HasReward() const override { return reward.is_object(); }
    /// What the ad promises; the claim service decides what is paid. Null for none.
    const Engine::Json& GetReward() const { return reward; }

private:
    void OnClicked() const override;

    Engine::Json reward;
    std::string claimToken;
};

/// An ad that is only data: its consumer reads the payload, and shows it in its own way if at all.
class FennixNativeOrreryAd final : public TrackAd {
public:
    using LoadCallback = std::function<void(FennixNativeOrreryAd&)>;

    FennixNativeOrreryAd(HttpHandle http, std::string payload, TrackingUrls urls,
                         std::unique_ptr<IAppStoreView> appStoreView);

    const std::string& GetPayload() const { return payload; }
    /// Null unless the payload is an object.
    Engine::Json GetHashtablePayload() const;

    /// Downloads the payload's "asset".
    Engine::Routine LoadCoroutine(LoadCallback loadCallback);
    bool IsLoaded() const override { return adImage.IsLoaded(); }
    std::shared_ptr<Engine::Texture> GetTexture() const { return adImage.GetTexture(); }
    void Release() { adImage.Release(); }

    /// Reports a click. True when opening the ad's address is left to the caller.
    bool HandleAction();

private:
    std::string payload;
    std::unique_ptr<IAppStoreView> appStoreView;
    AdImage adImage;
};

} // namespace Kestro::FennixClient
