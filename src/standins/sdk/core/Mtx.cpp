#include "standins/sdk/runtime/Runtime.h"

using namespace StandIns::Corvel;

namespace {

using StepFunction = Store::Step::Function;
using Completion = Callback<Ref>;
using OrderCallback = Callback<char**, Ref>;
using VisibilityCallback = Callback<int32_t, Ref>;

constexpr auto ItemAt = Reference::Get<CatalogItem>;
constexpr auto TransactionAt = Reference::Get<Transaction>;

} // namespace

extern "C" {

void CorvelBridge_MTX_refreshAvailableCatalogItems()
{
    Sdk()->store.Refresh();
}

Ref* CorvelBridge_MTX_getAvailableCatalogItems()
{
    return Reference::ToCopies(Sdk()->store.Catalog());
}

Ref CorvelBridge_MTX_purchaseItem(CText sku, StepFunction function, void* token, CText metadata)
{
    return Out(Sdk()->store.Purchase(In(sku), In(metadata), {function, token}));
}

Ref CorvelBridge_MTX_itemGranted(CText id, int32_t /*itemType*/, StepFunction function, void* token)
{
    return Out(Sdk()->store.ConfirmGrant(In(id), {function, token}));
}

Ref CorvelBridge_MTX_finalizeTransaction(CText id, StepFunction function, void* token)
{
    return Out(Sdk()->store.Finalize(In(id), {function, token}));
}

Ref CorvelBridge_MTX_resumeTransaction(CText id, StepFunction onPurchased, void* purchasedToken, StepFunction onGranted,
                                       void* grantedToken, StepFunction onFinalized, void* finalizedToken)
{
    // The game asks for the last step itself, with another callback: this one's token goes straight back.
    const Store::Step unused(onFinalized, finalizedToken);
    return Out(Sdk()->store.Resume(In(id), {onPurchased, purchasedToken}, {onGranted, grantedToken}));
}

void CorvelBridge_MTX_restorePurchasedTransactions()
{
    Sdk()->store.Restore();
}

Ref* CorvelBridge_MTX_getPurchasedTransactions()
{
    return Reference::ToCopies(Sdk()->store.Owned());
}

Ref* CorvelBridge_MTX_getPendingTransactions()
{
    return Reference::ToCopies(Sdk()->store.Pending());
}

Ref* CorvelBridge_MTX_getRecoveredTransactions()
{
    return Reference::ToCopies(Sdk()->store.Recovered());
}

void CorvelBridge_MTX_setPlatformParameters(CorvelBridge_Map parameters)
{
    Sdk()->storeFront.parameters = In(parameters);
}

void CorvelBridge_MTX_registerPromotedPaymentHandler(int32_t (*handler)(CText, void*), void* token)
{
    Sdk()->storeFront.askToPay = [handler, kept = std::make_shared<Token>(token)](const std::string& sku) {
        return handler(sku.c_str(), kept->Data());
    };
}

void CorvelBridge_MTX_fetchStorePromotionOrder(OrderCallback::Function function, void* token)
{
    Worker::Instance().Post([callback = OrderCallback(function, token), order = Sdk()->storeFront.order]() mutable {
        // The array becomes the game's, while the texts are only lent.
        char** skus = NewArray<char*>(order.size());
        std::ranges::transform(order, skus, [](std::string& sku) { return sku.data(); });
        callback(skus, nullptr);
    });
}

void CorvelBridge_MTX_updateStorePromotionOrder(const CText* skus, Completion::Function function, void* token)
{
    Sdk()->storeFront.order = In(skus);
    Answer(Completion(function, token), ErrorPtr());
}

void CorvelBridge_MTX_fetchStorePromotionVisibility(CText sku, VisibilityCallback::Function function, void* token)
{
    Answer(VisibilityCallback(function, token), Sdk()->storeFront.visibility[In(sku)], ErrorPtr());
}

void CorvelBridge_MTX_updateStorePromotionVisibility(CText sku, int32_t visibility, Completion::Function function,
                                                     void* token)
{
    Sdk()->storeFront.visibility[In(sku)] = visibility;
    Answer(Completion(function, token), ErrorPtr());
}

void CorvelBridge_MTXCatalogItem_Dispose(Ref item)
{
    delete item;
}

char* CorvelBridge_MTXCatalogItem_getSku(Ref item)
{
    return Out(ItemAt(item)->sku);
}

char* CorvelBridge_MTXCatalogItem_getTitle(Ref item)
{
    return Out(ItemAt(item)->title);
}

char* CorvelBridge_MTXCatalogItem_getDescription(Ref item)
{
    return Out(ItemAt(item)->description);
}

float CorvelBridge_MTXCatalogItem_getPriceDecimal(Ref item)
{
    return ItemAt(item)->price.amount;
}

char* CorvelBridge_MTXCatalogItem_getPriceWithCurrencyAndFormat(Ref item)
{
    const Price price = ItemAt(item)->price;
    return Out(Sdk()->host.FormatPrice(price.amount, price.currency));
}

CatalogItem::Type CorvelBridge_MTXCatalogItem_getItemType(Ref item)
{
    return ItemAt(item)->type;
}

char* CorvelBridge_MTXCatalogItem_getMetaDataUrl(Ref /*item*/)
{
    return Out("");
}

char* CorvelBridge_MTXCatalogItem_getAdditionalInfo(Ref item)
{
    return Out(Print({{"desc2", ItemAt(item)->offer}, {"localCurrency", ItemAt(item)->price.currency}}));
}

void CorvelBridge_MTXTransaction_Dispose(Ref transaction)
{
    delete transaction;
}

char* CorvelBridge_MTXTransaction_getTransactionId(Ref transaction)
{
    return Out(TransactionAt(transaction)->id);
}

char* CorvelBridge_MTXTransaction_getItemSku(Ref transaction)
{
    return Out(TransactionAt(transaction)->sku);
}

char* CorvelBridge_MTXTransaction_getItemSellId(Ref transaction)
{
    return Out(Sdk()->Fact("sellId") + "." + TransactionAt(transaction)->sku);
}

Transaction::State CorvelBridge_MTXTransaction_getState(Ref transaction)
{
    return TransactionAt(transaction)->state;
}

int32_t CorvelBridge_MTXTransaction_getType(Ref transaction)
{
    return TransactionAt(transaction)->isRestored;
}

float CorvelBridge_MTXTransaction_getPriceDecimal(Ref transaction)
{
    return TransactionAt(transaction)->price.amount;
}

double CorvelBridge_MTXTransaction_getTimestamp(Ref transaction)
{
    return TransactionAt(transaction)->timestamp;
}

char* CorvelBridge_MTXTransaction_getAdditionalInfo(Ref transaction)
{
    const auto purchase = TransactionAt(transaction);
    return Out(Print({{"metadata", purchase->metadata}, {"localCurrency", purchase->price.currency}}));
}

Ref CorvelBridge_MTXTransaction_getError(Ref transaction)
{
    return Out(TransactionAt(transaction)->error);
}

} // extern "C"
