#include "standins/server/Services.h"

#include "standins/server/Server.h"
#include "standins/server/services/BundleService.h"

namespace StandIns {

void AddServices(Server& server)
{
    server.Add<BundleService>(server.DataDirectory());
}

} // namespace StandIns
