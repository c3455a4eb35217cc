#include "standins/sdk/runtime/Store.h"

#include <fmt/format.h>

namespace StandIns::Corvel {

namespace {

using State = Transaction::State;

constexpr int32_t UNRECOGNIZED_TRANSACTION_ID = 20010;
constexpr int32_t INVALID_TRANSACTION_STATE = 20011;
constexpr int32_t PLATFORM_ERROR = 20013;
constexpr int32_t INVALID_SKU = 20017;
constexpr int32_t EMPTY_TARQUEL_CATALOG = 20020;

ErrorPtr StoreError(int32_t code, const std::string& reason)
{
    return std::make_shared<Error>(Error{code, reason, "CorvelMTXError"});
}

ErrorPtr UnknownTransaction(const std::string& id)
{
    return StoreError(UNRECOGNIZED_TRANSACTION_ID, "There is no transaction " + id);
}

ErrorPtr TakeScripted(std::deque<int32_t>& codes)
{
    if (codes.empty()) {
        return nullptr;
    }
    const int32_t code = codes.front();
    codes.pop_front();
    return StoreError(code, "The store was told to fail");
}

Json Outcome(const ErrorPtr& error)
{
    if (!error) {
        return {{"result", "1"}};
    }
    return {{"result", "0"}, {"error", {{"code", error->code}, {"reason", error->reason}}}};
}

template <class T>
T NumberAt(const Json& object, const char* key)
{
    const auto member = object.find(key);
    return member != object.end() && member->is_number() ? member->get<T>() : T();
}

Price LocalPrice(const Json& line, const std::string& localCurrency)
{
    const Json prices = line.contains("prices") ? line["prices"] : Json();
    const std::string currency = prices.contains(localCurrency) ? localCurrency : "USD";
    return {NumberAt<float>(prices, currency.c_str()), currency};
}

std::string LocalTitle(const Json& line, const std::string& language)
{
    const Json titles = line.contains("title") ? line["title"] : Json();
    return TextAt(titles, titles.contains(language) ? language : "en");
}

std::vector<CatalogItem> ReadCatalog(const Json& lines, const std::string& currency, const std::string& language)
{
    std::vector<CatalogItem> items;
    for (const Json& line : lines) {
        const bool isBoughtOnce = line.contains("once") && line["once"] == true;
        items.push_back({TextAt(line, "sku"), TextAt(line, "offer"), LocalTitle(line, language),
                         TextAt(line, "description"), LocalPrice(line, currency),
                         isBoughtOnce ? CatalogItem::Type::NonConsumable : CatalogItem::Type::Consumable});
    }
    return items;
}

void EndPayment(Transaction& transaction, const ErrorPtr& error)
{
    transaction.error = error;
    transaction.state = error ? State::AwaitingPlatform : State::AwaitingGrant;
}

bool AwaitsVerification(const Transaction& transaction)
{
    return transaction.error && transaction.error->code == Store::VERIFICATION_ERROR;
}

bool IsPaid(const Transaction& transaction)
{
    return !transaction.error || AwaitsVerification(transaction);
}

Json WritePaid(const std::vector<Transaction>& transactions)
{
    Json list = Json::array();
    for (const Transaction& each : transactions) {
        if (IsPaid(each)) {
            list.push_back({{"id", each.id},
                            {"sku", each.sku},
                            {"metadata", each.metadata},
                            {"price", each.price.amount},
                            {"currency", each.price.currency},
                            {"timestamp", each.timestamp},
                            {"state", each.state}});
        }
    }
    return list;
}

std::vector<Transaction> ReadTransactions(const Json& list)
{
    std::vector<Transaction> transactions;
    for (const Json& each : list) {
        transactions.push_back({TextAt(each, "id"), TextAt(each, "sku"), TextAt(each, "metadata"),
                                Price{NumberAt<float>(each, "price"), TextAt(each, "currency")},
                                NumberAt<double>(each, "timestamp"), State{NumberAt<int32_t>(each, "state")}});
    }
    return transactions;
}

void Report(const Store::Step& step, const Transaction& transaction)
{
    Answer(step, std::make_shared<Transaction>(transaction));
}

} // namespace

Store::Store(const Host& host, NotificationCenter& notifications) : host(host), notifications(notifications)
{
    Load();
}

void Store::SetOnline(bool online)
{
    isOnline = online;
    if (isOnline && isRefreshOwed) {
        Refresh();
    }
}

void Store::Refresh()
{
    isRefreshOwed = !isOnline;
    ErrorPtr error = Failure(NETWORK_NO_CONNECTION, "The store cannot be reached");
    if (isOnline) {
        catalog = ReadCatalog(Parse(host.Catalog()), host.Fact("currencyCode"), host.Fact("deviceLanguage"));
        error = catalog.empty() ? StoreError(EMPTY_TARQUEL_CATALOG, "The catalogue is empty") : nullptr;
    }
    notifications.PostLasting("corvel.notification.mtx.refreshcatalogfinished", Outcome(error));
    if (!error && !Recovered().empty()) {
        notifications.Post("corvel.notification.mtx.transactionsrecovered");
    }
}

ErrorPtr Store::Purchase(const std::string& sku, const std::string& metadata, const Step& onPurchased)
{
    if (ErrorPtr refusal = TakeRefusal()) {
        return refusal;
    }
    if (catalog.empty()) {
        return Failure(NOT_READY, "The catalogue has not been loaded");
    }
    const CatalogItem* item = FindItem(sku);
    if (!item) {
        return StoreError(INVALID_SKU, "The store does not sell " + sku);
    }
    const bool isOwned = std::ranges::count(owned, sku, &Transaction::sku) > 0;
    const ErrorPtr obstacle =
        isOwned ? StoreError(ITEM_ALREADY_OWNED, "It can be bought only once") : TakeScripted(paymentFailures);
    const Question question{{NewId(), sku, metadata, item->price, host.Now()}, onPurchased};
    if (obstacle) {
        Conclude(question, obstacle);
    } else {
        questions.push_back(question);
        host.AskToPay(question.transaction.id, *item);
    }
    return nullptr;
}

void Store::Decide(const std::string& id, bool isPaying)
{
    const auto found = std::ranges::find(questions, id, [](const Question& each) { return each.transaction.id; });
    if (found != questions.end()) {
        const Question question = *found;
        questions.erase(found);
        Conclude(question, isPaying ? nullptr : StoreError(USER_CANCELED, "The player has declined"));
    }
}

void Store::Conclude(const Question& question, const ErrorPtr& error)
{
    Transaction& transaction = pending.emplace_back(question.transaction);
    EndPayment(transaction, error);
    if (!Save()) {
        transaction.error = StoreError(PLATFORM_ERROR, "The payment could not be recorded");
    }
    Report(question.onPurchased, transaction);
}

ErrorPtr Store::ConfirmGrant(const std::string& id, const Step& onGranted)
{
    Transaction* transaction = FindPending(id);
    if (!transaction) {
        return UnknownTransaction(id);
    }
    if (transaction->error || transaction->state != State::AwaitingGrant) {
        return StoreError(INVALID_TRANSACTION_STATE, "There is nothing to grant");
    }
    transaction->state = State::AwaitingConsumption;
    Save();
    Report(onGranted, *transaction);
    return nullptr;
}

ErrorPtr Store::Finalize(const std::string& id, const Step& onFinalized)
{
    const Transaction* found = FindPending(id);
    if (!found) {
        return UnknownTransaction(id);
    }
    if (!found->error && found->state != State::AwaitingConsumption) {
        return StoreError(INVALID_TRANSACTION_STATE, "The item has not been granted");
    }
    Transaction transaction = *found;
    if (!AwaitsVerification(transaction)) {
        transaction.state = State::Complete;
        Close(transaction);
    }
    Report(onFinalized, transaction);
    return nullptr;
}

ErrorPtr Store::Resume(const std::string& id, const Step& onPurchased, const Step& onGranted)
{
    if (ErrorPtr refusal = TakeRefusal()) {
        return refusal;
    }
    Transaction* transaction = FindPending(id);
    if (!transaction) {
        return UnknownTransaction(id);
    }
    if (!IsPaid(*transaction)) {
        return StoreError(TRANSACTION_NOT_RESUMABLE, "The payment has failed");
    }
    transaction->isRecovered = false;
    if (transaction->state == State::AwaitingPlatform) {
        EndPayment(*transaction, TakeScripted(paymentFailures));
        Save();
    }
    Report(transaction->state == State::AwaitingConsumption ? onGranted : onPurchased, *transaction);
    return nullptr;
}

void Store::Restore()
{
    notifications.Post("corvel.notification.mtx.restorepurchasedtransactionsfinished", Outcome(TakeRefusal()));
}

std::vector<Transaction> Store::Recovered() const
{
    std::vector<Transaction> recovered;
    std::ranges::copy_if(pending, std::back_inserter(recovered), &Transaction::isRecovered);
    return recovered;
}

ErrorPtr Store::TakeRefusal()
{
    return isOnline ? TakeScripted(refusals) : StoreError(BILLING_NOT_AVAILABLE, "The store cannot be reached");
}

const CatalogItem* Store::FindItem(const std::string& sku) const
{
    const auto found = std::ranges::find(catalog, sku, &CatalogItem::sku);
    return found == catalog.end() ? nullptr : &*found;
}

Transaction* Store::FindPending(const std::string& id)
{
    const auto found = std::ranges::find(pending, id, &Transaction::id);
    return found == pending.end() ? nullptr : &*found;
}

void Store::Close(const Transaction& transaction)
{
    const CatalogItem* item = FindItem(transaction.sku);
    if (!transaction.error && item && item->type == CatalogItem::Type::NonConsumable) {
        owned.push_back(transaction);
        owned.back().isRestored = true;
    }
    std::erase_if(pending, [&](const Transaction& each) { return each.id == transaction.id; });
    Save();
}

void Store::Load()
{
    Json saved = host.Load("store");
    pending = ReadTransactions(saved["pending"]);
    for (Transaction& transaction : pending) {
        transaction.isRecovered = true;
    }
    owned = ReadTransactions(saved["owned"]);
    for (Transaction& transaction : owned) {
        transaction.isRestored = true;
    }
}

bool Store::Save() const
{
    return host.Save("store", {{"pending", WritePaid(pending)}, {"owned", WritePaid(owned)}});
}

} // namespace StandIns::Corvel
