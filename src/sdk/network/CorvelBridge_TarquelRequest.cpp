/*
 * Creates backend requests with an optional preparing callback, and reads the JSON of responses.
 * The callback crosses to the SDK as a static function and a token, and comes back through Relay
 * with the request wrapped in a handle. Response bodies arrive as text and are parsed anew on each
 * call.
 */
#include "sdk/network/CorvelBridge_TarquelRequest.h"

#include "engine/core/Json.h"
#include "sdk/frame/CorvelBridge_CallbackHelper.h"

namespace Tessarine {

using Sdk::Callbacks;

// The entry's result is taken as a raw pointer, which the base class then wraps. An empty callback
// gives a null function, so that the SDK is not told of a preparing step.
CorvelBridge_TarquelRequest::CorvelBridge_TarquelRequest(const Text& api, Method method,
                                                         TarquelRequestPreparingCallback callback)
    : Owned(Core::Call<"CorvelBridge_TarquelRequest_TarquelRequest", void*>(
          api, method, callback ? &OnTarquelRequestPreparingCallback : nullptr, Callbacks::MakeCallbackData(callback)))
{
}

void CorvelBridge_TarquelRequest::OnTarquelRequestPreparingCallback(void* request, void* token)
{
    Callbacks::Relay<TarquelRequestPreparingCallback>(token, CorvelBridge_TarquelRequest(request));
}

TarquelRequestPreparingCallback CorvelBridge_TarquelRequest::GetPrepareRequestCallback() const
{
    return Callbacks::GetCallback<TarquelRequestPreparingCallback>(
        Core::Call<"CorvelBridge_TarquelRequest_getPrepareRequestCallback", void*>(*this));
}

void CorvelBridge_TarquelRequest::SetPrepareRequestCallback(TarquelRequestPreparingCallback callback) const
{
    // An empty callback passes a null function here too, as in the constructor.
    Core::Call<"CorvelBridge_TarquelRequest_setPrepareRequestCallback">(
        *this, callback ? &OnTarquelRequestPreparingCallback : nullptr, Callbacks::MakeCallbackData(callback));
}

Engine::Json CorvelBridge_TarquelResponse::GetJsonData() const
{
    const Text body = Core::Call<"CorvelBridge_TarquelResponse_getJsonData", Text>(*this);
    // An empty body skips the parser and goes on as a null node, which becomes an empty
    // dictionary. The body {"n":12} gives {"n":"12"}, while [12] throws std::invalid_argument.
    return MarshalUtility::ConvertJsonToDictionary(body.empty() ? Engine::Json() : Engine::ParseJson(body));
}

} // namespace Tessarine
