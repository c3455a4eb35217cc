#pragma once

#include "app/IInitialize.h"
#include "engine/scene/Component.h"
#include "services/ads/client/IAd.h"
#include "services/ads/providers/IInterstitialSdk.h"

namespace Kestro::FennixClient {

/// Serves the ads that the server leaves to the interstitial ads SDK, as far as the player's age and consent allow.
class FennixDFPAdProvider final : public Engine::Component, public IAdProvider, public Tessarine::IInitialize {
public:
    static constexpr std::string_view AD_TYPE = "google_dfp";

    /// The SDK keeps clicks to itself, so this never reports one.
    class DFPOrreryAd final : public IAd {
    public:
        using Interstitial = Tessarine::IInterstitialSdk::Interstitial;

        /// Null for one that did not load.
        explicit DFPOrreryAd(std::shared_ptr<Interstitial> ad) : Ad(std::move(ad)) {}

        void Show(ShowCompletedDelegate showCompleted) override;
        bool IsLoaded() const override { return Ad != nullptr; }

    private:
        std::shared_ptr<Interstitial> Ad;
    };

    void Initialize(std::function<void()> onInitialized) override;

    std::string_view AdType() const override { return AD_TYPE; }
    void CreateAd(const Engine::Json& payload, CreateAdCallback callback) override;
};

} // namespace Kestro::FennixClient
