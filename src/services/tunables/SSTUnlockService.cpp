/*
 * Hands a JSON text from the tunables to the deep-link controller as a grant. Initialize grants at
 * once or waits for the manager's one-time event, because until there is data the lookups in Grant
 * would yield only their defaults.
 */
#include "services/tunables/SSTUnlockService.h"

#include "app/App.h"
#include "services/links/DeepLinkController.h"
#include "services/tunables/ServerSideTunablesManager.h"

namespace Tessarine {

void SSTUnlockService::Initialize()
{
    auto& tunables = ServerSideTunablesManager::Instance();
    if (tunables.HasOnlineData()) {
        Grant();
    } else {
        // A manager raises this event only once.
        tunables.OnAllClientsHaveOnlineData.Add(&tunables, [](bool /*firstTime*/) { Grant(); });
    }
}

void SSTUnlockService::Grant()
{
    const auto& tunables = ServerSideTunablesManager::Instance();
    // With false as the default, a file without this key grants nothing.
    if (!tunables.GetBoolProperty("SSTUnlockServiceEnabled", false)) {
        return;
    }
    const std::string unlockTheseThingsJson = tunables.GetStringProperty("SSTUnlockServiceUnlockItemsJson", "");
    if (DeepLinkController* links = App::Instance().DeepLinkController()) {
        links->HandleGrantLink(unlockTheseThingsJson);
    }
}

} // namespace Tessarine
