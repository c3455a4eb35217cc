#pragma once

#include "sdk/frame/Library.h"

namespace Tessarine {

/// Something that the store sells for real money.
class CorvelBridge_MTXCatalogItem : public Sdk::Owned<"CorvelBridge_MTXCatalogItem_Dispose"> {
public:
    enum class Type : int32_t { UNKNOWN, NONCONSUMABLE, CONSUMABLE, SUBSCRIPTION };

    using Owned::Owned;

    Text GetSku() const { return Core::Call<"CorvelBridge_MTXCatalogItem_getSku", Text>(*this); }
    Text GetTitle() const { return Core::Call<"CorvelBridge_MTXCatalogItem_getTitle", Text>(*this); }
    Text GetDescription() const { return Core::Call<"CorvelBridge_MTXCatalogItem_getDescription", Text>(*this); }
    float GetPriceDecimal() const { return Core::Call<"CorvelBridge_MTXCatalogItem_getPriceDecimal", float>(*this); }
    Text GetPriceWithCurrencyAndFormat() const
    {
        return Core::Call<"CorvelBridge_MTXCatalogItem_getPriceWithCurrencyAndFormat", Text>(*this);
    }
    Type GetItemType() const { return Core::Call<"CorvelBridge_MTXCatalogItem_getItemType", Type>(*this); }
    Text GetMetaDataUrl() const { return Core::Call<"CorvelBridge_MTXCatalogItem_getMetaDataUrl", Text>(*this); }
    Text GetAdditionalInfo() const { return Core::Call<"CorvelBridge_MTXCatalogItem_getAdditionalInfo", Text>(*this); }

    /// Always an object, with texts for leaves. "desc2" is the key of the offer, and "localCurrency" a currency code.
    Engine::Json GetAdditionalInfoDictionary() const;
};

} // namespace Tessarine
