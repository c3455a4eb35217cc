#pragma once

#include "store/serveroffers/SavedOffer.h"

namespace Tessarine {

/// An offer of the server without a timer. It is saved until it has been shown.
class StaticOffer final : public SavedOffer<StaticFennixOfferPersistedData> {
public:
    /// Asks the server only while no offer is saved, or when the saved one's picture is no longer to be had.
    void LoadPromotionData(const std::string& placementName) override;
    void OnAdJSONLoaded(const Engine::Json* table) override;
    void ReportEventToMetrics(const std::string& eventType) override;

private:
    void PromotionReady(bool ready, const TexturePtr& icon) override;
    bool AttemptLoadFromPersistence() override;

    /// The placement to ask if the saved offer's picture fails; empty once it has been asked.
    std::string unaskedPlacement;
};

} // namespace Tessarine
