#pragma once

#include "sdk/frame/Library.h"

namespace Tessarine {

/// Something that the SDK has noted about its own working.
class CorvelBridge_OperationalTelemetryEvent : public Sdk::Owned<"CorvelBridge_OperationalTelemetryEvent_Dispose"> {
public:
    using Owned::Owned;

    Text GetEventType() const { return Core::Call<"CorvelBridge_OperationalTelemetryEvent_getEventType", Text>(*this); }
    double GetLoggedTime() const
    {
        return Core::Call<"CorvelBridge_OperationalTelemetryEvent_getLoggedTime", double>(*this);
    }
    Text GetEventDictionaryString() const
    {
        return Core::Call<"CorvelBridge_OperationalTelemetryEvent_getEventDictionary", Text>(*this);
    }
    /// Null when the text is not JSON.
    Engine::Json GetEventDictionary() const;
};

/// The SDK's bounded lists of such events, one for each type. The game's own telemetry is another matter.
class CorvelBridge_OperationalTelemetryDispatch : public Sdk::Wrapper<CorvelBridge_OperationalTelemetryDispatch> {
public:
    using Events = std::vector<CorvelBridge_OperationalTelemetryEvent>;

    static constexpr char EVENTTYPE_TRACKING_TARQUEL_PAYLOADS[] = "com.wub.corvel.trackingimpl.tarquel";
    static constexpr char EVENTTYPE_NETWORK_METRICS[] = "com.wub.corvel.network";
    static constexpr char NOTIFICATION_OT_EVENT_THRESHOLD_WARNING[] = "corvel.notification.ot.eventthresholdwarning";

    Events GetEvents(const Text& type) const
    {
        return Core::Call<"CorvelBridge_OperationalTelemetryDispatch_getEvents", Events>(type);
    }
    int32_t GetMaxEventCount(const Text& type) const
    {
        return Core::Call<"CorvelBridge_OperationalTelemetryDispatch_getMaxEventCount", int32_t>(type);
    }
    void SetMaxEventCount(const Text& type, int32_t count) const
    {
        Core::Call<"CorvelBridge_OperationalTelemetryDispatch_setMaxEventCount">(type, count);
    }
};

} // namespace Tessarine
