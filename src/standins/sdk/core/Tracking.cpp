#include "standins/sdk/runtime/Runtime.h"

using namespace StandIns::Corvel;

namespace {

// The backend numbers its event types in blocks.
constexpr int32_t BLOCK_SIZE = 10000;
constexpr int32_t SESSION_TIME = 10005;
constexpr int32_t FIRST_SESSION_END = 20000;
constexpr int32_t LAST_SESSION_END = 20003;

constexpr auto OperationAt = Reference::Get<Operation>;

} // namespace

extern "C" {

void CorvelBridge_Tracking_logEvent(CText type, CorvelBridge_Map parameters)
{
    Sdk()->Track(In(type), In(parameters));
}

int32_t CorvelBridge_Tracking_isEnabled()
{
    return Sdk()->HasConsent();
}

void CorvelBridge_Tracking_setEnabled(int32_t enable)
{
    Sdk()->SetConsent(enable);
}

int32_t CorvelBridge_Tracking_isPostEnabled()
{
    return Sdk()->tracking.isPostEnabled;
}

void CorvelBridge_Tracking_setPostEnabled(int32_t enable)
{
    Sdk()->tracking.isPostEnabled = enable != 0;
}

char* CorvelBridge_Tracking_getSessionId()
{
    return Out(Sdk()->tracking.sessionId);
}

void CorvelBridge_Tracking_addCustomSessionData(CText key, CText value)
{
    Sdk()->tracking.sessionValues[In(key)] = In(value);
}

void CorvelBridge_Tracking_removeCustomSessionData(CText key)
{
    Sdk()->tracking.sessionValues.erase(In(key));
}

void CorvelBridge_Tracking_setTrackingAttribute(CText key, CText value)
{
    Sdk()->tracking.attributes[In(key)] = In(value);
}

int32_t CorvelBridge_Tracking_isCorvelStandardEvent(CText type)
{
    return In(type).starts_with("CORVELSTANDARD::");
}

int32_t CorvelBridge_Tracking_isEventTypeEqual(CText type, CText other)
{
    return In(type) == In(other);
}

int32_t CorvelBridge_Tracking_isEventTypeMemberOfSet(CText type, const CText* set)
{
    return std::ranges::count(In(set), In(type)) > 0;
}

int32_t CorvelBridge_TrackingTarquel_isSessionStartEventType(int32_t type)
{
    return type / BLOCK_SIZE == 1 && type != SESSION_TIME;
}

int32_t CorvelBridge_TrackingTarquel_isSessionEndEventType(int32_t type)
{
    return type >= FIRST_SESSION_END && type <= LAST_SESSION_END;
}

char* CorvelBridge_TrackingTarquel_getStringNameForTarquelTrackingEventType(int32_t type)
{
    return Out("EVT_" + std::to_string(type));
}

Ref* CorvelBridge_OperationalTelemetryDispatch_getEvents(CText type)
{
    return Reference::ToCopies(Sdk()->operations[In(type)].operations);
}

int32_t CorvelBridge_OperationalTelemetryDispatch_getMaxEventCount(CText type)
{
    return Sdk()->operations[In(type)].limit;
}

void CorvelBridge_OperationalTelemetryDispatch_setMaxEventCount(CText type, int32_t count)
{
    Sdk()->operations[In(type)].limit = std::max(count, 0);
}

void CorvelBridge_OperationalTelemetryEvent_Dispose(Ref event)
{
    delete event;
}

char* CorvelBridge_OperationalTelemetryEvent_getEventType(Ref event)
{
    return Out(OperationAt(event)->type);
}

double CorvelBridge_OperationalTelemetryEvent_getLoggedTime(Ref event)
{
    return OperationAt(event)->time;
}

char* CorvelBridge_OperationalTelemetryEvent_getEventDictionary(Ref event)
{
    return Out(OperationAt(event)->dictionary);
}

} // extern "C"
