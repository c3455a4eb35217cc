#pragma once

#include "store/serveroffers/Promotion.h"

namespace Tessarine {

/// An ad for another of the maker's apps. A tap opens that app, or its store page when it is not installed.
class CrossPromotion final : public Promotion {
public:
    void OnAdJSONLoaded(const Engine::Json* table) override;
    void ReportEventToMetrics(const std::string& eventType) override;
    void HandleInterstitialClickThrough() override;

private:
    std::string promoAppURL;
    std::string promoURIScheme;
};

} // namespace Tessarine
