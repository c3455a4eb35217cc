/*
 * Declares the native store and the state that its SDK callbacks share. The optionals double as
 * flags: the catalogue map tells whether the catalogue was built, the handler whether the store is
 * busy, and the queue whether a recovery is under way. A callback has to check or clear them in
 * step, or the store stays busy.
 */
#pragma once

#include <deque>

#include "engine/util/OrderedMap.h"
#include "sdk/notifications/CorvelBridge_NotificationCenter.h"
#include "sdk/store/CorvelBridge_MTX.h"
#include "store/purchase/MTXManager.h"

namespace Tessarine {

/// Sells through the native SDK's store, where each transaction is paid, granted and finalized in turn.
class MobileMTXManager : public MTXManager {
public:
    // A map that was built but matched no offers is not ready either.
    bool IsServiceReady() const override { return offerKeyToItem && !offerKeyToItem->empty(); }
    std::optional<std::string> GetOfferKeyForMTXItem(const std::string& sku) const override;
    const CorvelBridge_MTXCatalogItem* GetMTXItemForOfferKey(const std::string& key) const override;
    void BuildCatalogMap() override;
    void PurchaseOffer(const std::string& key, PurchaseCallbacks callbacks) override;
    void RecoverTransactions(PurchaseCallbacks callbacks) override;
    void RestorePurchases(OnRestorePurchasesDelegate onRestore) override;
    float TryGetMTXItemPrice(const std::string& key) const override;
    std::optional<std::string> TryGetMTXItemPriceWithCurrencyAndFormat(const std::string& key) const override;

private:
    using Transaction = CorvelBridge_MTXTransaction;

    /// Whom to tell about the transaction in progress.
    struct OfferHandler {
        void DoSuccess() const;
        void DoFailure(int code) const;
        void DoDeferred() const;

        // Empty at the start of a recovery, then set to the offer of each transaction resumed.
        std::string OfferKey;
        PurchaseCallbacks callbacks;
    };

    void OnFirstRun() override;
    void OnDestroy() override;
    void OnMTXNotification(const std::string& name, const Engine::Json& userData);
    void FinishRestore(bool success);

    MTXTransactionCallback CallbackTo(void (MobileMTXManager::*method)(const Transaction&));
    void PurchaseCallback(const Transaction& transaction);
    void HandleSuccessfulTransaction(const Transaction& transaction);
    bool ConfirmGrant(const std::string& transactionId, const std::string& offerKey);
    void HandleFailedTransaction(const Transaction& transaction);
    void Finalize(const Transaction& transaction);
    void FinalizeCallback(const Transaction& transaction);
    bool Resume(const Transaction& transaction);
    void HandleRecoveredTransactions();
    void Fail(int code);

    /// The handler to report to. Outside a recovery the store is idle from here on, so that a callback can buy again.
    OfferHandler TakeHandler();

    // Holds copies of the SDK's items. GetMTXItemForOfferKey points into it, so do not keep its
    // result across a BuildCatalogMap.
    std::optional<Engine::OrderedMap<std::string, CorvelBridge_MTXCatalogItem>> offerKeyToItem;
    std::optional<OfferHandler> offerHandler;
    // Those still waiting, without the one under way. An empty queue therefore still means a
    // recovery, until HandleRecoveredTransactions resets it.
    std::optional<std::deque<Transaction>> recoveredTransactions;
    // Kept so that OnDestroy can unregister the same listener; empty if OnFirstRun has not run.
    std::optional<CorvelBridge_NotificationListener> mtxListener;
    // While it is empty, messages about restored purchases are ignored.
    OnRestorePurchasesDelegate handleNextRestoreMessage;
};

} // namespace Tessarine
