/*
 * Downloads a product catalogue, answers price queries from it and sends purchases through the
 * Facebook payment dialog. DownloadCatalog fetches the text and ReadCatalog turns it into a map
 * from SKU to item, on which the lookups and PurchaseOffer depend; until it has been filled,
 * products are unknown and purchases are rejected. Prices are kept per currency, both as numbers
 * and as formatted texts. The payment answer ends in either the accepted or the rejected callback.
 */
#include "store/purchase/CanvasMTXManager.h"

#include "app/AppEnvironment.h"
#include "app/net/JsonMembers.h"
#include "engine/core/Json.h"
#include "engine/io/Settings.h"
#include "engine/net/Http.h"
#include "engine/time/Clock.h"
#include "engine/util/Numbers.h"
#include "engine/util/Text.h"
#include "social/IFacebookSdk.h"
#include "social/SocialFactory.h"
#include "store/OfferDescription.h"

namespace Tessarine {
namespace {

using CanvasCatalogItem = CanvasMTXManager::CanvasCatalogItem;
using Engine::Json;

/// The members of an object as texts, by their names in upper case.
std::map<std::string, std::string> ByCurrency(const Json& prices)
{
    std::map<std::string, std::string> texts;
    if (prices.is_object()) {
        for (const auto& entry : prices.items()) {
            // Upper case matches the lookup in PriceIn. Names that differ only in case, such as
            // "usd" and "USD", share one entry, and the later one wins.
            texts[Engine::Text::ToUpper(entry.key())] = TextFormOf(entry.value());
        }
    }
    return texts;
}

std::string PlayerCurrency()
{
    const std::optional<SocialProfile> profile = SocialFactory::Facebook().GetProfile();
    return profile && !profile->currency.empty() ? profile->currency : CanvasCatalogItem::DEFAULT_CURRENCY;
}

template <class Price>
Price PriceIn(const std::map<std::string, Price>& prices, const CanvasCatalogItem::Currency& currency)
{
    // Tries the given currency, or else the player's, then DEFAULT_CURRENCY, and last an empty
    // Price: 0 or an empty text. A player with "cad" is looked up as "CAD" and gets the default
    // entry if there is none.
    auto found = prices.find(Engine::Text::ToUpper(currency ? *currency : PlayerCurrency()));
    if (found == prices.end()) {
        found = prices.find(CanvasCatalogItem::DEFAULT_CURRENCY);
    }
    return found != prices.end() ? found->second : Price();
}

void Reject(const PurchaseCallbacks& callbacks, IOffer* offer)
{
    if (callbacks.rejected) {
        callbacks.rejected(offer, PurchaseError::UNAVAILABLE);
    }
}

} // namespace

std::optional<CanvasCatalogItem> CanvasCatalogItem::FromJson(const Json& product)
{
    const std::optional<std::string> key = TextOf(product, "key");
    const std::optional<std::string> title = TextOf(product, "title");
    const std::optional<std::string> canonicalUrl = TextOf(product, "canonical_url");
    // These three are required. A missing listing or price does not reject the product; its map
    // just stays empty.
    if (!key || !title || !canonicalUrl) {
        return std::nullopt;
    }
    CanvasCatalogItem item;
    item.key = *key;
    item.title = *title;
    item.canonicalUrl = *canonicalUrl;
    item.formattedPriceMap = ByCurrency(MemberOf(product, "listing"));
    for (const auto& [currency, price] : ByCurrency(MemberOf(product, "price"))) {
        // A price that cannot be parsed becomes 0: "4.99" is read as 4.99, "free" as 0.
        item.priceMap[currency] = Engine::Numbers::ParseFloat(price).value_or(0);
    }
    return item;
}

float CanvasCatalogItem::GetPriceDecimal(const Currency& currency) const
{
    return PriceIn(priceMap, currency);
}

std::string CanvasCatalogItem::GetPriceWithCurrencyAndFormat(const Currency& currency) const
{
    return PriceIn(formattedPriceMap, currency);
}

std::string CanvasMTXManager::GetCatalogURL()
{
    const std::string environment = AppEnvironment::NameOf(AppEnvironment::GetEnvironmentType());
    const std::string address = Engine::Text::Replace(Engine::Settings::Get(CATALOG_URL_FORMAT), "{ENV}", environment);
    // The time keeps any cache from serving an old copy.
    return fmt::format("{}?{:.3f}", address, (Engine::Clock::UtcNow() - Engine::DateTime::UnixEpoch()).TotalSeconds());
}

Engine::Routine CanvasMTXManager::DownloadCatalog()
{
    const Engine::HttpRequestPtr request = Engine::Http::Get(GetCatalogURL());
    co_await Engine::Until([&] { return request->IsDone(); });
    // After a failed download the previous catalogue stays in use.
    if (request->Error().empty()) {
        ReadCatalog(request->Body());
    }
}

void CanvasMTXManager::ReadCatalog(const std::string& text)
{
    const Json products = MemberOf(DecodeTable(text), "payload");
    // Checked before the clear, so a malformed reply does not wipe the catalogue. An empty array
    // does empty it.
    if (!products.is_array()) {
        return;
    }
    offerKeyToItem.clear();
    for (const Json& product : products) {
        if (const std::optional<CanvasCatalogItem> item = CanvasCatalogItem::FromJson(product)) {
            // If a SKU appears twice, the later product replaces the earlier one.
            offerKeyToItem.insert_or_assign(item->GetSku(), *item);
        }
    }
}

const CanvasCatalogItem* CanvasMTXManager::FindProduct(const std::string& offerKey) const
{
    const auto found = offerKeyToItem.find(offerKey);
    // The pointer leads into the map and is valid only until ReadCatalog clears it, so don't keep
    // it across a download.
    return found != offerKeyToItem.end() ? &found->second : nullptr;
}

std::optional<std::string> CanvasMTXManager::GetOfferKeyForMTXItem(const std::string& sku) const
{
    // The SKU serves as the offer key, but it counts only if both an offer and a catalogue product
    // exist for it.
    return GetOfferForKey(sku) && FindProduct(sku) ? std::optional(sku) : std::nullopt;
}

float CanvasMTXManager::TryGetMTXItemPrice(const std::string& key) const
{
    const CanvasCatalogItem* product = FindProduct(key);
    // An unknown product also gives 0, so the result alone does not tell it from a product without
    // a price.
    return product ? product->GetPriceDecimal() : 0;
}

std::optional<std::string> CanvasMTXManager::TryGetMTXItemPriceWithCurrencyAndFormat(const std::string& key) const
{
    const CanvasCatalogItem* product = FindProduct(key);
    return product ? std::optional(product->GetPriceWithCurrencyAndFormat()) : std::nullopt;
}

void CanvasMTXManager::PurchaseOffer(const std::string& key, PurchaseCallbacks callbacks)
{
    const CanvasCatalogItem* product = FindProduct(key);
    if (!product) {
        Reject(callbacks, nullptr);
        return;
    }
    // The answer comes later, so the key and callbacks are copied and the manager is held by a
    // handle that can be tested. The product pointer is left out, as the catalogue may have been
    // reloaded by then.
    const auto onAnswer = [self = Engine::Handle<CanvasMTXManager>(this), key,
                           callbacks](const IFacebookSdk::GraphResult& result) {
        if (self) {
            // An error or unreadable reply becomes an empty answer, which has no completed status
            // and is therefore rejected.
            const auto answer = result.error.empty() ? Engine::TryParseJson(result.rawResult) : std::nullopt;
            self->OnPaymentAnswered(key, callbacks, answer.value_or(Json()));
        }
    };
    IFacebookSdk::Get().CanvasPay(product->GetCanonicalUrl(), "purchaseitem", 1, onAnswer);
}

void CanvasMTXManager::OnPaymentAnswered(const std::string& key, const PurchaseCallbacks& callbacks, const Json& answer)
{
    IOffer* offer = OfferDescription::FromOfferKey(key);
    if (MemberOf(answer, "status") != "completed") {
        Reject(callbacks, offer);
        return;
    }
    const Json paymentId = MemberOf(MemberOf(answer, "response"), "payment_id");
    // Set before the accepted callback runs, so that callback can already read it. Without a
    // payment id it is "-1".
    lastTransactionId = paymentId.is_null() ? "-1" : TextFormOf(paymentId);
    if (callbacks.accepted) {
        callbacks.accepted(offer);
    }
}

} // namespace Tessarine
