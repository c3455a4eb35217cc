/*
 * Takes a real-money purchase from the request to the finalized transaction. PurchaseOffer stores
 * a handler and asks the SDK to sell; the answer reaches PurchaseCallback, which grants or
 * rejects, after which the SDK is told to finalize. RecoverTransactions sends unfinished
 * transactions through the same callbacks one by one, with FinalizeCallback starting the next.
 * Both use offerHandler, which marks the store as busy, so neither starts during the other.
 * BuildCatalogMap has to run first, as sales, recoveries and restores find their offers through
 * its map.
 */
#include "store/purchase/MobileMTXManager.h"

#include "app/App.h"
#include "app/platform/IPlugIns.h"
#include "app/util/TzvUtil.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/core/WhileAlive.h"
#include "sdk/store/CorvelBridge_MTXError.h"
#include "services/tunables/ServerSideTunablesManager.h"
#include "store/OfferDescription.h"
#include "store/StoreItem.h"
#include "store/purchase/GrantedTransactions.h"
#include "store/purchase/MTXOfferInjector.h"
#include "telemetry/WendermoorObject.h"

namespace Tessarine {
namespace {

using StoreError = CorvelBridge_MTXError::Code;

/// The phone's own list of granted transactions, which outlasts the game's files. Android keeps none.
constexpr const char* GRANTED_ON_PHONE = "thr";

auto Store()
{
    return CorvelBridge_MTX::GetComponent();
}

int CodeOf(const CorvelBridge_Error& error)
{
    return static_cast<int>(error.GetCode());
}

// The SDK can answer with no error at all or with one whose code says that there is none; both are
// successes.
bool Succeeded(const CorvelBridge_Error& error)
{
    return error.IsNull() || error.Is(CorvelBridge_Error::Code::NOT_A_ERROR);
}

} // namespace

// The offer is looked up when the answer comes, not when the purchase began, so the callback gets
// what the key means by then.
void MobileMTXManager::OfferHandler::DoSuccess() const
{
    if (callbacks.accepted) {
        callbacks.accepted(OfferDescription::FromOfferKey(OfferKey));
    }
}

void MobileMTXManager::OfferHandler::DoFailure(int code) const
{
    if (callbacks.rejected) {
        callbacks.rejected(OfferDescription::FromOfferKey(OfferKey), code);
    }
}

void MobileMTXManager::OfferHandler::DoDeferred() const
{
    if (callbacks.deferred) {
        callbacks.deferred(OfferDescription::FromOfferKey(OfferKey));
    }
}

void MobileMTXManager::OnFirstRun()
{
    // Captures a handle instead of a bare pointer, so that a notification can be dropped once this
    // object is gone.
    mtxListener.emplace(
        [self = Engine::Handle<MobileMTXManager>(this)](const auto& name, const auto& userData, const auto&) {
            if (self) {
                self->OnMTXNotification(name, userData);
            }
        });
    // Registered before the refresh is requested, so that its end cannot be missed.
    for (const char* name : {CorvelBridge_MTX::NOTIFICATION_REFRESH_CATALOG_FINISHED,
                             CorvelBridge_MTX::NOTIFICATION_RESTORE_PURCHASED_TRANSACTIONS_FINISHED}) {
        CorvelBridge_NotificationCenter::RegisterListener(name, *mtxListener);
    }
    Store().RefreshAvailableCatalogItems();
}

void MobileMTXManager::OnDestroy()
{
    if (mtxListener) {
        CorvelBridge_NotificationCenter::UnregisterListener(*mtxListener);
    }
}

void MobileMTXManager::OnMTXNotification(const std::string& name, const Engine::Json& userData)
{
    if (name == CorvelBridge_MTX::NOTIFICATION_REFRESH_CATALOG_FINISHED) {
        // A finished refresh does not fill the map. It lets tunables change the offers, and leaves
        // the call to BuildCatalogMap to others.
        ServerSideTunablesManager::Instance().RegisterVariableInjector(std::make_shared<MTXOfferInjector>());
    } else if (handleNextRestoreMessage) {
        // Only the string "1" is a success; a missing result counts as a failure.
        FinishRestore(userData.contains("result") && userData["result"] == "1");
    }
}

void MobileMTXManager::BuildCatalogMap()
{
    // Starts from an empty map, so that products gone since the last build drop out. The map
    // counts as built even if nothing matches.
    offerKeyToItem.emplace();
    for (const CorvelBridge_MTXCatalogItem& item : Store().GetAvailableCatalogItems()) {
        const std::string key = TzvUtil::chomp(item.GetAdditionalInfoDictionary().value("desc2", ""));
        // A product names its offer in "desc2". One that matches no offer from
        // InitializeOfferItems is left out, so that call must come first. If two products name the
        // same offer, the later one wins.
        if (GetOfferForKey(key)) {
            offerKeyToItem->insert_or_assign(key, item);
        }
    }
}

std::optional<std::string> MobileMTXManager::GetOfferKeyForMTXItem(const std::string& sku) const
{
    std::optional<std::string> found;
    if (offerKeyToItem) {
        for (const auto& [key, item] : *offerKeyToItem) {
            // Runs on after a match, so if several keys share a sku the last one is returned.
            found = item.GetSku() == sku ? key : found;
        }
    }
    return found;
}

const CorvelBridge_MTXCatalogItem* MobileMTXManager::GetMTXItemForOfferKey(const std::string& key) const
{
    return offerKeyToItem ? offerKeyToItem->TryGet(key) : nullptr;
}

float MobileMTXManager::TryGetMTXItemPrice(const std::string& key) const
{
    const CorvelBridge_MTXCatalogItem* item = GetMTXItemForOfferKey(key);
    return item ? item->GetPriceDecimal() : -1;
}

std::optional<std::string> MobileMTXManager::TryGetMTXItemPriceWithCurrencyAndFormat(const std::string& key) const
{
    const CorvelBridge_MTXCatalogItem* item = GetMTXItemForOfferKey(key);
    return item ? std::optional(item->GetPriceWithCurrencyAndFormat()) : std::nullopt;
}

void MobileMTXManager::PurchaseOffer(const std::string& key, PurchaseCallbacks callbacks)
{
    if (offerHandler) {
        return;
    }
    // Stored before the catalogue is checked, because Fail takes the handler out again to report
    // through it.
    offerHandler = {key, std::move(callbacks)};
    const CorvelBridge_MTXCatalogItem* item = GetMTXItemForOfferKey(key);
    if (!item) {
        Fail(PurchaseError::UNAVAILABLE);
        return;
    }
    // A refusal on the spot is reported here; a request that the SDK takes is answered through
    // PurchaseCallback.
    const CorvelBridge_Error refusal =
        Store().PurchaseItem(item->GetSku(), CallbackTo(&MobileMTXManager::PurchaseCallback), "");
    if (!Succeeded(refusal)) {
        Fail(CodeOf(refusal));
    }
}

MTXTransactionCallback MobileMTXManager::CallbackTo(void (MobileMTXManager::*method)(const Transaction&))
{
    return Engine::WhileAlive(this, method);
}

void MobileMTXManager::PurchaseCallback(const Transaction& transaction)
{
    // With nobody to grant it to, the transaction stays open and is recovered later.
    if (!offerHandler) {
        return;
    }
    if (Succeeded(transaction.GetError())) {
        HandleSuccessfulTransaction(transaction);
    } else {
        HandleFailedTransaction(transaction);
    }
}

void MobileMTXManager::HandleSuccessfulTransaction(const Transaction& transaction)
{
    const std::string id = transaction.GetTransactionId();
    const OfferHandler handler = TakeHandler();
    // Set before the callbacks run, so that they can read the id of the purchase they are told
    // about.
    lastTransactionId = id;
    // Either list is enough to refuse a second grant. The phone's list answers with an index, so 0
    // already means found.
    if (GrantedTransactions::Contains(id) ||
        App::PlugIns().GetValueIndexFromArrayInRegistry(GRANTED_ON_PHONE, id) >= 0) {
        // A repeat grants nothing, yet still goes on to ConfirmGrant below, so that the SDK can
        // close the transaction.
        Engine::Log::Guard("A repeated purchase", [&] { handler.DoFailure(PurchaseError::ALREADY_GRANTED); });
    } else {
        GrantedTransactions::Add(id);
        Engine::Log::Guard("A purchase", [&] { handler.DoSuccess(); });
    }
    // A grant that is not on disk leaves its transaction open, for the next run to recover.
    if (!GrantedTransactions::AreSaved() || !ConfirmGrant(id, handler.OfferKey)) {
        // ConfirmGrant gets here by way of Finalize. When it is skipped or refused, this call
        // keeps a recovery moving.
        FinalizeCallback(transaction);
    }
}

bool MobileMTXManager::ConfirmGrant(const std::string& transactionId, const std::string& offerKey)
{
    // Noted before the SDK is told, so that the transaction is recognised if the game dies in
    // between and it is offered again.
    App::PlugIns().SaveValueToArrayInRegistry(GRANTED_ON_PHONE, transactionId);
    const CorvelBridge_MTXCatalogItem* item = GetMTXItemForOfferKey(offerKey);
    // The product may have left the catalogue since it was bought; the grant is then confirmed
    // with an unknown type.
    const auto itemType = item ? item->GetItemType() : CorvelBridge_MTXCatalogItem::Type::UNKNOWN;
    return Succeeded(Store().ItemGranted(transactionId, itemType, CallbackTo(&MobileMTXManager::Finalize)));
}

void MobileMTXManager::HandleFailedTransaction(const Transaction& transaction)
{
    const CorvelBridge_Error error = transaction.GetError();
    // Finalizing one that is taken up again would end it, or move a recovery on while it is still under way.
    if (error.Is(StoreError::VERIFICATION_ERROR) && Resume(transaction)) {
        return;
    }
    Engine::Log::Guard("A failed purchase", [&] {
        // A deferral has its own callback and no error code, but is finalized below just like a
        // failure.
        if (error.Is(StoreError::TRANSACTION_DEFERRED)) {
            lastTransactionId.reset();
            TakeHandler().DoDeferred();
        } else {
            Fail(CodeOf(error));
        }
    });
    Finalize(transaction);
}

void MobileMTXManager::Finalize(const Transaction& transaction)
{
    const std::string id = transaction.GetTransactionId();
    // If the SDK does not take the request, the next step is called directly, so that a recovery
    // does not wait for an answer.
    if (!Succeeded(Store().FinalizeTransaction(id, CallbackTo(&MobileMTXManager::FinalizeCallback)))) {
        FinalizeCallback(transaction);
    }
}

// An ordinary purchase ends here with nothing left to do; a recovery goes on to its next
// transaction.
void MobileMTXManager::FinalizeCallback(const Transaction&)
{
    if (recoveredTransactions) {
        HandleRecoveredTransactions();
    }
}

// Gives the transaction back to the SDK with the callbacks that a new purchase goes through, so
// that both are granted by the same code.
bool MobileMTXManager::Resume(const Transaction& transaction)
{
    return Succeeded(Store().ResumeTransaction(
        transaction.GetTransactionId(), CallbackTo(&MobileMTXManager::PurchaseCallback),
        CallbackTo(&MobileMTXManager::Finalize), CallbackTo(&MobileMTXManager::FinalizeCallback)));
}

void MobileMTXManager::Fail(int code)
{
    lastTransactionId.reset();
    TakeHandler().DoFailure(code);
}

MobileMTXManager::OfferHandler MobileMTXManager::TakeHandler()
{
    // A recovery copies the handler and keeps it for the next transaction, while a purchase moves
    // it out. A handler must be present either way.
    return recoveredTransactions ? *offerHandler : *std::exchange(offerHandler, std::nullopt);
}

void MobileMTXManager::RecoverTransactions(PurchaseCallbacks callbacks)
{
    // Without the catalogue no sku could be matched, and each transaction would be skipped.
    if (offerHandler || !offerKeyToItem) {
        return;
    }
    const CorvelBridge_MTX::Transactions unfinished = Store().GetRecoveredTransactions();
    // Set even when there is nothing to recover; the call below then clears it and the handler at
    // once.
    recoveredTransactions.emplace(unfinished.begin(), unfinished.end());
    offerHandler = {"", std::move(callbacks)};
    HandleRecoveredTransactions();
}

void MobileMTXManager::HandleRecoveredTransactions()
{
    // Resumes one transaction and returns. Of three where the first has an unknown sku, the first
    // is skipped and the second resumed; FinalizeCallback comes back for the third, then once more
    // to find the queue empty and free the store.
    while (!recoveredTransactions->empty()) {
        // Copied, because pop_front destroys the element.
        const Transaction transaction = recoveredTransactions->front();
        recoveredTransactions->pop_front();
        const std::optional<std::string> key = GetOfferKeyForMTXItem(transaction.GetItemSku());
        if (key && Resume(transaction)) {
            offerHandler->OfferKey = *key;
            return;
        }
    }
    recoveredTransactions.reset();
    offerHandler.reset();
}

void MobileMTXManager::RestorePurchases(OnRestorePurchasesDelegate onRestore)
{
    // Only the latest callback is kept until the SDK answers.
    handleNextRestoreMessage = std::move(onRestore);
    Store().RestorePurchasedTransactions();
}

void MobileMTXManager::FinishRestore(bool success)
{
    std::vector<OfferDescription*> offers;
    // After a failure the loop has nothing to go through, so the callback gets false and an empty
    // list.
    for (const Transaction& purchase :
         success ? Store().GetPurchasedTransactions() : CorvelBridge_MTX::Transactions()) {
        const std::optional<std::string> key = GetOfferKeyForMTXItem(purchase.GetItemSku());
        if (OfferDescription* offer = key ? StoreItem::FromString(*key).offer : nullptr) {
            offers.push_back(offer);
        }
    }
    WendermoorObject::Instance().ReportMTXRestored(offers);
    // Emptied before the call, so that the callback can start another restore, and a further
    // message finds nothing to finish.
    std::exchange(handleNextRestoreMessage, nullptr)(success, offers);
}

} // namespace Tessarine
