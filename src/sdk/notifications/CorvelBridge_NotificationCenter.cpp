/*
 * Carries a notification from the SDK's C callback to the std::function of a listener. Registering
 * first opens the listener, which makes its token and native object, and then hands it to the SDK
 * under a name; unregistering undoes this in the opposite order. The callback and the token sit in
 * a block that copies of a listener share, so opening or closing through one copy shows in the
 * others.
 */
#include "sdk/notifications/CorvelBridge_NotificationCenter.h"

#include "engine/core/Json.h"
#include "sdk/frame/CorvelBridge_CallbackHelper.h"

namespace Tessarine {

using Sdk::Callbacks;

CorvelBridge_NotificationListener::CorvelBridge_NotificationListener(NotificationCallback callback) : Owned(nullptr)
{
    // The native handle stays null until Open, so a listener that is never registered needs no
    // native object.
    shared->m_callback = std::move(callback);
}

void CorvelBridge_NotificationListener::OnNotification(const char* name, const char* userData, void* callbackDataPtr)
{
    const auto listener = Callbacks::GetData<CorvelBridge_NotificationListener>(callbackDataPtr);
    if (!listener || !listener->shared->m_callback) {
        return;
    }
    // Parsed before the hop, so the main thread gets the finished dictionary and not the SDK's
    // pointer.
    const Engine::Json dictionary = MarshalUtility::ParseDictionary(Sdk::Borrowed(userData));
    Callbacks::RunOnMainThread(callbackDataPtr, [listener, name = Sdk::Borrowed(name), dictionary] {
        listener->shared->m_callback(name, dictionary, *listener);
    });
}

void CorvelBridge_NotificationListener::Open() const
{
    // A listener registered for two names passes here twice but gets one token and one native
    // object.
    if (!shared->m_dataPtr && shared->m_callback) {
        const Sdk::CallbackData token = Callbacks::MakeCallbackData(*this);
        SetHandle(Core::Call<"CorvelBridge_NotificationListener_NotificationListener", void*>(
            BridgeNotificationCallback{OnNotification}, token));
        shared->m_dataPtr = token;
    }
}

void CorvelBridge_NotificationListener::Close() const
{
    // The token keeps this listener and the native one keeps the token: releasing that one breaks the circle.
    if (std::exchange(shared->m_dataPtr, nullptr)) {
        // The token field is already null here, so a second Close does nothing and a later Open
        // can start afresh.
        SetHandle(nullptr);
    }
}

void CorvelBridge_NotificationCenter::RegisterListener(const std::string& notification,
                                                       const CorvelBridge_NotificationListener& listener)
{
    listener.Open();
    Sdk::Core::Call<"CorvelBridge_NotificationCenter_registerListener">(notification, listener);
}

void CorvelBridge_NotificationCenter::UnregisterListener(const CorvelBridge_NotificationListener& listener)
{
    // The SDK must be told while the listener still has its native handle, which Close then drops.
    Sdk::Core::Call<"CorvelBridge_NotificationCenter_unregisterListener">(listener);
    listener.Close();
}

std::string CorvelBridge_NotificationCenter::UserDataToString(const Engine::Json& userData)
{
    return Engine::ToText(MarshalUtility::ConvertDictionaryToJson(userData));
}

} // namespace Tessarine
