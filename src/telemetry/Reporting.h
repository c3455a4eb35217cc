#pragma once

#include "app/App.h"
#include "app/events/EventManager.h"
#include "engine/core/Json.h"
#include "engine/time/DateTime.h"
#include "profile/LocalRecords.h"
#include "telemetry/TelemetryFwd.h"

#include <optional>

namespace OrreryPlatform {
class TessarineLumensOrreryPlatform;
}

/// What the reporters' files share.
namespace Tessarine::Reporting {

template <class Owner, class Event>
void Listen(Owner* owner, void (Owner::*handler)(const Event&))
{
    App::EventManager().RegisterListenerForEvent<Event>(owner, handler);
}

OrreryPlatform::TessarineLumensOrreryPlatform& Device();
bool IsConnected();

/// The double that has the float's seven digits, so that 4.99 is sent as 4.99.
double Single(float value);
Engine::Json TextOrNull(const std::optional<std::string>& text);
/// Empty without a level.
std::string LevelName(const LevelDescription* level);
/// 0 without a level.
int AttemptsAt(const LevelDescription* level);
std::string TimeStamp(Engine::DateTime time);
const char* TypeName(const Events::PlayerUsedCharms& use);
const char* SubTypeName(const Events::PlayerUsedCharms& use);

} // namespace Tessarine::Reporting
