/*
 * Keeps what a store needs whatever its platform: the offers it may sell and the last
 * transaction's id.
 */
#pragma once

#include "engine/scene/Component.h"
#include "store/purchase/IMTX.h"

namespace Tessarine {

/// What the phone's and the web's store have in common.
class MTXManager : public Engine::Component, public IMTX {
public:
    // Replaces any earlier list. Only pointers are kept, so the offers must outlive their use
    // here.
    void InitializeOfferItems(std::vector<OfferDescription*> offers) override { availableOffers = std::move(offers); }
    OfferDescription* GetOfferForKey(const std::string& offerKey) const override;
    const std::optional<std::string>& GetLastTransactionId() const override { return lastTransactionId; }

protected:
    std::optional<std::string> lastTransactionId;

private:
    std::vector<OfferDescription*> availableOffers;
};

} // namespace Tessarine
