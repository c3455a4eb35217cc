#pragma once

#include <functional>
#include <limits>
#include <optional>
#include <string>
#include <vector>

namespace Tessarine {

class CorvelBridge_MTXCatalogItem;
class IOffer;
class OfferDescription;

/// The game's own reasons for a rejected purchase. Any other code is the SDK's, as it gave it.
namespace PurchaseError {
inline constexpr int INSUFFICIENT_BALANCE = std::numeric_limits<int>::min();

/// The spend failed, or the catalogue is not loaded or lacks the offer.
inline constexpr int UNAVAILABLE = 100;
inline constexpr int ALREADY_GRANTED = 666;
} // namespace PurchaseError

/// How a purchase ends. Each may be empty.
struct PurchaseCallbacks {
    std::function<void(IOffer* offer)> accepted;
    std::function<void(IOffer* offer, int code)> rejected;
    std::function<void(IOffer* offer)> deferred;
};

using OnRestorePurchasesDelegate = std::function<void(bool success, const std::vector<OfferDescription*>& offers)>;

/// The store that takes real money. It does one purchase, or one recovery, at a time.
class IMTX {
public:
    virtual ~IMTX() = default;

    /// Whether the catalogue has come and sells anything.
    virtual bool IsServiceReady() const = 0;

    virtual std::optional<std::string> GetOfferKeyForMTXItem(const std::string& sku) const = 0;
    /// Null unless the native SDK's catalogue has the offer.
    virtual const CorvelBridge_MTXCatalogItem* GetMTXItemForOfferKey(const std::string& offerKey) const = 0;
    virtual OfferDescription* GetOfferForKey(const std::string& offerKey) const = 0;
    virtual void InitializeOfferItems(std::vector<OfferDescription*> offers) = 0;

    /// Matches the SDK's catalogue with the offers.
    virtual void BuildCatalogMap() = 0;

    /// While the store is busy the request is dropped, and none of the callbacks is called.
    virtual void PurchaseOffer(const std::string& key, PurchaseCallbacks callbacks) = 0;

    /// Finishes what an earlier run left unfinished; the callbacks hear of each such purchase.
    virtual void RecoverTransactions(PurchaseCallbacks callbacks) = 0;

    /// Lists the lasting purchases. It grants nothing.
    virtual void RestorePurchases(OnRestorePurchasesDelegate onRestore) = 0;

    /// Nothing after a failure or a deferral.
    virtual const std::optional<std::string>& GetLastTransactionId() const = 0;

    /// -1 for an offer that the catalogue does not sell.
    virtual float TryGetMTXItemPrice(const std::string& key) const = 0;
    virtual std::optional<std::string> TryGetMTXItemPriceWithCurrencyAndFormat(const std::string& key) const = 0;
};

class MTX {
public:
    /// Made on first use, and kept for the run.
    static IMTX& GetManager();
    /// Makes that the web build's store. Call it before anything uses the store.
    static void InitCanvasMTXManger();
};

} // namespace Tessarine
