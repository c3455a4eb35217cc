#pragma once

#include "store/serveroffers/SavedOffer.h"
#include "ui/widgets/ICountdownProvider.h"

namespace Tessarine {

/// An offer of the server that runs out. It is saved, so it keeps its expiry over restarts and across devices.
class LimitedTimeOffer final : public SavedOffer<TimedFennixOfferPersistedData>, public ICountdownProvider {
public:
    /// Asks the server only while no offer is saved.
    void LoadPromotionData(const std::string& placementName) override;
    void OnAdJSONLoaded(const Engine::Json* table) override;
    void ReportEventToMetrics(const std::string& eventType) override;
    void HandleInterstitialClosed() override;
    void WipeOfferData() override;

    Engine::TimeSpan GetTimeRemaining() const override;
    bool ShouldOverrideDisplayToUseHours() const override { return false; }

    /// False once it has run out, or was bought here or on another device.
    bool IsOfferValid() const;
    /// It runs out all the same, but shows no countdown.
    bool IsOfferUntimed() const;
    /// If the clock was put back, the offer runs for its whole length from now.
    void KeepWithinLength();

private:
    bool AttemptLoadFromPersistence() override;
    void AdoptSavedOffer();
    void RunFor(Engine::TimeSpan length);

    /// In local time.
    Engine::DateTime expiryDate;
    bool timerNotShown = false;
};

} // namespace Tessarine
