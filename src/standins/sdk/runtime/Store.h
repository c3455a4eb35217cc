#pragma once

#include "standins/sdk/runtime/NotificationCenter.h"

#include <deque>

namespace StandIns::Corvel {

/// An amount of money.
struct Price {
    float amount = 0;
    std::string currency;
};

/// One line of the catalogue.
struct CatalogItem {
    enum class Type : int32_t { NonConsumable = 1, Consumable = 2 };

    std::string sku;
    /// The key of the game's offer that it sells.
    std::string offer;
    /// In the device's language, or in English where the catalogue has no title in that.
    std::string title;
    std::string description;
    /// In the device's currency, or in US dollars where the catalogue has no price in that.
    Price price;
    Type type = Type::Consumable;
};

/// One purchase on its way, or a restored one.
struct Transaction {
    enum class State : int32_t {
        Undefined = 0,
        AwaitingPlatform = 3,
        AwaitingGrant = 5,
        AwaitingConsumption = 6,
        Complete = 7
    };

    std::string id;
    std::string sku;
    std::string metadata;
    Price price;
    double timestamp = 0;
    State state = State::Undefined;
    ErrorPtr error;
    bool isRestored = false;
    /// Left by an earlier run, and not resumed yet.
    bool isRecovered = false;
};

/// A store where no money moves: a purchase succeeds once the person at the device has agreed to it, unless it was told
/// to fail. What has been paid for stays on disk until it is finalized, so a game that dies in between finds it among
/// the recovered transactions.
class Store {
public:
    using Step = Callback<Ref>;

    static constexpr int32_t BILLING_NOT_AVAILABLE = 20000;
    static constexpr int32_t ITEM_ALREADY_OWNED = 20001;
    static constexpr int32_t USER_CANCELED = 20003;
    /// Paid for, but not confirmed: it survives being finalized, and resuming it asks again.
    static constexpr int32_t VERIFICATION_ERROR = 20004;
    static constexpr int32_t TRANSACTION_NOT_RESUMABLE = 20009;
    static constexpr int32_t TRANSACTION_DEFERRED = 20018;

    Store(const Host& host, NotificationCenter& notifications);

    /// Makes the next payment end with that code, without a question, or the next attempt to verify one. Calls add up.
    void FailNextPayment(int32_t code) { paymentFailures.push_back(code); }
    /// Makes the next request to purchase, resume or restore be refused with that code. Calls add up.
    void RefuseNextRequest(int32_t code) { refusals.push_back(code); }

    /// A refresh that failed for want of a connection is repeated when there is one.
    void SetOnline(bool online);

    void Refresh();
    const std::vector<CatalogItem>& Catalog() const { return catalog; }

    ErrorPtr Purchase(const std::string& sku, const std::string& metadata, const Step& onPurchased);
    /// Goes on with the purchase that the host has asked about. One from before a restart is forgotten.
    void Decide(const std::string& id, bool isPaying);
    ErrorPtr ConfirmGrant(const std::string& id, const Step& onGranted);
    ErrorPtr Finalize(const std::string& id, const Step& onFinalized);
    ErrorPtr Resume(const std::string& id, const Step& onPurchased, const Step& onGranted);
    void Restore();

    const std::vector<Transaction>& Pending() const { return pending; }
    std::vector<Transaction> Recovered() const;
    /// The finished purchases of items that are bought only once.
    const std::vector<Transaction>& Owned() const { return owned; }

private:
    /// A purchase that nobody has agreed to yet, and so is kept nowhere else.
    struct Question {
        Transaction transaction;
        Step onPurchased;
    };

    ErrorPtr TakeRefusal();
    const CatalogItem* FindItem(const std::string& sku) const;
    Transaction* FindPending(const std::string& id);
    void Conclude(const Question& question, const ErrorPtr& error);
    void Close(const Transaction& transaction);
    void Load();
    bool Save() const;

    const Host& host;
    NotificationCenter& notifications;
    bool isOnline = false;
    bool isRefreshOwed = false;
    std::vector<CatalogItem> catalog;
    std::vector<Question> questions;
    std::vector<Transaction> pending;
    std::vector<Transaction> owned;
    std::deque<int32_t> paymentFailures;
    std::deque<int32_t> refusals;
};

} // namespace StandIns::Corvel
