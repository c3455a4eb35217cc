#pragma once

#include "engine/core/Handle.h"
#include "engine/core/JsonFwd.h"

#include <string>
#include <vector>

namespace Tessarine {

/// Hears, on the main thread, what the tracking service is told.
class ICorvelTracker {
public:
    virtual ~ICorvelTracker() = default;

    virtual void onSetDefaultEnableState(bool enable, bool postEnable) = 0;
    virtual void onSetEnable(bool enable) = 0;
    virtual void onSetPostEnable(bool enable) = 0;
    virtual void onSetContextAttribute(const std::string& key, const Engine::Json& value) = 0;
    virtual std::string onLogEvent(const Engine::Json& eventData) = 0;
};

/// Receives the tracking service's notifications and passes them to its listeners, in the order they registered.
class CorvelBridge_Tracker final : public ICorvelTracker {
public:
    enum class FnType : int32_t { ON_LOG_EVENT, ON_SET_ENABLE, ON_SET_POST_ENABLE, ON_SET_CONTEXT_ATTRIB };
    using BridgeOrreryTrackerCallback = void (*)(int32_t fnType, const char* data, void* callbackData);

    static CorvelBridge_Tracker& Get();

    /// Called by the SDK, on its threads.
    static void OnOrreryTrackerCallback(int32_t fnType, const char* data, void* callbackData);

    void registerTracker(Engine::Handle<ICorvelTracker> tracker);
    void unregisterTracker(Engine::Handle<ICorvelTracker> tracker);

    /// Only the first call of a run reaches the SDK.
    void SetOrreryCallback(BridgeOrreryTrackerCallback callback);

    void onSetDefaultEnableState(bool enable, bool postEnable) override;
    void onSetEnable(bool enable) override;
    void onSetPostEnable(bool enable) override;
    void onSetContextAttribute(const std::string& key, const Engine::Json& value) override;
    std::string onLogEvent(const Engine::Json& eventData) override;

private:
    template <class Operation, class... Args>
    void FanOut(Operation operation, const Args&... arguments);

    bool m_trackerRegistered = false;
    std::vector<Engine::Handle<ICorvelTracker>> mTrackers;
};

} // namespace Tessarine
