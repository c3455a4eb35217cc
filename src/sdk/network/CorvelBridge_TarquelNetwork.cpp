/*
 * Carries callbacks and request arguments to the SDK's client for the backend. A std::function is
 * turned into a token by MakeCallbackData and travels with one static function, which the SDK
 * calls with a connection and that token. The static function wraps the connection and lets Relay
 * find the callback. The getters ask the SDK for a token and turn it back into the std::function.
 * The sends differ in which parts of the request they pass, and the callback pair comes last in
 * each.
 */
#include "sdk/network/CorvelBridge_TarquelNetwork.h"

#include "sdk/frame/CorvelBridge_CallbackHelper.h"

namespace Tessarine {

namespace {

using TarquelConnection = CorvelBridge_TarquelNetworkConnectionHandle;
using Sdk::Callbacks;

// Shared by the three setters and the four sends. It has to be a static member, as the SDK's void*
// connection and token leave no place for a this pointer.
constexpr auto RECEIVE_FROM_TARQUEL = &TarquelConnection::OnTarquelNetworkConnectionCallback;

} // namespace

void CorvelBridge_TarquelNetworkConnectionHandle::OnTarquelNetworkConnectionCallback(void* connection, void* token)
{
    // The type named here has to be the one that MakeCallbackData was given in the setters and
    // sends, since the token is a bare void*. Changing the callback type means changing both ends.
    Callbacks::Relay<TarquelNetworkConnectionCallback>(token, CorvelBridge_TarquelNetworkConnectionHandle(connection));
}

void CorvelBridge_TarquelNetworkConnectionHandle::SetHeaderCallback(TarquelNetworkConnectionCallback callback) const
{
    Core::Call<"CorvelBridge_TarquelNetworkConnectionHandle_setHeaderCallback">(*this, RECEIVE_FROM_TARQUEL,
                                                                                Callbacks::MakeCallbackData(callback));
}

void CorvelBridge_TarquelNetworkConnectionHandle::SetProgressCallback(TarquelNetworkConnectionCallback callback) const
{
    // Each call makes callback data anew, even for a function that was registered before.
    Core::Call<"CorvelBridge_TarquelNetworkConnectionHandle_setProgressCallback">(
        *this, RECEIVE_FROM_TARQUEL, Callbacks::MakeCallbackData(callback));
}

void CorvelBridge_TarquelNetworkConnectionHandle::SetCompletionCallback(TarquelNetworkConnectionCallback callback) const
{
    Core::Call<"CorvelBridge_TarquelNetworkConnectionHandle_setCompletionCallback">(
        *this, RECEIVE_FROM_TARQUEL, Callbacks::MakeCallbackData(callback));
}

TarquelNetworkConnectionCallback CorvelBridge_TarquelNetworkConnectionHandle::GetHeaderCallback() const
{
    // The token alone is enough to find the callback, so the connection is needed only to ask for
    // it.
    return Callbacks::GetCallback<TarquelNetworkConnectionCallback>(
        Core::Call<"CorvelBridge_TarquelNetworkConnectionHandle_getHeaderCallback", void*>(*this));
}

TarquelNetworkConnectionCallback CorvelBridge_TarquelNetworkConnectionHandle::GetProgressCallback() const
{
    return Callbacks::GetCallback<TarquelNetworkConnectionCallback>(
        Core::Call<"CorvelBridge_TarquelNetworkConnectionHandle_getProgressCallback", void*>(*this));
}

TarquelNetworkConnectionCallback CorvelBridge_TarquelNetworkConnectionHandle::GetCompletionCallback() const
{
    return Callbacks::GetCallback<TarquelNetworkConnectionCallback>(
        Core::Call<"CorvelBridge_TarquelNetworkConnectionHandle_getCompletionCallback", void*>(*this));
}

TarquelConnection CorvelBridge_TarquelNetwork::SendGetRequest(const Text& baseUrl, const Text& api,
                                                              const TextMap& urlParameters,
                                                              TarquelNetworkConnectionCallback callback) const
{
    // The base URL, the API path and the parameters are passed on separately; they are not joined
    // or encoded on this side.
    return Core::Call<"CorvelBridge_TarquelNetwork_sendGetRequest", TarquelConnection>(
        baseUrl, api, urlParameters, RECEIVE_FROM_TARQUEL, Callbacks::MakeCallbackData(callback));
}

TarquelConnection CorvelBridge_TarquelNetwork::SendPostRequest(const Text& baseUrl, const Text& api,
                                                               const TextMap& urlParameters, const Text& jsonBody,
                                                               TarquelNetworkConnectionCallback callback) const
{
    // The body is handed over as text and is not parsed here, so malformed JSON is not noticed at
    // this point.
    return Core::Call<"CorvelBridge_TarquelNetwork_sendPostRequest", TarquelConnection>(
        baseUrl, api, urlParameters, jsonBody, RECEIVE_FROM_TARQUEL, Callbacks::MakeCallbackData(callback));
}

// Chosen by the number of arguments: five select the overload above, six this one. Headers come
// before URL parameters, and as both are a TextMap, swapping them still compiles.
TarquelConnection CorvelBridge_TarquelNetwork::SendPostRequest(const Text& baseUrl, const Text& api,
                                                               const TextMap& headers, const TextMap& urlParameters,
                                                               const Text& jsonBody,
                                                               TarquelNetworkConnectionCallback callback) const
{
    // The C entry has a name of its own, because C functions cannot be overloaded.
    return Core::Call<"CorvelBridge_TarquelNetwork_sendPostRequest_withHeaders", TarquelConnection>(
        baseUrl, api, headers, urlParameters, jsonBody, RECEIVE_FROM_TARQUEL, Callbacks::MakeCallbackData(callback));
}

void CorvelBridge_TarquelNetwork::SendRequest(const CorvelBridge_TarquelRequest& request,
                                              TarquelNetworkConnectionCallback callback) const
{
    // This call has no result type, so the connection reaches the game only as the argument of the
    // callback.
    Core::Call<"CorvelBridge_TarquelNetwork_sendRequest">(request, RECEIVE_FROM_TARQUEL,
                                                          Callbacks::MakeCallbackData(callback));
}

} // namespace Tessarine
