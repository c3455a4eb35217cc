#pragma once

#include <map>

#include "engine/core/JsonFwd.h"
#include "store/purchase/MTXManager.h"

namespace Tessarine {

/// The web build's store. It downloads its own catalogue, and is paid through the social network's canvas.
/// It neither recovers nor restores purchases.
class CanvasMTXManager final : public MTXManager {
public:
    /// A product of the catalogue. Prices are in the currency given, or else the player's, or else the default one.
    class CanvasCatalogItem {
    public:
        using Currency = std::optional<std::string>;

        static constexpr const char* DEFAULT_CURRENCY = "USD";

        /// Nothing for a product that lacks its key, title or address.
        static std::optional<CanvasCatalogItem> FromJson(const Engine::Json& product);

        const std::string& GetSku() const { return key; }
        const std::string& GetTitle() const { return title; }
        const std::string& GetCanonicalUrl() const { return canonicalUrl; }
        /// 0 without a price.
        float GetPriceDecimal(const Currency& currency = {}) const;
        /// Empty without a price.
        std::string GetPriceWithCurrencyAndFormat(const Currency& currency = {}) const;
        std::string GetAdditionalInfo() const { return {}; }
        std::map<std::string, std::string> GetAdditionalInfoDictionary() const { return {}; }

    private:
        std::string key;
        std::string canonicalUrl;
        std::string title;
        /// By currency code in upper case.
        std::map<std::string, std::string> formattedPriceMap;
        std::map<std::string, float> priceMap;
    };

    /// The setting that holds the catalogue's address, in which "{ENV}" stands for the build environment.
    static constexpr const char* CATALOG_URL_FORMAT = "store.canvasCatalogUrl";

    static std::string GetCatalogURL();

    bool IsServiceReady() const override { return !offerKeyToItem.empty(); }
    std::optional<std::string> GetOfferKeyForMTXItem(const std::string& sku) const override;
    /// Always null: the web's products are not the native SDK's. See FindProduct.
    const CorvelBridge_MTXCatalogItem* GetMTXItemForOfferKey(const std::string&) const override { return nullptr; }
    void BuildCatalogMap() override { StartRoutine(DownloadCatalog()); }
    void PurchaseOffer(const std::string& key, PurchaseCallbacks callbacks) override;
    void RecoverTransactions(PurchaseCallbacks /*callbacks*/) override {}
    void RestorePurchases(OnRestorePurchasesDelegate /*onRestore*/) override {}
    float TryGetMTXItemPrice(const std::string& key) const override;
    std::optional<std::string> TryGetMTXItemPriceWithCurrencyAndFormat(const std::string& key) const override;

    /// Null when the catalogue has no such product.
    const CanvasCatalogItem* FindProduct(const std::string& offerKey) const;

private:
    Engine::Routine DownloadCatalog();
    void ReadCatalog(const std::string& text);
    void OnPaymentAnswered(const std::string& key, const PurchaseCallbacks& callbacks, const Engine::Json& answer);

    std::map<std::string, CanvasCatalogItem> offerKeyToItem;
};

} // namespace Tessarine
