/*
 * Ties an offer to a persisted record, so that a derived class can restore it without asking the
 * server. Initialize fetches the record and must come first, because the other methods use it
 * unchecked. When newer data arrives, the record is swapped and the offer is loaded from it again.
 */
#pragma once

#include "profile/save/GamePersistableManager.h"
#include "services/ads/placements/OfferRecords.h"
#include "store/serveroffers/ServerOffer.h"

namespace Tessarine {

/// An offer that is kept in a record of its own, over restarts and across devices.
template <class Record>
class SavedOffer : public ServerOffer, public Persistence::IPersistableConsumer {
public:
    void Initialize(Engine::Handle<Engine::Component> newBootstrapper, PromotionReadyCallback onReady) override
    {
        Promotion::Initialize(newBootstrapper, std::move(onReady));
        persistedData = Persistence::GamePersistableManager::GetPersistable<Record>(this);
    }

    void OnNetworkDataLoaded(const Persistence::PersistableType& /*type*/,
                             const std::shared_ptr<Persistence::IPersistable>& newData) override
    {
        // The cast is unchecked and relies on this consumer being registered for Record alone.
        persistedData = std::static_pointer_cast<Record>(newData);
        AttemptLoadFromPersistence();
    }

    void ClearOffer() override { persistedData->Reset(); }

    bool HasOfferShown() const { return persistedData->hasBeenShown; }
    void SetHasOfferShown(bool hasShown)
    {
        persistedData->hasBeenShown = hasShown;
        persistedData->OnDataChanged();
    }

protected:
    /// False when no offer is saved.
    virtual bool AttemptLoadFromPersistence() = 0;

    void LoadPictures()
    {
        // The URLs must be in the record before this call.
        StartCoroutine(LoadPromoAssetsCoroutine(persistedData->iconURL, persistedData->interstitialURL));
    }

    std::shared_ptr<Record> persistedData;
};

} // namespace Tessarine
