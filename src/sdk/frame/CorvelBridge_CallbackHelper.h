#pragma once

#include "engine/scene/Component.h"
#include "sdk/frame/Library.h"

#include <any>

namespace Tessarine {

/// Brings the SDK's callbacks from its threads to the main one, once a frame.
///
/// The SDK gets a token in place of each callback. The token keeps the callback alive until the SDK disposes of it, and
/// what is queued for it runs only while the SDK has not invalidated it. The queue outlives this component, so a late
/// callback is harmless.
class CorvelBridge_CallbackHelper : public Engine::Component {
public:
    using CallbackData = Sdk::CallbackData;
    using BridgeIntPtrCallback = void (*)(void* userInfoPtr);

    /// Main thread only. Makes the dispatcher on first use; false once the game has quit.
    static Engine::Handle<CorvelBridge_CallbackHelper> Get();

    /// Main thread only. A token is never used twice.
    static CallbackData MakeCallbackData(std::any data);

    /// Null when the token has been freed, or does not stand for a T.
    template <class T>
    static std::shared_ptr<const T> GetData(CallbackData token)
    {
        const std::shared_ptr<const std::any> data = GetAnyData(token);
        return {data, std::any_cast<T>(data.get())};
    }

    /// A copy of the token's callback; an empty one when there is none.
    template <class Callback>
    static Callback GetCallback(CallbackData token)
    {
        const auto callback = GetData<Callback>(token);
        return callback ? *callback : Callback();
    }

    static void RunOnMainThread(CallbackData token, std::function<void()> action);

    /// Queues a call of the token's callback with these values, unless it stands for none.
    template <class Callback, class... Values>
    static void Relay(CallbackData token, Values... values)
    {
        auto callback = GetData<Callback>(token);
        if (callback && *callback) {
            RunOnMainThread(token, [callback = std::move(callback), values...] { (*callback)(values...); });
        }
    }

    /// Once this returns, no action of the token is running on another thread or will run.
    static void InvalidateCallback(void* userInfoPtr);
    /// The token is freed after the actions that were queued before.
    static void DisposeCallbackOnMainThread(void* userInfoPtr);

private:
    static std::shared_ptr<const std::any> GetAnyData(CallbackData token);

    void OnCreate() override;
    void OnUpdate() override;
    void OnApplicationQuit() override;
};

namespace Sdk {
using Callbacks = CorvelBridge_CallbackHelper;
}

} // namespace Tessarine
