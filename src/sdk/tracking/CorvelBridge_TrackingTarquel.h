#pragma once

#include "sdk/frame/Library.h"
#include "sdk/tracking/TarquelTrackingEventType.h"

namespace Tessarine {

/// The backend's event types.
class CorvelBridge_TrackingTarquel : Sdk::Vocabulary {
public:
    static constexpr char EVENT_TARQUEL_CUSTOM[] = "TARQUELTRACKING::CUSTOM";
    static constexpr char NOTIFICATION_TRACKING_TARQUEL_POSTING_TO_SERVER[] =
        "corvel.notification.trackingimpl.tarquel.postingToServer";

    static bool IsSessionStartEventType(TarquelTrackingEventType eventType)
    {
        return Core::Call<"CorvelBridge_TrackingTarquel_isSessionStartEventType", bool>(eventType);
    }
    static bool IsSessionEndEventType(TarquelTrackingEventType eventType)
    {
        return Core::Call<"CorvelBridge_TrackingTarquel_isSessionEndEventType", bool>(eventType);
    }
    static Text GetStringNameForTarquelTrackingEventType(TarquelTrackingEventType type)
    {
        return Core::Call<"CorvelBridge_TrackingTarquel_getStringNameForTarquelTrackingEventType", Text>(type);
    }
};

} // namespace Tessarine
