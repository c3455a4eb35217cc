#pragma once

#include "engine/core/Json.h"
#include "engine/scene/Component.h"
#include "services/ads/client/AdImage.h"
#include "services/ads/client/AdPlatform.h"
#include "services/ads/client/IAd.h"

// What the two ways of showing the ad server's own pictures have in common.
namespace Kestro::FennixClient {

using ProviderHandleActionDelegate =
    std::function<void(const Engine::Json& payload, bool actionNeedsHandling, IAppStoreView& appStoreView)>;

/// The picture that a payload names as its "asset", over the whole screen until it is closed or clicked.
class ImageInterstitial : public IAd {
public:
    /// Ends in the callback, also when the interstitial has gone meanwhile.
    static Engine::Routine LoadCoroutine(Engine::Handle<ImageInterstitial> interstitial, Engine::Json payload,
                                         std::function<void()> onEnded);

    bool IsLoaded() const override { return adImage.IsLoaded(); }
    bool IsShowing() const { return showCompletedCallback != nullptr; }

    /// One that is not loaded completes at once.
    void Show(ShowCompletedDelegate showCompleted) override;
    void Close() { Finish(false); }
    void HandleClicked();
    virtual void Release();

protected:
    virtual void Appear(const std::shared_ptr<Engine::Texture>& picture) = 0;
    virtual void Disappear() = 0;

    ProviderHandleActionDelegate handleActionCallback;

private:
    void Finish(bool wasClicked);

    Engine::Json payload;
    AdImage adImage;
    AppStoreView appStoreView;
    ShowCompletedDelegate showCompletedCallback;
};

/// A provider of image interstitials.
class ImageAdProvider : public Engine::Component, public IAdProvider {
public:
    static constexpr std::string_view AD_TYPE = "fennix";

    using HandleActionDelegate = std::function<void(const Engine::Json& payload, bool actionNeedsHandling)>;

    std::string_view AdType() const final { return AD_TYPE; }

    /// What its interstitials call on a click: it offers the product's page, and then calls `HandleAction`.
    ProviderHandleActionDelegate ProviderActionDelegate();

    HandleActionDelegate HandleAction = OpenActionUrl;

private:
    static void OpenActionUrl(const Engine::Json& payload, bool actionNeedsHandling);
};

} // namespace Kestro::FennixClient
