#pragma once

#include "standins/server/Database.h"
#include "standins/server/Service.h"

namespace StandIns {

/// The telemetry collector: it keeps every record of every batch, in the order of arrival.
class TelemetryService : public Service {
public:
    explicit TelemetryService(const std::string& dataDirectory);

    void AddRoutes(Routes& routes) override;

private:
    Response Collect(const Request& request);

    Database database;
};

} // namespace StandIns
