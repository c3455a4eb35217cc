/*
 * Turns the tracking service's numbered notifications into method calls on a single tracker, which
 * repeats them to the trackers registered with it. The SDK's callback works out the call from the
 * type and the text straight away, then hands it to the main thread, where the fan-out happens.
 * Registering a tracker is also what hooks the callback into the service.
 */
#include "sdk/tracking/CorvelBridge_Tracker.h"

#include "engine/core/Json.h"
#include "sdk/frame/CorvelBridge_CallbackHelper.h"

namespace Tessarine {

namespace {

using Engine::Json;
using FnType = CorvelBridge_Tracker::FnType;

/// The call that a notification stands for; none for one that makes no sense.
std::function<void()> PrepareCall(FnType type, const std::string& data)
{
    // Only the exact text 1 switches on; 0, true and an empty text all switch off.
    const bool enable = data == "1";
    // Text that is not JSON becomes null, and ON_LOG_EVENT passes that null on to the trackers.
    const Json node = Engine::TryParseJson(data).value_or(nullptr);
    switch (type) {
    case FnType::ON_LOG_EVENT:
        return [node] { CorvelBridge_Tracker::Get().onLogEvent(node); };
    case FnType::ON_SET_ENABLE:
        return [enable] { CorvelBridge_Tracker::Get().onSetEnable(enable); };
    case FnType::ON_SET_POST_ENABLE:
        return [enable] { CorvelBridge_Tracker::Get().onSetPostEnable(enable); };
    case FnType::ON_SET_CONTEXT_ATTRIB:
        return [node] {
            CorvelBridge_Tracker::Get().onSetContextAttribute(node.value("key", ""), node.value("val", Json()));
        };
    }
    // A number outside the enum ends here, and OnOrreryTrackerCallback drops the empty function
    // before anything reaches the main thread.
    return {};
}

} // namespace

CorvelBridge_Tracker& CorvelBridge_Tracker::Get()
{
    static CorvelBridge_Tracker s_instance;
    return s_instance;
}

void CorvelBridge_Tracker::OnOrreryTrackerCallback(int32_t fnType, const char* data, void* callbackData)
{
    if (auto call = PrepareCall(FnType{fnType}, Sdk::Borrowed(data))) {
        Sdk::Callbacks::RunOnMainThread(callbackData, std::move(call));
    }
}

void CorvelBridge_Tracker::registerTracker(Engine::Handle<ICorvelTracker> tracker)
{
    if (!tracker) {
        return;
    }
    SetOrreryCallback(OnOrreryTrackerCallback);
    // A tracker registered twice is kept once, so it hears each notification once.
    if (std::find(mTrackers.begin(), mTrackers.end(), tracker) == mTrackers.end()) {
        mTrackers.push_back(tracker);
    }
}

void CorvelBridge_Tracker::unregisterTracker(Engine::Handle<ICorvelTracker> tracker)
{
    // Removing the last tracker leaves the callback with the service; FanOut then has nothing to
    // loop over.
    std::erase(mTrackers, tracker);
}

void CorvelBridge_Tracker::SetOrreryCallback(BridgeOrreryTrackerCallback callback)
{
    if (!m_trackerRegistered) {
        Sdk::Tracking2::Call<"CorvelBridge_TrackingService_setOrreryCallback">(
            callback, Sdk::Callbacks::MakeCallbackData(callback));
        m_trackerRegistered = true;
    }
}

template <class Operation, class... Args>
void CorvelBridge_Tracker::FanOut(Operation operation, const Args&... arguments)
{
    // From a copy, since a listener may unregister.
    for (const Engine::Handle<ICorvelTracker>& tracker : std::vector(mTrackers)) {
        // registerTracker takes no empty handle, so this catches one that has become empty since.
        if (tracker) {
            std::invoke(operation, *tracker, arguments...);
        }
    }
}

void CorvelBridge_Tracker::onSetDefaultEnableState(bool enable, bool postEnable)
{
    // PrepareCall has no case that leads here, so the trackers hear this only through a direct
    // call.
    FanOut(&ICorvelTracker::onSetDefaultEnableState, enable, postEnable);
}

void CorvelBridge_Tracker::onSetEnable(bool enable)
{
    FanOut(&ICorvelTracker::onSetEnable, enable);
}

void CorvelBridge_Tracker::onSetPostEnable(bool enable)
{
    FanOut(&ICorvelTracker::onSetPostEnable, enable);
}

void CorvelBridge_Tracker::onSetContextAttribute(const std::string& key, const Engine::Json& value)
{
    FanOut(&ICorvelTracker::onSetContextAttribute, key, value);
}

std::string CorvelBridge_Tracker::onLogEvent(const Engine::Json& eventData)
{
    FanOut(&ICorvelTracker::onLogEvent, eventData);
    // FanOut ignores what the trackers return, so the result is an empty text whatever they
    // answer.
    return "";
}

} // namespace Tessarine
