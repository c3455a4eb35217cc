#pragma once

#include "profile/save/IPersistable.h"
#include "store/serveroffers/ServerOffer.h"

namespace Tessarine {

class StaticFennixOfferPersistedData;

/// An offer of the server without a timer. It is saved until it has been shown.
class StaticOffer final : public ServerOffer, public Persistence::IPersistableConsumer {
public:
    void Initialize(Engine::Handle<Engine::Component> newBootstrapper, PromotionReadyCallback onReady) override;
    /// Asks the server only while no offer is saved, or when the saved one's picture is no longer to be had.
    void LoadPromotionData(const std::string& placementName) override;
    void OnAdJSONLoaded(const Engine::Json* table) override;
    void ReportEventToMetrics(const std::string& eventType) override;
    void ClearOffer() override;

    void OnNetworkDataLoaded(const Persistence::PersistableType& type,
                             const std::shared_ptr<Persistence::IPersistable>& newData) override;

    bool HasOfferShown() const;
    void SetHasOfferShown(bool hasShown);

private:
    void PromotionReady(bool ready, const TexturePtr& icon) override;

    /// False when no offer is saved.
    bool AttemptLoadFromPersistence();
    void LoadPictures();

    std::shared_ptr<StaticFennixOfferPersistedData> persistedData;
    /// The placement to ask if the saved offer's picture fails; empty once it has been asked.
    std::string unaskedPlacement;
};

} // namespace Tessarine
