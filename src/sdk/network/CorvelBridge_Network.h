/*
 * Starts HTTP exchanges in the SDK and follows them. A send returns a connection handle, and the
 * callback passed to it later receives a handle of the same type, from which the request and the
 * response can be fetched. The handle can also be waited on, cancelled or given further callbacks.
 * Network status is asked for separately and needs no connection.
 */
#pragma once

#include "sdk/network/CorvelBridge_Http.h"

namespace Tessarine {

// Declared ahead because the callback type names the handle, while the handle's own methods take
// that callback type.
class CorvelBridge_NetworkConnectionHandle;

using NetworkConnectionCallback = std::function<void(const CorvelBridge_NetworkConnectionHandle& connection)>;

/// One exchange of the SDK's HTTP client.
class CorvelBridge_NetworkConnectionHandle : public Sdk::Owned<"CorvelBridge_NetworkConnectionHandleWrapper_Dispose"> {
public:
    using Owned::Owned;

    /// Receives every callback of a connection from the SDK.
    static void OnNetworkConnectionCallback(void* connection, void* token);

    void Wait() const { Core::Call<"CorvelBridge_NetworkConnectionHandle_wait">(*this); }
    void Cancel() const { Core::Call<"CorvelBridge_NetworkConnectionHandle_cancel">(*this); }
    CorvelBridge_HttpRequest GetRequest() const
    {
        return Core::Call<"CorvelBridge_NetworkConnectionHandle_getRequest", CorvelBridge_HttpRequest>(*this);
    }
    CorvelBridge_HttpResponse GetResponse() const
    {
        return Core::Call<"CorvelBridge_NetworkConnectionHandle_getResponse", CorvelBridge_HttpResponse>(*this);
    }

    // The callback is handed the connection as its argument, so it need not capture the handle,
    // and one function can serve several connections.
    void SetHeaderCallback(NetworkConnectionCallback callback) const;
    void SetProgressCallback(NetworkConnectionCallback callback) const;
    void SetCompletionCallback(NetworkConnectionCallback callback) const;

    /// Empty when none was set.
    NetworkConnectionCallback GetHeaderCallback() const;
    NetworkConnectionCallback GetProgressCallback() const;
    NetworkConnectionCallback GetCompletionCallback() const;
};

/// Whether the SDK can reach its services, and its HTTP client.
class CorvelBridge_Network : public Sdk::Wrapper<CorvelBridge_Network> {
public:
    // The underlying numbers run from 0 for STATUS_UNKNOWN to 3 for STATUS_OK and are shared with
    // the SDK, so the order must stay. The using line below lets callers write
    // CorvelBridge_Network::STATUS_OK without the enum's long name.
    enum class CorvelBridge_Network_Status : int32_t { STATUS_UNKNOWN, STATUS_NONE, STATUS_DEAD, STATUS_OK };
    using enum CorvelBridge_Network_Status;

    /// Only STATUS_OK means online.
    CorvelBridge_Network_Status GetNetworkStatus() const
    {
        return Core::Call<"CorvelBridge_Network_getNetworkStatus", CorvelBridge_Network_Status>();
    }
    bool IsNetworkWifi() const { return Core::Call<"CorvelBridge_Network_isNetworkWifi", bool>(); }
    // Returns nothing itself; the status has to be read with GetNetworkStatus.
    void ForceRedetectNetworkStatus() const { Core::Call<"CorvelBridge_Network_forceRedetectNetworkStatus">(); }

    // The outcome is read from the connection's response.
    CorvelBridge_NetworkConnectionHandle SendGetRequest(const Text& url, NetworkConnectionCallback callback) const;
    CorvelBridge_NetworkConnectionHandle SendPostRequest(const Text& url, const Bytes& body,
                                                         NetworkConnectionCallback callback) const;
    // Takes what the two shorter sends have no parameter for, such as headers, a timeout or a
    // target file, from the request.
    CorvelBridge_NetworkConnectionHandle SendRequest(const CorvelBridge_HttpRequest& request,
                                                     NetworkConnectionCallback callback) const;
};

} // namespace Tessarine
