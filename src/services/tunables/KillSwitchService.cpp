/*
 * Holds every feature off until the tunables have data, then answers from their boolean values.
 * Initialize opens the gate at once if data is there, or else waits for the event.
 */
#include "services/tunables/KillSwitchService.h"

#include "services/tunables/ServerSideTunablesManager.h"

namespace Tessarine {

KillSwitchService& KillSwitchService::Instance()
{
    static KillSwitchService instance;
    return instance;
}

void KillSwitchService::Initialize()
{
    auto& tunables = ServerSideTunablesManager::Instance();
    if (tunables.HasOnlineData()) {
        isInitialized = true;
    } else {
        tunables.OnAllClientsHaveOnlineData.Add(this, &KillSwitchService::OnOnlineData);
    }
}

bool KillSwitchService::IsFeatureEnabled(std::string_view feature) const
{
    return isInitialized && ServerSideTunablesManager::Instance().GetBoolProperty(feature, false);
}

void KillSwitchService::OnOnlineData(bool /*firstTime*/)
{
    // Unsubscribes at the first call, because the gate never closes again.
    ServerSideTunablesManager::Instance().OnAllClientsHaveOnlineData.Remove(this, &KillSwitchService::OnOnlineData);
    isInitialized = true;
}

} // namespace Tessarine
