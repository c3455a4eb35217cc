/*
 * Reports the tokens that a level brought whenever the level-end currency metrics go out. Activate
 * hooks two events that work as a pair: a finalized score stores a snapshot of the two stats if
 * the level was won, and the later request for metrics spends that snapshot or counts afresh. The
 * collected number is scaled by stars on the way out, while the total is sent as it stands.
 */
#include "telemetry/AddStatValueToLevelEndCurrencyMetrics.h"

#include "app/flow/IGameStateProvider.h"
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

using Self = AddStatValueToLevelEndCurrencyMetrics;

void AddStatValueToLevelEndCurrencyMetrics::Describe(Engine::Fields<Self>& fields)
{
    fields.Add("gameSessionStatToReport", &Self::gameSessionStatToReport);
    fields.Add("totalStatToReport", &Self::totalStatToReport);
    fields.Add("trackedThing", &Self::trackedThing);
}

void AddStatValueToLevelEndCurrencyMetrics::Activate(const std::string& /*eventName*/)
{
    App::GameState().OnScoreFinalized.Add(this, &Self::OnScoreFinalized);
    WendermoorObject::Instance().sendCustomGameplayEndCurrencyMetrics.Add(this, &Self::SendStatCurrencyMetrics);
}

void AddStatValueToLevelEndCurrencyMetrics::Deactivate()
{
    App::GameState().OnScoreFinalized.RemoveAll(this);
    WendermoorObject::Instance().sendCustomGameplayEndCurrencyMetrics.RemoveAll(this);
}

Self::Tokens AddStatValueToLevelEndCurrencyMetrics::CountTokens() const
{
    const Meta::IPlayerStats& stats = Profile().GetStats();
    return {.collected = stats.Value(gameSessionStatToReport), .total = stats.Value(totalStatToReport)};
}

void AddStatValueToLevelEndCurrencyMetrics::OnScoreFinalized(bool won, int /*score*/, int /*stars*/)
{
    // A loss clears whatever an unsent win may have left, so its own report reads the stats anew.
    beforePayout = won ? std::optional(CountTokens()) : std::nullopt;
}

void AddStatValueToLevelEndCurrencyMetrics::SendStatCurrencyMetrics()
{
    // The exchange empties the snapshot, so it serves a single report.
    const Tokens tokens = std::exchange(beforePayout, std::nullopt).value_or(CountTokens());
    WendermoorObject::Instance().ReportTokensCollected(trackedThing->Key(), trackedThing->FriendlyName,
                                                       CalculateFinalEventGemTotal(tokens.collected), tokens.total);
}

int AddStatValueToLevelEndCurrencyMetrics::CalculateFinalEventGemTotal(int collected)
{
    const LevelDescription* level = WendermoorObject::LastPlayedLevel();
    const int stars = level ? Progress().GetStarsEarnedForLevel(level->SceneFilename) : 0;
    // With 40 collected, three stars give 120, while no stars or no known level give 40.
    // Multiplying as double keeps a large product from overflowing before it is saturated to int.
    return Engine::Numbers::Saturate(static_cast<double>(collected) * std::max(1, stars));
}

} // namespace Tessarine
