#include "sdk/frame/CorvelBridge_Error.h"

namespace Tessarine {

namespace {

using Code = CorvelBridge_Error::Code;

std::string NameOf(Code code)
{
    static const std::map<Code, std::string> names = {
        {Code::UNKNOWN, "UNKNOWN"},
        {Code::SYSTEM_UNEXPECTED, "SYSTEM_UNEXPECTED"},
        {Code::NOT_READY, "NOT_READY"},
        {Code::UNSUPPORTED, "UNSUPPORTED"},
        {Code::NOT_AVAILABLE, "NOT_AVAILABLE"},
        {Code::NOT_IMPLEMENTED, "NOT_IMPLEMENTED"},
        {Code::INVALID_ARGUMENT, "INVALID_ARGUMENT"},
        {Code::MISSING_CALLBACK, "MISSING_CALLBACK"},
        {Code::NETWORK_UNSUPPORTED_CONNECTION_TYPE, "NETWORK_UNSUPPORTED_CONNECTION_TYPE"},
        {Code::NETWORK_NO_CONNECTION, "NETWORK_NO_CONNECTION"},
        {Code::NETWORK_UNREACHABLE, "NETWORK_UNREACHABLE"},
        {Code::NETWORK_OVERSIZE_DATA, "NETWORK_OVERSIZE_DATA"},
        {Code::NETWORK_OPERATION_CANCELLED, "NETWORK_OPERATION_CANCELLED"},
        {Code::NETWORK_INVALID_SERVER_RESPONSE, "NETWORK_INVALID_SERVER_RESPONSE"},
        {Code::NETWORK_TIMEOUT, "NETWORK_TIMEOUT"},
        {Code::NETWORK_CONNECTION_ERROR, "NETWORK_CONNECTION_ERROR"},
        {Code::TARQUEL_SERVER_FULL, "TARQUEL_SERVER_FULL"},
        {Code::TARQUEL_GET_DIRECTION_TIMED_OUT, "TARQUEL_GET_DIRECTION_TIMED_OUT"},
        {Code::TARQUEL_GET_WUB_DEVICE_ID_FAILURE, "TARQUEL_GET_WUB_DEVICE_ID_FAILURE"},
        {Code::TARQUEL_VALIDATE_WUB_DEVICE_ID_FAILURE, "TARQUEL_VALIDATE_WUB_DEVICE_ID_FAILURE"},
        {Code::TARQUEL_GET_ANONYMOUS_ID_FAILURE, "TARQUEL_GET_ANONYMOUS_ID_FAILURE"},
        {Code::TARQUEL_ENVIRONMENT_UPDATE_FAILURE, "TARQUEL_ENVIRONMENT_UPDATE_FAILURE"},
        {Code::NOT_A_ERROR, "NOT_A_ERROR"},
    };
    const auto found = names.find(code);
    return found == names.end() ? std::to_string(static_cast<int32_t>(code)) : found->second;
}

} // namespace

CorvelBridge_Error::CorvelBridge_Error(Code code, const Text& reason)
    : Owned(Core::Call<"CorvelBridge_Error_Error", void*>(code, reason))
{
}

CorvelBridge_Error::CorvelBridge_Error(Code code, const Text& reason, const CorvelBridge_Error& cause)
    : Owned(Core::Call<"CorvelBridge_Error_ErrorWithCause", void*>(code, reason, cause.Use("cause").get()))
{
}

CorvelBridge_Error::CorvelBridge_Error(Code code, const Text& reason, const CorvelBridge_Error& cause,
                                       const Text& domain)
    : Owned(Core::Call<"CorvelBridge_Error_ErrorWithDomain", void*>(code, reason, cause.Use("cause").get(), domain))
{
}

std::string CorvelBridge_Error::ToString() const
{
    const Text text = fmt::format("{0}({1}): {2}", GetDomain(), NameOf(GetCode()), GetReason());
    const CorvelBridge_Error cause = GetCause();
    return cause.IsNull() ? text + " Cause: null" : text + " Cause: " + cause.ToString();
}

} // namespace Tessarine
