/*
 * Parses the text of a telemetry event as JSON, with null for text that does not parse.
 */
#include "sdk/tracking/CorvelBridge_OperationalTelemetry.h"

#include "engine/core/Json.h"

namespace Tessarine {

Engine::Json CorvelBridge_OperationalTelemetryEvent::GetEventDictionary() const
{
    // Any valid JSON passes, so the text 3 gives a number; check for an object before reading
    // keys.
    return Engine::TryParseJson(GetEventDictionaryString()).value_or(nullptr);
}

} // namespace Tessarine
