/*
 * Sends store requests to the SDK and turns its C callbacks back into typed std::function calls. A
 * request makes a token from its callback and passes it beside the C function that fits the
 * callback's type; when the SDK calls that function, it wraps the raw values and relays them
 * through the token. The purchase steps and the resume call also return an error at once, apart
 * from what a callback brings later. The promoted payment handler is the exception: it runs in
 * place, and its answer is the return value.
 */
#include "sdk/store/CorvelBridge_MTX.h"

#include "engine/core/Log.h"
#include "sdk/frame/CorvelBridge_CallbackHelper.h"

namespace Tessarine {

namespace {

using Sdk::Callbacks;

// Serves purchase, grant, finalize and resume alike, since their callbacks share one type; the
// token decides which of them runs.
void OnMTXTransactionCallback(void* transaction, void* token)
{
    Callbacks::Relay<MTXTransactionCallback>(token, CorvelBridge_MTXTransaction(transaction));
}

void OnMTXCompletionCallback(void* error, void* token)
{
    Callbacks::Relay<MTXCompletionCallback>(token, CorvelBridge_Error(error));
}

void OnMTXPromotedItemsCallback(char** skus, void* error, void* token)
{
    // The native array is converted before the relay, so a list travels on and not the SDK's own
    // array. CallbackParam tells the converter that the array came as a callback argument.
    const auto list = MarshalUtility::ConvertPtrToStringArray(skus, MarshalUtility::MarshalType::CallbackParam);
    Callbacks::Relay<MTXPromotedItemsCallback>(token, list, CorvelBridge_Error(error));
}

void OnMTXStorePromotionVisibilityCallback(int32_t visibility, void* error, void* token)
{
    // The braces turn the number into the enum with no range check: 1 becomes HIDE, while 7 would
    // become a value that has no name, so a switch over it needs a fallback.
    Callbacks::Relay<MTXStorePromotionVisibilityCallback>(token, CorvelBridge_StorePromotionVisibility{visibility},
                                                          CorvelBridge_Error(error));
}

/// The SDK waits for the answer, so this one alone is not handed to the main thread.
int32_t OnMTXPromotedPaymentCallback(const char* sku, void* token)
{
    // Stays the answer when the token yields no handler, when the handler is empty, or when the
    // guarded call ends before it assigns another.
    auto action = CorvelBridge_PromotedPaymentAction::PROMOTED_PAYMENT_DELAY;
    const auto handler = Callbacks::GetData<MTXPromotedPaymentCallback>(token);
    if (handler && *handler) {
        Engine::Log::Guard("The promoted payment handler", [&] { action = (*handler)(Sdk::Borrowed(sku)); });
    }
    // The answer crosses as a plain number, 0 for delay and 1 for acknowledged, so the order of
    // the enum is part of the interface.
    return static_cast<int32_t>(action);
}

} // namespace

CorvelBridge_Error CorvelBridge_MTX::PurchaseItem(const Text& sku, MTXTransactionCallback purchaseCallback,
                                                  const Text& metadata) const
{
    // Here the metadata comes after the function and token, not beside the sku as in the method's
    // own parameters.
    return Core::Call<"CorvelBridge_MTX_purchaseItem", CorvelBridge_Error>(
        sku, &OnMTXTransactionCallback, Callbacks::MakeCallbackData(purchaseCallback), metadata);
}

CorvelBridge_Error CorvelBridge_MTX::ItemGranted(const Text& transactionId, CorvelBridge_MTXCatalogItem::Type itemType,
                                                 MTXTransactionCallback callback) const
{
    // The item type is passed on as the caller gives it; it is not looked up from the transaction.
    return Core::Call<"CorvelBridge_MTX_itemGranted", CorvelBridge_Error>(
        transactionId, itemType, &OnMTXTransactionCallback, Callbacks::MakeCallbackData(callback));
}

CorvelBridge_Error CorvelBridge_MTX::FinalizeTransaction(const Text& transactionId,
                                                         MTXTransactionCallback callback) const
{
    return Core::Call<"CorvelBridge_MTX_finalizeTransaction", CorvelBridge_Error>(
        transactionId, &OnMTXTransactionCallback, Callbacks::MakeCallbackData(callback));
}

CorvelBridge_Error CorvelBridge_MTX::ResumeTransaction(const Text& transactionId,
                                                       MTXTransactionCallback purchaseCallback,
                                                       MTXTransactionCallback itemGrantedCallback,
                                                       MTXTransactionCallback finalizeCallback) const
{
    const auto purchase = Callbacks::MakeCallbackData(purchaseCallback);
    const auto granted = Callbacks::MakeCallbackData(itemGrantedCallback);
    const auto finalized = Callbacks::MakeCallbackData(finalizeCallback);
    // One C function receives all three steps, so only the order of the tokens ties a callback to
    // its step: purchase, then grant, then finalize.
    const auto receive = &OnMTXTransactionCallback;
    return Core::Call<"CorvelBridge_MTX_resumeTransaction", CorvelBridge_Error>(transactionId, receive, purchase,
                                                                                receive, granted, receive, finalized);
}

void CorvelBridge_MTX::RegisterPromotedPaymentHandler(MTXPromotedPaymentCallback handler) const
{
    Core::Call<"CorvelBridge_MTX_registerPromotedPaymentHandler">(&OnMTXPromotedPaymentCallback,
                                                                  Callbacks::MakeCallbackData(handler));
}

void CorvelBridge_MTX::FetchStorePromotionOrder(MTXPromotedItemsCallback callback) const
{
    // Nothing is returned at once, unlike in the purchase steps, so a failure can show only in the
    // error that comes with the list.
    Core::Call<"CorvelBridge_MTX_fetchStorePromotionOrder">(&OnMTXPromotedItemsCallback,
                                                            Callbacks::MakeCallbackData(callback));
}

void CorvelBridge_MTX::UpdateStorePromotionOrder(const TextList& skus, MTXCompletionCallback callback) const
{
    // Shares its C function with UpdateStorePromotionVisibility, because both are answered with an
    // error alone.
    Core::Call<"CorvelBridge_MTX_updateStorePromotionOrder">(skus, &OnMTXCompletionCallback,
                                                             Callbacks::MakeCallbackData(callback));
}

void CorvelBridge_MTX::FetchStorePromotionVisibility(const Text& sku,
                                                     MTXStorePromotionVisibilityCallback callback) const
{
    // The answer does not name the sku, so a caller that asks about several should capture the sku
    // in each callback.
    Core::Call<"CorvelBridge_MTX_fetchStorePromotionVisibility">(sku, &OnMTXStorePromotionVisibilityCallback,
                                                                 Callbacks::MakeCallbackData(callback));
}

void CorvelBridge_MTX::UpdateStorePromotionVisibility(const Text& sku, CorvelBridge_StorePromotionVisibility visibility,
                                                      MTXCompletionCallback callback) const
{
    Core::Call<"CorvelBridge_MTX_updateStorePromotionVisibility">(sku, visibility, &OnMTXCompletionCallback,
                                                                  Callbacks::MakeCallbackData(callback));
}

} // namespace Tessarine
