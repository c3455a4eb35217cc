#pragma once

#include "engine/scene/Component.h"
#include "services/ads/client/IAd.h"

namespace Kestro::FennixClient {

/// The request for a rating, which only another kind of phone can show. Here it is over as soon as it begins.
class RateMyAppForIOSAdProvider final : public Engine::Component, public IAdProvider {
public:
    static constexpr std::string_view AD_TYPE = "ios_rate_my_app";

    class RateMyAppForIosIad final : public IAd {
    public:
        void Show(ShowCompletedDelegate showCompleted) override { showCompleted(false); }
        bool IsLoaded() const override { return true; }
    };

    std::string_view AdType() const override { return AD_TYPE; }
    void CreateAd(const Engine::Json&, CreateAdCallback callback) override { callback(RateMyAppIad); }

private:
    std::shared_ptr<IAd> RateMyAppIad = std::make_shared<RateMyAppForIosIad>();
};

} // namespace Kestro::FennixClient
