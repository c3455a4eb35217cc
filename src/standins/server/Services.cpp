/*
 * Fills a server with its services, which the Server constructor asks for before it adds the fault
 * routes. Where patterns overlap, the service added later answers, since routes are tried from the
 * newest.
 */
#include "standins/server/Services.h"

#include "standins/server/Server.h"
#include "standins/server/services/BundleService.h"
#include "standins/server/services/CloudSaveService.h"
#include "standins/server/services/ConfigurationService.h"
#include "standins/server/services/DifficultyService.h"
#include "standins/server/services/PageService.h"
#include "standins/server/services/SocialService.h"
#include "standins/server/services/TelemetryService.h"
#include "standins/server/services/WebCatalogService.h"
#include "standins/server/services/ads/AdService.h"
#include "standins/server/services/ads/RewardServices.h"

namespace StandIns {

void AddServices(Server& server)
{
    // The inner Add runs first, as ClaimService is constructed with the AdService it returns. That
    // reference survives later additions because the server holds its services by pointer.
    server.Add<ClaimService>(server.Add<AdService>(server.DataDirectory()));
    server.Add<QuestService>();
    server.Add<BundleService>(server.DataDirectory());
    server.Add<CloudSaveService>(server.DataDirectory());
    server.Add<DifficultyService>();
    server.Add<PageService>();
    server.Add<WebCatalogService>();
    server.Add<SocialService>(server.DataDirectory());
    server.Add<TelemetryService>(server.DataDirectory());
    server.Add<ConfigurationService>(server.DataDirectory());
}

} // namespace StandIns
