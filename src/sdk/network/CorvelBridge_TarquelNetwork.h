/*
 * Sends requests to the backend through the SDK and gives access to each exchange. The caller
 * either passes the parts of a GET or POST request, and gets a connection handle back, or passes a
 * prepared request, and meets the connection only in the callback. From the connection come the
 * request and the response, which has the JSON body and any error.
 */
#pragma once

#include "sdk/network/CorvelBridge_TarquelRequest.h"

namespace Tessarine {

// Needed before the callback type, which refers to the handle that is defined after it.
class CorvelBridge_TarquelNetworkConnectionHandle;

using TarquelNetworkConnectionCallback =
    std::function<void(const CorvelBridge_TarquelNetworkConnectionHandle& connection)>;

/// One exchange with the backend.
class CorvelBridge_TarquelNetworkConnectionHandle
    : public Sdk::Owned<"CorvelBridge_TarquelNetworkConnectionHandleWrapper_Dispose"> {
public:
    using Owned::Owned;

    /// Receives every callback of a connection from the SDK.
    static void OnTarquelNetworkConnectionCallback(void* connection, void* token);

    void Wait() const { Core::Call<"CorvelBridge_TarquelNetworkConnectionHandle_wait">(*this); }
    void Cancel() const { Core::Call<"CorvelBridge_TarquelNetworkConnectionHandle_cancel">(*this); }
    CorvelBridge_TarquelRequest GetRequest() const
    {
        return Core::Call<"CorvelBridge_TarquelNetworkConnectionHandle_getRequest", CorvelBridge_TarquelRequest>(*this);
    }
    // The response comes in a wrapper of its own, whose dispose entry differs from the
    // connection's.
    CorvelBridge_TarquelResponse GetResponse() const
    {
        return Core::Call<"CorvelBridge_TarquelNetworkConnectionHandle_getResponse", CorvelBridge_TarquelResponse>(
            *this);
    }

    // Takes the same callback type as the sends, so one function can be registered for several
    // stages.
    void SetHeaderCallback(TarquelNetworkConnectionCallback callback) const;
    void SetProgressCallback(TarquelNetworkConnectionCallback callback) const;
    void SetCompletionCallback(TarquelNetworkConnectionCallback callback) const;

    /// Empty when none was set.
    TarquelNetworkConnectionCallback GetHeaderCallback() const;
    TarquelNetworkConnectionCallback GetProgressCallback() const;
    TarquelNetworkConnectionCallback GetCompletionCallback() const;
};

/// The SDK's client for the backend, which answers in JSON. The outcome is read from the connection's response.
class CorvelBridge_TarquelNetwork : public Sdk::Wrapper<CorvelBridge_TarquelNetwork> {
public:
    // A type apart from the status enum of CorvelBridge_Network, though the names and numbers, 0
    // to 3, are the same. One does not convert to the other, and its values need the enum's name
    // in front.
    enum class CorvelBridge_TarquelNetwork_Status : int32_t { STATUS_UNKNOWN, STATUS_NONE, STATUS_DEAD, STATUS_OK };
    using Connection = CorvelBridge_TarquelNetworkConnectionHandle;

    Connection SendGetRequest(const Text& baseUrl, const Text& api, const TextMap& urlParameters,
                              TarquelNetworkConnectionCallback callback) const;
    Connection SendPostRequest(const Text& baseUrl, const Text& api, const TextMap& urlParameters, const Text& jsonBody,
                               TarquelNetworkConnectionCallback callback) const;
    // The only send here with a parameter for headers.
    Connection SendPostRequest(const Text& baseUrl, const Text& api, const TextMap& headers,
                               const TextMap& urlParameters, const Text& jsonBody,
                               TarquelNetworkConnectionCallback callback) const;
    // The request's method decides between GET, POST and the others, so one call covers them all.
    void SendRequest(const CorvelBridge_TarquelRequest& request, TarquelNetworkConnectionCallback callback) const;
};

} // namespace Tessarine
