/*
 * Gives names to the domain and the numeric codes of the store's errors.
 */
#pragma once

#include <cstdint>

namespace Tessarine {

/// The store's errors, as a CorvelBridge_Error carries them.
struct CorvelBridge_MTXError {
    static constexpr char ERROR_DOMAIN[] = "CorvelMTXError";

    // The numbers have gaps, so give each new code its own value: an unnumbered entry placed after
    // VERIFICATION_ERROR would silently become 20005.
    enum class Code : int32_t {
        BILLING_NOT_AVAILABLE = 20000,
        ITEM_ALREADY_OWNED = 20001,
        ITEM_NOT_OWNED = 20002,
        // CorvelBridge_MTX::ERROR_USER_CANCELED is 10002, a different number, so a code from one
        // set never matches its namesake in the other.
        USER_CANCELED = 20003,
        VERIFICATION_ERROR = 20004,
        NON_CRITICAL_INTERRUPTION = 20006,
        INTERNAL_STATE = 20007,
        TRANSACTION_PENDING = 20008,
        TRANSACTION_NOT_RESUMABLE = 20009,
        UNRECOGNIZED_TRANSACTION_ID = 20010,
        INVALID_TRANSACTION_STATE = 20011,
        UNABLE_TO_CONSTRUCT_REQUEST = 20012,
        PLATFORM_ERROR = 20013,
        INVALID_SERVER_RESPONSE = 20014,
        GETTING_PREPURCHASE_INFO = 20015,
        ITEM_UNAVAILABLE = 20016,
        INVALID_SKU = 20017,
        TRANSACTION_DEFERRED = 20018,
        TRANSACTION_SUPERSEDED = 20019,
        EMPTY_TARQUEL_CATALOG = 20020,
        EMPTY_BILLING_CATALOG = 20021,
        ITEM_TYPE_NOT_MATCH = 20037,
    };
};

} // namespace Tessarine
