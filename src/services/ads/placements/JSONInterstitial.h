#pragma once

#include "services/links/DeepLinkController.h"
#include "store/serveroffers/Promotion.h"

namespace Tessarine {

/// A picture on the map that may lead somewhere, and may bring a gift. The gift is paid as soon as the ad's data has
/// come, whether or not the picture is ever shown.
class JSONInterstitial final : public Promotion {
public:
    void OnAdJSONLoaded(const Engine::Json* result) override;
    void ReportEventToMetrics(const std::string& eventType) override;
    void HandleInterstitialClickThrough() override;

private:
    void SendRewardMetrics() const;

    std::string clickThroughURL;
    DeepLinkController::Granted rewards;
};

} // namespace Tessarine
