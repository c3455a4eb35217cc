#include "sdk/network/CorvelBridge_TarquelNetwork.h"

#include "sdk/frame/CorvelBridge_CallbackHelper.h"

namespace Tessarine {

namespace {

using Connection = CorvelBridge_TarquelNetworkConnectionHandle;
using Sdk::Callbacks;

constexpr auto RECEIVE = &Connection::OnTarquelNetworkConnectionCallback;

} // namespace

void CorvelBridge_TarquelNetworkConnectionHandle::OnTarquelNetworkConnectionCallback(void* connection, void* token)
{
    Callbacks::Relay<TarquelNetworkConnectionCallback>(token, CorvelBridge_TarquelNetworkConnectionHandle(connection));
}

void CorvelBridge_TarquelNetworkConnectionHandle::SetHeaderCallback(TarquelNetworkConnectionCallback callback) const
{
    Core::Call<"CorvelBridge_TarquelNetworkConnectionHandle_setHeaderCallback">(*this, RECEIVE,
                                                                                Callbacks::MakeCallbackData(callback));
}

void CorvelBridge_TarquelNetworkConnectionHandle::SetProgressCallback(TarquelNetworkConnectionCallback callback) const
{
    Core::Call<"CorvelBridge_TarquelNetworkConnectionHandle_setProgressCallback">(
        *this, RECEIVE, Callbacks::MakeCallbackData(callback));
}

void CorvelBridge_TarquelNetworkConnectionHandle::SetCompletionCallback(TarquelNetworkConnectionCallback callback) const
{
    Core::Call<"CorvelBridge_TarquelNetworkConnectionHandle_setCompletionCallback">(
        *this, RECEIVE, Callbacks::MakeCallbackData(callback));
}

TarquelNetworkConnectionCallback CorvelBridge_TarquelNetworkConnectionHandle::GetHeaderCallback() const
{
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

Connection CorvelBridge_TarquelNetwork::SendGetRequest(const Text& baseUrl, const Text& api,
                                                       const TextMap& urlParameters,
                                                       TarquelNetworkConnectionCallback callback) const
{
    return Core::Call<"CorvelBridge_TarquelNetwork_sendGetRequest", Connection>(baseUrl, api, urlParameters, RECEIVE,
                                                                                Callbacks::MakeCallbackData(callback));
}

Connection CorvelBridge_TarquelNetwork::SendPostRequest(const Text& baseUrl, const Text& api,
                                                        const TextMap& urlParameters, const Text& jsonBody,
                                                        TarquelNetworkConnectionCallback callback) const
{
    return Core::Call<"CorvelBridge_TarquelNetwork_sendPostRequest", Connection>(
        baseUrl, api, urlParameters, jsonBody, RECEIVE, Callbacks::MakeCallbackData(callback));
}

Connection CorvelBridge_TarquelNetwork::SendPostRequest(const Text& baseUrl, const Text& api, const TextMap& headers,
                                                        const TextMap& urlParameters, const Text& jsonBody,
                                                        TarquelNetworkConnectionCallback callback) const
{
    return Core::Call<"CorvelBridge_TarquelNetwork_sendPostRequest_withHeaders", Connection>(
        baseUrl, api, headers, urlParameters, jsonBody, RECEIVE, Callbacks::MakeCallbackData(callback));
}

void CorvelBridge_TarquelNetwork::SendRequest(const CorvelBridge_TarquelRequest& request,
                                              TarquelNetworkConnectionCallback callback) const
{
    Core::Call<"CorvelBridge_TarquelNetwork_sendRequest">(request, RECEIVE, Callbacks::MakeCallbackData(callback));
}

} // namespace Tessarine
