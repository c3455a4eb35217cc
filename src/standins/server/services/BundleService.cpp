#include "standins/server/services/BundleService.h"

#include "engine/io/Files.h"

namespace StandIns {

namespace Files = Engine::Files;

BundleService::BundleService(const std::string& dataDirectory)
    : publishedDirectory(Files::Combine(dataDirectory, "bundles"))
{
}

void BundleService::AddRoutes(Routes& routes)
{
    // Environment, platform, build type, stream, version, compression and file. Every build gets the same content.
    routes.Get("/*/assetbundles/*/*/*/*/*/*",
               [this](const Request& request) { return Serve(request.captures.back()); });
}

Response BundleService::Serve(const std::string& name) const
{
    const Response published = Response::File(publishedDirectory, name);
    if (published.status == Response::OK) {
        return published;
    }
    return Response::File(Files::Combine(Files::StreamingAssetsDirectory(), "Tessarine/AssetBundles"), name);
}

} // namespace StandIns
