/*
 * Wraps a native transaction and reads its fields through the SDK. Nothing is cached here, so each
 * getter asks the SDK again; keep the result when one value must hold through several steps.
 */
#pragma once

#include "sdk/frame/CorvelBridge_Error.h"

namespace Tessarine {

/// One purchase or restoration.
class CorvelBridge_MTXTransaction : public Sdk::Owned<"CorvelBridge_MTXTransaction_Dispose"> {
public:
    enum class Type : int32_t { PURCHASE, RESTORE };

    // The values are written out because 4 has no name. If they were left to count by themselves,
    // WAITING_FOR_GAME_TO_CONFIRM_ITEM_GRANT would become 4 and every later state would be one too
    // low.
    enum class State : int32_t {
        UNDEFINED = 0,
        USER_INITIATED = 1,
        WAITING_FOR_PREPURCHASE_INFO = 2,
        WAITING_FOR_PLATFORM_RESPONSE = 3,
        WAITING_FOR_GAME_TO_CONFIRM_ITEM_GRANT = 5,
        WAITING_FOR_PLATFORM_CONSUMPTION = 6,
        COMPLETE = 7,
    };

    using Owned::Owned;

    Text GetTransactionId() const { return Core::Call<"CorvelBridge_MTXTransaction_getTransactionId", Text>(*this); }
    Text GetItemSku() const { return Core::Call<"CorvelBridge_MTXTransaction_getItemSku", Text>(*this); }
    State GetTransactionState() const { return Core::Call<"CorvelBridge_MTXTransaction_getState", State>(*this); }
    Type GetTransactionType() const { return Core::Call<"CorvelBridge_MTXTransaction_getType", Type>(*this); }
    // A float keeps about seven significant digits and holds a price such as 19.99 only
    // approximately, so compare prices with a tolerance.
    float GetPriceDecimal() const { return Core::Call<"CorvelBridge_MTXTransaction_getPriceDecimal", float>(*this); }
    Text GetItemSellId() const { return Core::Call<"CorvelBridge_MTXTransaction_getItemSellId", Text>(*this); }
    double GetTimestamp() const { return Core::Call<"CorvelBridge_MTXTransaction_getTimestamp", double>(*this); }
    CorvelBridge_Error GetError() const
    {
        return Core::Call<"CorvelBridge_MTXTransaction_getError", CorvelBridge_Error>(*this);
    }
    Text GetAdditionalInfo() const { return Core::Call<"CorvelBridge_MTXTransaction_getAdditionalInfo", Text>(*this); }

    /// Always an object, with texts for leaves.
    Engine::Json GetAdditionalInfoDictionary() const;
};

} // namespace Tessarine
