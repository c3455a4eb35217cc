#pragma once

#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "profile/IPlayerProfile.h"
#include "store/purchase/IMTX.h"

namespace Tessarine {

namespace Events {

/// Coins were spent on an offer. The screen that sold it sends this.
struct VirtualCurrencySpent {
    const IOffer* Offer = nullptr;
    std::string SubType;
};

} // namespace Events

/// Takes the price of an offer: from the inventory, or through the store when it is real money.
/// Screens buy through the player's profile, which asks this and then grants the items.
class MTXDecider : public Engine::Component {
public:
    static void Describe(Engine::Fields<MTXDecider>& fields);
    static Engine::Handle<MTXDecider> GetInstance();

    /// What the catalogue may sell.
    const std::vector<OfferDescription*>& GetAvailableOffers() const { return availableOffers; }
    bool IsServiceReady() const { return MTX::GetManager().IsServiceReady(); }

    /// Real-money offers are then free. Never in a release build.
    bool IsFakePurchaseLoopEnabled() const;
    void EnableFakePurchaseLoop(bool enabled) { fakePurchaseLoop = enabled; }

    bool CanPurchaseOffer(const IOffer& offer) const;
    /// An offer for real money must be an OfferDescription. It is granted as it stands now, however long the player
    /// pays.
    Meta::PurchaseResultType PurchaseOffer(IOffer& offer, const PurchaseCallbacks& callbacks) const;

private:
    void OnCreate() override;

    std::vector<OfferDescription*> availableOffers;
    bool fakePurchaseLoop = false;
};

} // namespace Tessarine
