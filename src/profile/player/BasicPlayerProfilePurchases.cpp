/*
 * Handles buying offers and granting what they contain. When the store's catalog has been
 * refreshed, MTXInitialize maps it and recovers earlier transactions; PurchaseOffer starts new
 * ones. Both paths meet in MTXPurchaseSuccess, which grants the items and then tells listeners,
 * while AccountForPayment runs only for purchases started here.
 */
#include "profile/player/BasicPlayerProfile.h"

#include "content/maps/Counters.h"
#include "content/maps/Currencies.h"
#include "profile/cloud/VarnokStorage.h"
#include "profile/files/FileTransaction.h"
#include "profile/save/LocalStorage.h"
#include "sdk/notifications/CorvelBridge_NotificationCenter.h"
#include "sdk/store/CorvelBridge_MTX.h"
#include "store/IOffer.h"
#include "store/purchase/MTXDecider.h"

namespace Tessarine::Meta {

void BasicPlayerProfile::ListenForCatalog()
{
    // The listener can outlive the profile, so it holds a handle instead of a bare pointer and
    // unregisters itself at the first refresh after the profile is gone.
    const auto onRefreshed = [self = Engine::Handle<BasicPlayerProfile>(this)](const auto&, const auto&,
                                                                               const auto& listener) {
        if (self) {
            self->MTXInitialize();
        } else {
            CorvelBridge_NotificationCenter::UnregisterListener(listener);
        }
    };
    CorvelBridge_NotificationCenter::RegisterListener(CorvelBridge_MTX::NOTIFICATION_REFRESH_CATALOG_FINISHED,
                                                      CorvelBridge_NotificationListener(onRefreshed));
}

void BasicPlayerProfile::MTXInitialize()
{
    const Engine::Handle<BasicPlayerProfile> self = this;
    // The map is built before recovery, because recovered transactions are reported as offers.
    MTX::GetManager().BuildCatalogMap();
    MTX::GetManager().RecoverTransactions(
        {.accepted = [self](IOffer* offer) { self->MTXPurchaseSuccess(offer); },
         .rejected = [self](IOffer* offer, int code) { self->OnMTXFailed(offer, code); },
         .deferred = [self](IOffer* offer) { self->OnMTXDeferred(offer); }});
}

PurchaseResultType BasicPlayerProfile::PurchaseOffer(IOffer* offer, OnOfferDelegate onPurchaseAccepted,
                                                     OnMTXErrorDelegate onPurchaseRejected,
                                                     OnOfferDelegate onPurchaseDeferred)
{
    const Engine::Handle<BasicPlayerProfile> self = this;
    // Currency and cost are copied now, so the payment is booked at the terms in force when the
    // purchase began.
    const OnOfferDelegate accepted = [self, currency = offer->Currency(), cost = offer->Cost(),
                                      onPurchaseAccepted](IOffer* bought) {
        self->MTXPurchaseSuccess(bought);
        if (onPurchaseAccepted) {
            onPurchaseAccepted(bought);
        }
        // Comes last, after the items are granted and the caller's own callback has run.
        self->AccountForPayment(currency, cost);
    };
    const OnMTXErrorDelegate rejected = [self, onPurchaseRejected](IOffer* refused, int code) {
        self->OnMTXFailed(refused, code);
        if (onPurchaseRejected) {
            onPurchaseRejected(refused, code);
        }
    };
    const OnOfferDelegate deferred = [self, onPurchaseDeferred](IOffer* pending) {
        self->OnMTXDeferred(pending);
        if (onPurchaseDeferred) {
            onPurchaseDeferred(pending);
        }
    };
    profileData->OnDataChanged();
    return MTXDecider::GetInstance()->PurchaseOffer(*offer, {accepted, rejected, deferred});
}

bool BasicPlayerProfile::CanPurchaseOffer(const IOffer* offer) const
{
    return MTXDecider::GetInstance()->CanPurchaseOffer(*offer);
}

void BasicPlayerProfile::GrantOfferItems(const IOffer* offer)
{
    if (!offer) {
        return;
    }
    // Groups the saves of all the items, so that an offer is not left half granted on disk.
    const Persistence::FileTransaction transaction;
    for (const auto& [item, quantity] : offer->Items()) {
        const auto* stock = dynamic_cast<const IInventoryItem*>(item);
        // Upgrades are tested first, because they are passed on as inventory items too and would
        // otherwise be added as plain stock.
        if (dynamic_cast<const IUpgradeItem*>(item)) {
            playerInventory.Upgrade(stock, quantity);
        } else if (stock) {
            playerInventory.AddInventory(stock, quantity);
        }
        // Not an else branch: an item that is both stock and timed gets both. Three of an item
        // lasting one hour extend it by three hours.
        if (const auto* timed = dynamic_cast<const ITemporalItem*>(item)) {
            playerTemporals.ExtendBy(timed, timed->DefaultInitialDuration() * quantity);
        }
    }
    // What has been paid for waits neither for the next pass nor for a cascade behind the store to end.
    Persistence::LocalStorage::Instance().DoLocalSavesImmediately(Persistence::IsBoardBusy());
}

void BasicPlayerProfile::MTXPurchaseSuccess(IOffer* offer)
{
    // Granted first, so that listeners to OnMTXSuccess find the items already there.
    GrantOfferItems(offer);
    OnMTXSuccess(offer);
}

// Payments in a currency other than dollars or gold need nothing more here.
void BasicPlayerProfile::AccountForPayment(const IInventoryItem* currency, int cost)
{
    if (currency == Currencies::Dollars()) {
        Persistence::VarnokStorage::Instance().DoNetworkSavesImmediately(true);
    } else if (currency == Currencies::Gold()) {
        playerCounters.Increment(Counters::CurrencySpent(), cost);
    }
}

} // namespace Tessarine::Meta
