#include "standins/server/Services.h"

#include "standins/server/Server.h"
#include "standins/server/services/BundleService.h"
#include "standins/server/services/ConfigurationService.h"

namespace StandIns {

void AddServices(Server& server)
{
    server.Add<BundleService>(server.DataDirectory());
    server.Add<ConfigurationService>(server.DataDirectory());
}

} // namespace StandIns
