#include "telemetry/AddStatValueToLevelEndCurrencyMetrics.h"

#include "content/descriptors/Descriptor.h"
#include "content/items/StatDescription.h"
#include "content/levels/LevelDescription.h"
#include "engine/reflect/Fields.h"
#include "engine/util/Numbers.h"
#include "profile/IPlayerProfile.h"
#include "profile/LevelProgress.h"
#include "telemetry/Reporting.h"
#include "telemetry/WendermoorObject.h"

namespace Tessarine {

using Reporting::Profile;
using Self = AddStatValueToLevelEndCurrencyMetrics;

void AddStatValueToLevelEndCurrencyMetrics::Describe(Engine::Fields<Self>& fields)
{
    fields.Add("gameSessionStatToReport", &Self::gameSessionStatToReport);
    fields.Add("totalStatToReport", &Self::totalStatToReport);
    fields.Add("trackedThing", &Self::trackedThing);
}

void AddStatValueToLevelEndCurrencyMetrics::Activate(const std::string& /*eventName*/)
{
    WendermoorObject::Instance().sendCustomGameplayEndCurrencyMetrics.Add(this, &Self::SendStatCurrencyMetrics);
}

void AddStatValueToLevelEndCurrencyMetrics::Deactivate()
{
    WendermoorObject::Instance().sendCustomGameplayEndCurrencyMetrics.Remove(this, &Self::SendStatCurrencyMetrics);
}

void AddStatValueToLevelEndCurrencyMetrics::SendStatCurrencyMetrics()
{
    WendermoorObject::Instance().ReportTokensCollected(trackedThing->Key(), trackedThing->FriendlyName,
                                                       CalculateFinalEventGemTotal(),
                                                       Profile().GetStats().Value(totalStatToReport));
}

int AddStatValueToLevelEndCurrencyMetrics::CalculateFinalEventGemTotal() const
{
    const LevelDescription* level = WendermoorObject::LastPlayedLevel();
    const int stars = level ? Profile().GetLevelProgress().GetStarsEarnedForLevel(level->SceneFilename) : 0;
    const double tokens = Profile().GetStats().Value(gameSessionStatToReport);
    return Engine::Numbers::Saturate(tokens * std::max(1, stars));
}

} // namespace Tessarine
