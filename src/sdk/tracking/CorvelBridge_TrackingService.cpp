#include "sdk/tracking/CorvelBridge_TrackingService.h"

#include "engine/core/Json.h"
#include "sdk/tracking/events/QorEvent.h"

namespace Tessarine {

CorvelBridge_Error CorvelBridge_TrackingService::LogEvent(const Tracking::QorEvent& event) const
{
    const CorvelBridge_Error error = event.getError();
    return error.IsNull() ? LogEvent(event.getJsonString()) : error;
}

CorvelBridge_Error CorvelBridge_TrackingService::LogFTEvent(const Tracking::QorEvent& event) const
{
    const CorvelBridge_Error error = event.getError();
    return error.IsNull() ? LogFTEvent(event.getJsonString()) : error;
}

void CorvelBridge_TrackingService::SetContextAttribute(const Text& key, const Engine::Json& value) const
{
    const Engine::Json attribute = {{"k", key}, {"v", value}};
    Sdk::Tracking2::Call<"CorvelBridge_TrackingService_setContextAttribute">(Engine::ToText(attribute));
}

} // namespace Tessarine
