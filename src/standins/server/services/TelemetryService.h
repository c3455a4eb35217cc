#pragma once

#include "standins/server/Database.h"
#include "standins/server/Service.h"

namespace StandIns {

/// The telemetry collector: it keeps the latest records, in the order of arrival.
class TelemetryService : public Service {
public:
    /// Some megabytes, and weeks of play.
    static constexpr int64_t MOST_RECORDS = 10'000;

    explicit TelemetryService(const std::string& dataDirectory);

    void AddRoutes(Routes& routes) override;

private:
    Response Collect(const Request& request);

    Database database;
};

} // namespace StandIns
