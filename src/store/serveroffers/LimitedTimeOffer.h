#pragma once

#include "profile/save/IPersistable.h"
#include "store/serveroffers/ServerOffer.h"
#include "ui/widgets/ICountdownProvider.h"

namespace Tessarine {

class TimedFennixOfferPersistedData;

/// An offer of the server that runs out. It is saved, so it keeps its expiry over restarts and across devices.
class LimitedTimeOffer final : public ServerOffer, public Persistence::IPersistableConsumer, public ICountdownProvider {
public:
    void Initialize(Engine::Handle<Engine::Component> newBootstrapper, PromotionReadyCallback onReady) override;
    /// Asks the server only while no offer is saved.
    void LoadPromotionData(const std::string& placementName) override;
    void OnAdJSONLoaded(const Engine::Json* table) override;
    void ReportEventToMetrics(const std::string& eventType) override;
    void HandleInterstitialClosed() override;
    void ClearOffer() override;
    void WipeOfferData() override;

    void OnNetworkDataLoaded(const Persistence::PersistableType& type,
                             const std::shared_ptr<Persistence::IPersistable>& newData) override;

    Engine::TimeSpan GetTimeRemaining() const override;
    bool ShouldOverrideDisplayToUseHours() const override { return false; }

    /// False once it has run out, or was bought here or on another device.
    bool IsOfferValid() const;
    /// It runs out all the same, but shows no countdown.
    bool IsOfferUntimed() const;
    bool HasOfferShown() const;
    void SetHasOfferShown(bool hasShown);

private:
    /// False when no offer is saved.
    bool AttemptLoadFromPersistence();
    void AdoptSavedOffer();
    void LoadPictures();

    std::shared_ptr<TimedFennixOfferPersistedData> persistedData;
    /// In local time.
    Engine::DateTime expiryDate;
    bool timerNotShown = false;
};

} // namespace Tessarine
