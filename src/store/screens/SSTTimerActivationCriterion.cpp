/*
 * Tells whether the present lies between two times read from the server's tunables. Init must run
 * first, and again to pick up changed values, since the other methods use the stored times.
 */
#include "store/screens/SSTTimerActivationCriterion.h"

#include "engine/reflect/Fields.h"
#include "engine/time/Clock.h"
#include "services/tunables/ServerSideTunablesManager.h"

namespace Tessarine {

void SSTTimerActivationCriterion::Describe(Engine::Fields<SSTTimerActivationCriterion>& fields)
{
    fields.Add("startPrefix", &SSTTimerActivationCriterion::startPrefix);
    fields.Add("endPrefix", &SSTTimerActivationCriterion::endPrefix);
}

void SSTTimerActivationCriterion::Init()
{
    const ServerSideTunablesManager& tunables = ServerSideTunablesManager::Instance();
    startTime = tunables.GetDateTimeProperty(startPrefix, Engine::DateTime::MaxValue());
    endTime = tunables.GetDateTimeProperty(endPrefix, Engine::DateTime::MaxValue());
}

bool SSTTimerActivationCriterion::IsActive() const
{
    const Engine::DateTime now = Engine::Clock::UtcNow();
    // The start itself is outside, the end inside. A start left at the maximum is never passed.
    return !startPrefix.empty() && !endPrefix.empty() && startTime < now && now <= endTime;
}

Engine::TimeSpan SSTTimerActivationCriterion::GetTimeRemaining() const
{
    // Counts to the end even before the start, and is negative once the end has passed.
    return endTime - Engine::Clock::UtcNow();
}

} // namespace Tessarine
