#pragma once

#include "sdk/frame/CorvelBridge_Error.h"
#include "sdk/tracking/CorvelBridge_Tracker.h"

namespace Tessarine {

namespace Tracking {
class QorEvent;
}

/// The SDK's second tracking service, whose events are JSON.
class CorvelBridge_TrackingService : Sdk::Vocabulary {
public:
    static constexpr char CORVEL_NOTIFICATION_TRACKING2_POST_RESULTS[] = "corvel.notification.tracking2.postresults";
    static constexpr char CORVEL_NOTIFICATION_TRACKING2_ERRORS[] = "corvel.notification.tracking2.errors";

    static CorvelBridge_TrackingService GetService() { return {}; }

    CorvelBridge_Error LogEvent(const Text& eventData) const
    {
        return Sdk::Tracking2::Call<"CorvelBridge_TrackingService_logEvent", CorvelBridge_Error>(eventData);
    }
    CorvelBridge_Error LogFTEvent(const Text& eventData) const
    {
        return Sdk::Tracking2::Call<"CorvelBridge_TrackingService_logFTEvent", CorvelBridge_Error>(eventData);
    }

    /// An event that was built with a problem is not sent: its error comes back.
    CorvelBridge_Error LogEvent(const Tracking::QorEvent& event) const;
    CorvelBridge_Error LogFTEvent(const Tracking::QorEvent& event) const;

    bool IsEnabled() const { return Sdk::Tracking2::Call<"CorvelBridge_TrackingService_isEnabled", bool>(); }
    void SetEnable(bool enable) const { Sdk::Tracking2::Call<"CorvelBridge_TrackingService_setEnable">(enable); }
    bool IsPostEnabled() const { return Sdk::Tracking2::Call<"CorvelBridge_TrackingService_isPostEnabled", bool>(); }
    void SetPostEnable(bool enable) const
    {
        Sdk::Tracking2::Call<"CorvelBridge_TrackingService_setPostEnable">(enable);
    }

    Text GetSessionId() const { return Sdk::Tracking2::Call<"CorvelBridge_TrackingService_getSessionId", Text>(); }
    Text GetGameSessionId() const
    {
        return Sdk::Tracking2::Call<"CorvelBridge_TrackingService_getGameSessionId", Text>();
    }
    void SetContextAttribute(const Text& key, const Engine::Json& value) const;
    void SetPlayerId(const Text& key, const Text& value) const
    {
        Sdk::Tracking2::Call<"CorvelBridge_TrackingService_setPlayerId">(key, value);
    }

    void registerTracker(Engine::Handle<ICorvelTracker> tracker) const
    {
        CorvelBridge_Tracker::Get().registerTracker(tracker);
    }
    void unregisterTracker(Engine::Handle<ICorvelTracker> tracker) const
    {
        CorvelBridge_Tracker::Get().unregisterTracker(tracker);
    }
};

} // namespace Tessarine
