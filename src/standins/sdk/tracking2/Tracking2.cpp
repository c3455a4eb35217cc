#include "standins/sdk/runtime/Runtime.h"

using namespace StandIns::Corvel;

namespace {

enum Change : int32_t { LoggedEvent, SetEnable, SetPostEnable, SetContextAttribute };

void Tell(Change change, const std::string& data)
{
    Answer(Sdk()->tracking.tracker, change, data);
}

ErrorPtr LogEvent(const std::string& text)
{
    Json event = Parse(text);
    const std::string name = event.is_object() ? TextAt(event["core"], "en") : "";
    if (name.empty()) {
        return Failure(INVALID_ARGUMENT, "The event has no name");
    }
    if (!Sdk()->HasConsent()) {
        return Failure(NOT_AVAILABLE, "Tracking is disabled");
    }
    Sdk()->Track(name, {{"json", text}});
    Tell(LoggedEvent, text);
    return nullptr;
}

} // namespace

extern "C" {

Ref CorvelBridge_TrackingService_logEvent(CText event)
{
    return Out(LogEvent(In(event)));
}

Ref CorvelBridge_TrackingService_logFTEvent(CText event)
{
    return Out(LogEvent(In(event)));
}

int32_t CorvelBridge_TrackingService_isEnabled()
{
    return Sdk()->HasConsent();
}

void CorvelBridge_TrackingService_setEnable(int32_t enable)
{
    Sdk()->SetConsent(enable);
    Tell(SetEnable, enable ? "1" : "0");
}

int32_t CorvelBridge_TrackingService_isPostEnabled()
{
    return Sdk()->tracking.isPostEnabled;
}

void CorvelBridge_TrackingService_setPostEnable(int32_t enable)
{
    Sdk()->tracking.isPostEnabled = enable != 0;
    Tell(SetPostEnable, enable ? "1" : "0");
}

char* CorvelBridge_TrackingService_getSessionId()
{
    return Out(Sdk()->tracking.sessionId);
}

char* CorvelBridge_TrackingService_getGameSessionId()
{
    return Out(Sdk()->tracking.gameSessionId);
}

void CorvelBridge_TrackingService_setContextAttribute(CText json)
{
    Json attribute = Parse(In(json));
    const std::string key = TextAt(attribute, "k");
    if (!key.empty()) {
        Sdk()->tracking.attributes[key] = Print(attribute["v"]);
        Tell(SetContextAttribute, Print({{"key", key}, {"val", attribute["v"]}}));
    }
}

void CorvelBridge_TrackingService_setPlayerId(CText key, CText id)
{
    Sdk()->identity.playerIds[In(key)] = In(id);
}

void CorvelBridge_TrackingService_setOrreryCallback(decltype(TrackingState::tracker)::Function function, void* token)
{
    Sdk()->tracking.tracker = {function, token};
}

} // extern "C"
