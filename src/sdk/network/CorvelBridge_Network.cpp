/*
 * Carries callbacks between the game and the SDK's HTTP client. The entries take a plain function
 * and a token, so a std::function cannot be passed as it is: MakeCallbackData gives the token for
 * it, and RECEIVE goes along as the function to call. When the SDK calls back, the token and a
 * handle for the connection go to Relay. The getters take the way back, from the token that the
 * SDK returns to the std::function.
 */
#include "sdk/network/CorvelBridge_Network.h"

#include "sdk/frame/CorvelBridge_CallbackHelper.h"

namespace Tessarine {

namespace {

using Connection = CorvelBridge_NetworkConnectionHandle;
using Sdk::Callbacks;

// One function serves the header, progress and completion callbacks and the three sends, so only
// the token tells them apart.
constexpr auto RECEIVE = &Connection::OnNetworkConnectionCallback;

} // namespace

void CorvelBridge_NetworkConnectionHandle::OnNetworkConnectionCallback(void* connection, void* token)
{
    // The raw pointer is wrapped first, so the callback sees the same handle type that a send
    // returns. The callback type must match the one given to MakeCallbackData, because a void*
    // token carries no type.
    Callbacks::Relay<NetworkConnectionCallback>(token, CorvelBridge_NetworkConnectionHandle(connection));
}

void CorvelBridge_NetworkConnectionHandle::SetHeaderCallback(NetworkConnectionCallback callback) const
{
    // The function and its token are passed as a pair, in this order, after the connection.
    Core::Call<"CorvelBridge_NetworkConnectionHandle_setHeaderCallback">(*this, RECEIVE,
                                                                         Callbacks::MakeCallbackData(callback));
}

void CorvelBridge_NetworkConnectionHandle::SetProgressCallback(NetworkConnectionCallback callback) const
{
    Core::Call<"CorvelBridge_NetworkConnectionHandle_setProgressCallback">(*this, RECEIVE,
                                                                           Callbacks::MakeCallbackData(callback));
}

void CorvelBridge_NetworkConnectionHandle::SetCompletionCallback(NetworkConnectionCallback callback) const
{
    Core::Call<"CorvelBridge_NetworkConnectionHandle_setCompletionCallback">(*this, RECEIVE,
                                                                             Callbacks::MakeCallbackData(callback));
}

NetworkConnectionCallback CorvelBridge_NetworkConnectionHandle::GetHeaderCallback() const
{
    // The entry returns the token and not the function, which would be the same RECEIVE for each
    // callback.
    return Callbacks::GetCallback<NetworkConnectionCallback>(
        Core::Call<"CorvelBridge_NetworkConnectionHandle_getHeaderCallback", void*>(*this));
}

NetworkConnectionCallback CorvelBridge_NetworkConnectionHandle::GetProgressCallback() const
{
    return Callbacks::GetCallback<NetworkConnectionCallback>(
        Core::Call<"CorvelBridge_NetworkConnectionHandle_getProgressCallback", void*>(*this));
}

NetworkConnectionCallback CorvelBridge_NetworkConnectionHandle::GetCompletionCallback() const
{
    return Callbacks::GetCallback<NetworkConnectionCallback>(
        Core::Call<"CorvelBridge_NetworkConnectionHandle_getCompletionCallback", void*>(*this));
}

Connection CorvelBridge_Network::SendGetRequest(const Text& url, NetworkConnectionCallback callback) const
{
    return Core::Call<"CorvelBridge_Network_sendGetRequest", Connection>(url, RECEIVE,
                                                                         Callbacks::MakeCallbackData(callback));
}

Connection CorvelBridge_Network::SendPostRequest(const Text& url, const Bytes& body,
                                                 NetworkConnectionCallback callback) const
{
    return Core::Call<"CorvelBridge_Network_sendPostRequest", Connection>(url, body, RECEIVE,
                                                                          Callbacks::MakeCallbackData(callback));
}

Connection CorvelBridge_Network::SendRequest(const CorvelBridge_HttpRequest& request,
                                             NetworkConnectionCallback callback) const
{
    // The request already holds its URL, method and other settings, so only the callback pair is
    // added.
    return Core::Call<"CorvelBridge_Network_sendRequest", Connection>(request, RECEIVE,
                                                                      Callbacks::MakeCallbackData(callback));
}

} // namespace Tessarine
