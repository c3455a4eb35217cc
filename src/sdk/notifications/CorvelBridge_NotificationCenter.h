#pragma once

#include "sdk/frame/Library.h"

namespace Tessarine {

class CorvelBridge_NotificationListener;

/// `userData` is an object whose leaves are all texts. It runs on the main thread until the listener is unregistered,
/// which can be after its owner has gone: capture a handle.
using NotificationCallback = std::function<void(const std::string& name, const Engine::Json& userData,
                                                const CorvelBridge_NotificationListener& listener)>;

/// Receives the SDK's notifications. Copies are the same listener, and a registered one lives on without them.
class CorvelBridge_NotificationListener : public Sdk::Owned<"CorvelBridge_NotificationListener_Dispose"> {
public:
    static constexpr const char* PARAMETER_NAME = "listenerWrapper";

    using Owned::Owned;
    explicit CorvelBridge_NotificationListener(NotificationCallback callback);

    /// Null unless it is registered.
    Sdk::CallbackData DataPtr() const { return shared->m_dataPtr; }

private:
    friend class CorvelBridge_NotificationCenter;

    using BridgeNotificationCallback = void (*)(const char* name, const char* userData, void* callbackDataPtr);

    struct Shared {
        NotificationCallback m_callback;
        Sdk::CallbackData m_dataPtr = nullptr;
    };

    static void OnNotification(const char* name, const char* userData, void* callbackDataPtr);

    void Open() const;
    void Close() const;

    std::shared_ptr<Shared> shared = std::make_shared<Shared>();
};

/// The SDK's broadcasts, by name.
class CorvelBridge_NotificationCenter {
public:
    /// One listener can be registered for several names.
    static void RegisterListener(const std::string& notification, const CorvelBridge_NotificationListener& listener);
    /// From every name.
    static void UnregisterListener(const CorvelBridge_NotificationListener& listener);

    static std::string UserDataToString(const Engine::Json& userData);
};

} // namespace Tessarine
