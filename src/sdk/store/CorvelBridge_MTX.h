#pragma once

#include "sdk/store/CorvelBridge_MTXCatalogItem.h"
#include "sdk/store/CorvelBridge_MTXError.h"
#include "sdk/store/CorvelBridge_MTXTransaction.h"

namespace Tessarine {

enum class CorvelBridge_PromotedPaymentAction : int32_t { PROMOTED_PAYMENT_DELAY, PROMOTED_PAYMENT_ACKNOWLEDGED };
enum class CorvelBridge_StorePromotionVisibility : int32_t { DEFAULT, HIDE, SHOW };

// These four come on the main thread, on a later frame, and can outlive their caller: capture a handle.
using MTXTransactionCallback = std::function<void(const CorvelBridge_MTXTransaction& transaction)>;
using MTXCompletionCallback = std::function<void(const CorvelBridge_Error& error)>;
using MTXPromotedItemsCallback = std::function<void(const Sdk::TextList& skus, const CorvelBridge_Error& error)>;
using MTXStorePromotionVisibilityCallback =
    std::function<void(CorvelBridge_StorePromotionVisibility visibility, const CorvelBridge_Error& error)>;

/// Runs on a thread of the SDK, so it must touch nothing that belongs to the main one.
using MTXPromotedPaymentCallback = std::function<CorvelBridge_PromotedPaymentAction(const std::string& sku)>;

/// The SDK's store. A purchase takes three steps, each started from the callback of the one before: PurchaseItem,
/// ItemGranted and FinalizeTransaction. A step that returns an error has been refused, and no callback follows.
class CorvelBridge_MTX : public Sdk::Wrapper<CorvelBridge_MTX> {
public:
    using CatalogItems = std::vector<CorvelBridge_MTXCatalogItem>;
    using Transactions = std::vector<CorvelBridge_MTXTransaction>;

    static constexpr int ERROR_BILLING_UNAVAILABLE = 10001;
    static constexpr int ERROR_USER_CANCELED = 10002;
    static constexpr int ERROR_ITEM_ALREADY_PURCHASED = 10003;
    static constexpr int ERROR_ITEM_UNAVAILABLE = 10004;

    static constexpr char NOTIFICATION_REFRESH_CATALOG_FINISHED[] = "corvel.notification.mtx.refreshcatalogfinished";
    static constexpr char NOTIFICATION_RESTORE_PURCHASED_TRANSACTIONS_FINISHED[] =
        "corvel.notification.mtx.restorepurchasedtransactionsfinished";
    static constexpr char NOTIFICATION_TRANSACTIONS_RECOVERED[] = "corvel.notification.mtx.transactionsrecovered";

    /// Ends with NOTIFICATION_REFRESH_CATALOG_FINISHED.
    void RefreshAvailableCatalogItems() const { Core::Call<"CorvelBridge_MTX_refreshAvailableCatalogItems">(); }
    CatalogItems GetAvailableCatalogItems() const
    {
        return Core::Call<"CorvelBridge_MTX_getAvailableCatalogItems", CatalogItems>();
    }

    CorvelBridge_Error PurchaseItem(const Text& sku, MTXTransactionCallback purchaseCallback,
                                    const Text& metadata) const;
    CorvelBridge_Error ItemGranted(const Text& transactionId, CorvelBridge_MTXCatalogItem::Type itemType,
                                   MTXTransactionCallback callback) const;
    CorvelBridge_Error FinalizeTransaction(const Text& transactionId, MTXTransactionCallback callback) const;
    /// Takes an unfinished transaction up at the step where it stopped.
    CorvelBridge_Error ResumeTransaction(const Text& transactionId, MTXTransactionCallback purchaseCallback,
                                         MTXTransactionCallback itemGrantedCallback,
                                         MTXTransactionCallback finalizeCallback) const;

    /// Ends with NOTIFICATION_RESTORE_PURCHASED_TRANSACTIONS_FINISHED.
    void RestorePurchasedTransactions() const { Core::Call<"CorvelBridge_MTX_restorePurchasedTransactions">(); }
    Transactions GetPurchasedTransactions() const
    {
        return Core::Call<"CorvelBridge_MTX_getPurchasedTransactions", Transactions>();
    }
    Transactions GetPendingTransactions() const
    {
        return Core::Call<"CorvelBridge_MTX_getPendingTransactions", Transactions>();
    }
    /// Those that an earlier run left unfinished.
    Transactions GetRecoveredTransactions() const
    {
        return Core::Call<"CorvelBridge_MTX_getRecoveredTransactions", Transactions>();
    }

    void SetPlatformParameters(const TextMap& parameters) const
    {
        Core::Call<"CorvelBridge_MTX_setPlatformParameters">(parameters);
    }

    // What the platform's own store front promotes.
    void RegisterPromotedPaymentHandler(MTXPromotedPaymentCallback handler) const;
    void FetchStorePromotionOrder(MTXPromotedItemsCallback callback) const;
    void UpdateStorePromotionOrder(const TextList& skus, MTXCompletionCallback callback) const;
    void FetchStorePromotionVisibility(const Text& sku, MTXStorePromotionVisibilityCallback callback) const;
    void UpdateStorePromotionVisibility(const Text& sku, CorvelBridge_StorePromotionVisibility visibility,
                                        MTXCompletionCallback callback) const;
};

} // namespace Tessarine
