#pragma once

#include "standins/server/Service.h"

namespace StandIns {

/// The configuration host: the tunables, the telemetry's throttles and the files of the game service.
///
/// Each is read at every request from the folder "configuration" of the server's data, or else from the defaults in
/// assets/services/server. Every version of the game gets "tunables.json" and "throttles.json", unless the folder has a
/// file of the very name that it asks for, such as "sst-v2-android-1.4.json" or "test/sst-v2-android-TAG.json".
class ConfigurationService : public Service {
public:
    explicit ConfigurationService(const std::string& dataDirectory);

    void AddRoutes(Routes& routes) override;

    /// Puts a file in the folder.
    void Publish(const std::string& name, std::string_view contents) const;

private:
    /// The first of these files that exists.
    Response Serve(std::initializer_list<std::string> names) const;

    std::string publishedDirectory;
};

} // namespace StandIns
