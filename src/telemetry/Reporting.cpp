/*
 * Holds small conversions that the reporters use to fill records. The level helpers accept null,
 * so callers can report outside a level without checking first.
 */
#include "telemetry/Reporting.h"

#include "content/levels/LevelDescription.h"
#include "engine/util/Numbers.h"
#include "features/charms/CharmEvents.h"
#include "profile/LevelProgress.h"
#include "shell/platform/StaticOrreryPlatform.h"
#include "social/SocialFactory.h"

namespace Tessarine::Reporting {

OrreryPlatform::TessarineLumensOrreryPlatform& Device()
{
    return OrreryPlatform::StaticOrreryPlatform::Get();
}

bool IsConnected()
{
    return SocialFactory::Facebook().IsAuthenticated();
}

double Single(float value)
{
    // A plain cast would expose the float's error: 4.99f becomes about 4.98999977. Going through
    // text yields the double nearest to 4.99 instead, and text that can't be parsed gives 0.
    return Engine::Numbers::ParseDouble(Engine::Numbers::ToString(value)).value_or(0);
}

Engine::Json TextOrNull(const std::optional<std::string>& text)
{
    // A missing text becomes JSON null, while a present but empty one stays a string.
    return text ? Engine::Json(*text) : Engine::Json();
}

std::string LevelName(const LevelDescription* level)
{
    return level ? level->GetLevelNameForMetrics() : "";
}

int AttemptsAt(const LevelDescription* level)
{
    return level ? Progress().GetTotalAttemptsForLevel(level->SceneFilename) : 0;
}

std::string TimeStamp(Engine::DateTime time)
{
    return time.ToString("MM/dd/yyyy H:mm:ss.ffffff");
}

const char* TypeName(const Events::PlayerUsedCharms& use)
{
    // The names stand in the order of the enum's values, and at() throws for a value past the end.
    // The returned pointer outlives the temporary array because it points to a string literal.
    return std::array{"SetTag", "SendGiftWithMessage", "SendMessage"}.at(static_cast<size_t>(use.type));
}

const char* SubTypeName(const Events::PlayerUsedCharms& use)
{
    return std::array{"Normal", "ClearTag", "SendEmptyMessage"}.at(static_cast<size_t>(use.subType));
}

} // namespace Tessarine::Reporting
