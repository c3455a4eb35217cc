#pragma once

#include "sdk/connectors/CorvelBridge_SocialConnectorBase.h"
#include "sdk/frame/CorvelBridge_Error.h"

namespace Tessarine {

/// Links the account to Google, which takes an exchange of a server authorisation code.
class CorvelBridge_GoogleConnectorService : public CorvelBridge_SocialConnectorBase {
public:
    /// `data` is an object, or null when there is none.
    using RequestCallback = std::function<void(const Engine::Json& data, const CorvelBridge_Error& error)>;
    /// The SDK asks for a code. Answer by calling `callback` once, at any time, on the main thread.
    using ServerAuthCodeCallback = std::function<void(const Text& serverClientId, const RequestCallback& callback)>;

    static CorvelBridge_GoogleConnectorService GetComponent() { return CorvelBridge_GoogleConnectorService(); }

    StateChangedListener AddStateChangedListener(StateChangedCallback callback) const;
    void RemoveStateChangedListener(StateChangedListener& listener) const;

    void Connect(const TextMap& parameters, const OptionalText& registrationSource,
                 const OptionalText& authenticationSource) const
    {
        Connector::Call<"CorvelBridge_SocialConnectorGoogle_connectBase">(parameters, registrationSource,
                                                                          authenticationSource);
    }
    void Connect(ServerAuthCodeCallback callback) const;
    void Connect(ServerAuthCodeCallback callback, const OptionalText& registrationSource,
                 const OptionalText& authenticationSource) const;
    void RequestServerAuthCode(const Text& serverClientId, RequestCallback callback) const;
    void Disconnect() const { Connector::Call<"CorvelBridge_SocialConnectorGoogle_disconnect">(); }
    State GetState() const { return Connector::Call<"CorvelBridge_SocialConnectorGoogle_getState", State>(); }
    TextMap GetParameters() const
    {
        return Connector::Call<"CorvelBridge_SocialConnectorGoogle_getParameters", TextMap>();
    }

private:
    static void OnServerAuthCodeCallback(const char* serverClientId, void* callbackPtr, void* token);
    static void OnRequestCallback(const char* data, void* error, void* token);
};

} // namespace Tessarine
