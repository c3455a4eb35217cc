/*
 * Forwards Google account linking to the SDK library and brings its answers back to C++ callbacks.
 * Each call that expects an answer hands over a static function and a token made from the
 * callback, and the library returns the token so that Relay can find that callback. Connecting
 * goes both ways: the library asks for a server authorisation code, and the app replies through a
 * function that calls back into the library.
 */
#include "sdk/connectors/CorvelBridge_GoogleConnectorService.h"

#include "engine/core/Json.h"
#include "sdk/frame/CorvelBridge_CallbackHelper.h"

namespace Tessarine {

using Sdk::Callbacks;

CorvelBridge_SocialConnectorBase::StateChangedListener
CorvelBridge_GoogleConnectorService::AddStateChangedListener(StateChangedCallback callback) const
{
    return {Connector::Call<"CorvelBridge_SocialConnectorGoogle_addStateChangedListener", void*>(
        &OnStateChanged, Callbacks::MakeCallbackData(callback))};
}

void CorvelBridge_GoogleConnectorService::RemoveStateChangedListener(StateChangedListener& listener) const
{
    // An empty listener is ignored, and clearing the pointer after removal makes a second call
    // with the same listener harmless.
    if (listener.listener) {
        Connector::Call<"CorvelBridge_SocialConnectorGoogle_removeStateChangedListener">(listener.listener);
        listener.listener = nullptr;
    }
}

void CorvelBridge_GoogleConnectorService::Connect(ServerAuthCodeCallback callback) const
{
    Connector::Call<"CorvelBridge_SocialConnectorGoogle_connect">(&OnServerAuthCodeCallback,
                                                                  Callbacks::MakeCallbackData(callback));
}

void CorvelBridge_GoogleConnectorService::Connect(ServerAuthCodeCallback callback,
                                                  const OptionalText& registrationSource,
                                                  const OptionalText& authenticationSource) const
{
    Connector::Call<"CorvelBridge_SocialConnectorGoogle_connectWithSources">(
        &OnServerAuthCodeCallback, Callbacks::MakeCallbackData(callback), registrationSource, authenticationSource);
}

void CorvelBridge_GoogleConnectorService::RequestServerAuthCode(const Text& serverClientId,
                                                                RequestCallback callback) const
{
    Connector::Call<"CorvelBridge_SocialConnectorGoogle_requestServerAuthCode">(serverClientId, &OnRequestCallback,
                                                                                Callbacks::MakeCallbackData(callback));
}

void CorvelBridge_GoogleConnectorService::OnServerAuthCodeCallback(const char* serverClientId, void* callbackPtr,
                                                                   void* token)
{
    // The lambda captures the library's pointer by value, so the app can keep the function and
    // answer after this method has returned.
    const RequestCallback answer = [callbackPtr](const Engine::Json& data, const CorvelBridge_Error& error) {
        // The library gets the data as JSON text. An invalid error is replaced by the None value
        // before it is sent.
        Connector::Call<"CorvelBridge_SocialConnectorGoogle_RequestCallback_Invoke">(
            callbackPtr, Engine::ToText(data), error.IsInvalid() ? CorvelBridge_Error::None() : error);
    };
    Callbacks::Relay<ServerAuthCodeCallback>(token, Sdk::Borrowed(serverClientId), answer);
}

void CorvelBridge_GoogleConnectorService::OnRequestCallback(const char* data, void* error, void* token)
{
    // Text that does not parse, or parses to something other than an object, reaches the callback
    // as null: [1,2] becomes null, while {"a":1} arrives unchanged.
    const Engine::Json node = Engine::TryParseJson(Sdk::Borrowed(data)).value_or(nullptr);
    Callbacks::Relay<RequestCallback>(token, node.is_object() ? node : Engine::Json(), CorvelBridge_Error(error));
}

} // namespace Tessarine
