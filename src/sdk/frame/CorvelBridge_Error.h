#pragma once

#include "sdk/frame/Library.h"

namespace Tessarine {

/// An error of the SDK. Success is an error too, one whose IsNull is true.
class CorvelBridge_Error : public Sdk::Owned<"CorvelBridge_Error_Dispose"> {
public:
    static constexpr const char* PARAMETER_NAME = "errorWrapper";

    /// Other areas have codes of their own, which travel in the same field.
    enum class Code : int32_t {
        UNKNOWN = 0,
        SYSTEM_UNEXPECTED = 100,
        NOT_READY = 101,
        UNSUPPORTED = 102,
        NOT_AVAILABLE = 103,
        NOT_IMPLEMENTED = 104,
        INVALID_ARGUMENT = 300,
        MISSING_CALLBACK = 301,
        NETWORK_UNSUPPORTED_CONNECTION_TYPE = 1001,
        NETWORK_NO_CONNECTION = 1002,
        NETWORK_UNREACHABLE = 1003,
        NETWORK_OVERSIZE_DATA = 1004,
        NETWORK_OPERATION_CANCELLED = 1005,
        NETWORK_INVALID_SERVER_RESPONSE = 1006,
        NETWORK_TIMEOUT = 1007,
        NETWORK_CONNECTION_ERROR = 1010,
        TARQUEL_SERVER_FULL = 2001,
        TARQUEL_GET_DIRECTION_TIMED_OUT = 2002,
        TARQUEL_GET_WUB_DEVICE_ID_FAILURE = 2003,
        TARQUEL_VALIDATE_WUB_DEVICE_ID_FAILURE = 2004,
        TARQUEL_GET_ANONYMOUS_ID_FAILURE = 2005,
        TARQUEL_ENVIRONMENT_UPDATE_FAILURE = 2006,
        NOT_A_ERROR = INT32_MIN,
    };

    using Owned::Owned;
    CorvelBridge_Error(Code code, const Text& reason);
    CorvelBridge_Error(Code code, const Text& reason, const CorvelBridge_Error& cause);
    CorvelBridge_Error(Code code, const Text& reason, const CorvelBridge_Error& cause, const Text& domain);

    /// The error that stands for success.
    static CorvelBridge_Error None() { return CorvelBridge_Error(nullptr); }

    bool IsNull() const { return Core::Call<"CorvelBridge_Error_isNull", bool>(*this); }
    Code GetCode() const { return Core::Call<"CorvelBridge_Error_getCode", Code>(*this); }
    Text GetReason() const { return Core::Call<"CorvelBridge_Error_getReason", Text>(*this); }
    CorvelBridge_Error GetCause() const { return Core::Call<"CorvelBridge_Error_getCause", CorvelBridge_Error>(*this); }
    Text GetDomain() const { return Core::Call<"CorvelBridge_Error_getDomain", Text>(*this); }

    /// Whether it has that code, of this or any other area.
    template <class AreaCode>
    bool Is(AreaCode code) const
    {
        return static_cast<int32_t>(GetCode()) == static_cast<int32_t>(code);
    }

    /// Such as "sdk(NETWORK_TIMEOUT): timeout Cause: null".
    Text ToString() const;
};

} // namespace Tessarine
