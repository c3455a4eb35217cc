/*
 * Decides how an offer is paid for and reports the outcome through the callbacks. Offers in a
 * virtual currency are paid from the inventory, real-money ones are accepted at once in the fake
 * loop or else passed to the store. The offers set on this component are handed to the store in
 * OnCreate, which the store needs before it can match its catalogue.
 */
#include "store/purchase/MTXDecider.h"

#include "app/App.h"
#include "app/AppEnvironment.h"
#include "app/platform/IPlugIns.h"
#include "content/items/InventoryItem.h"
#include "engine/io/Settings.h"
#include "engine/scene/SceneObject.h"
#include "profile/LocalRecords.h"
#include "profile/files/FileTransaction.h"
#include "store/OfferDescription.h"

namespace Tessarine {
namespace {

using Meta::PurchaseResultType;

constinit Engine::Handle<MTXDecider> decider;

template <class Callback, class... Args>
void CallIfSet(const Callback& callback, Args... arguments)
{
    if (callback) {
        callback(arguments...);
    }
}

/// By the time that the payment has gone through, the server may mean something else by the offer and by its key.
PurchaseCallbacks GrantAsShown(const IOffer& offer, PurchaseCallbacks callbacks)
{
    // The cast throws for any other kind of offer. Only the accepted callback is replaced;
    // rejected and deferred still receive the offer that the store looks up.
    IOffer* shown = &dynamic_cast<const OfferDescription&>(offer).AsItStands();
    callbacks.accepted = [shown, accepted = std::move(callbacks.accepted)](IOffer*) { CallIfSet(accepted, shown); };
    return callbacks;
}

} // namespace

void MTXDecider::Describe(Engine::Fields<MTXDecider>& fields)
{
    fields.Add("availableOffers", &MTXDecider::availableOffers);
}

Engine::Handle<MTXDecider> MTXDecider::GetInstance()
{
    return decider;
}

void MTXDecider::OnCreate()
{
    decider = this;
    Owner().KeepAcrossScenes();
    MTX::GetManager().InitializeOfferItems(availableOffers);

    // The store does not know a build under another id.
    fakePurchaseLoop = App::PlugIns().GetBundleId() != Engine::Settings::Get("store.expectedBundleId");
}

bool MTXDecider::IsFakePurchaseLoopEnabled() const
{
    return fakePurchaseLoop && !AppEnvironment::IsReleaseBuild();
}

bool MTXDecider::CanPurchaseOffer(const IOffer& offer) const
{
    const InventoryItem* currency = offer.Currency();
    // Real money has no balance to check here, so such an offer passes; an offer without a
    // currency does not.
    return currency && (!currency->VirtualItem || Inventory().CanSpendInventory(currency, offer.Cost()));
}

PurchaseResultType MTXDecider::PurchaseOffer(IOffer& offer, const PurchaseCallbacks& callbacks) const
{
    if (!offer.Currency()) {
        // Returns without calling any callback, so the caller has to act on the result.
        return PurchaseResultType::ContentError;
    }
    if (!CanPurchaseOffer(offer)) {
        CallIfSet(callbacks.rejected, &offer, PurchaseError::INSUFFICIENT_BALANCE);
        return PurchaseResultType::InsufficientBalance;
    }
    if (offer.Currency()->VirtualItem) {
        // Lives to the end of the block, so that the spend and the accepted callback fall within
        // one file transaction.
        const Persistence::FileTransaction paymentAndGoods;
        Inventory().SpendInventory(
            offer.Currency(), offer.Cost(), [&] { CallIfSet(callbacks.accepted, &offer); },
            [&] { CallIfSet(callbacks.rejected, &offer, PurchaseError::UNAVAILABLE); });
    } else if (IsFakePurchaseLoopEnabled()) {
        CallIfSet(callbacks.accepted, &offer);
    } else {
        MTX::GetManager().PurchaseOffer(offer.Key(), GrantAsShown(offer, callbacks));
    }
    // Means that the request was passed on, not that it was paid: a failed spend is told only
    // through the rejected callback.
    return PurchaseResultType::OK;
}

} // namespace Tessarine
