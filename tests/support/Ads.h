#pragma once

#include "standins/server/Server.h"
#include "standins/server/services/ads/AdService.h"

// A test's ad server has no ads, offers or difficulty ranges until the test asks for them.
namespace Testing {

/// Those that the game is shipped with.
inline void AllowAds(StandIns::Server& server)
{
    server.Find<StandIns::AdService>()->hasAds = true;
}

/// These instead: a JSON array, as the "ads" of assets/services/server/ads/ads.json.
inline void ServeAds(StandIns::Server& server, const std::string& ads)
{
    server.Find<StandIns::AdService>()->Publish("ads.json", R"({"ads": )" + ads + "}");
    AllowAds(server);
}

} // namespace Testing
