/*
 * Stores the records of a posted batch as JSON text beside their type, then drops the oldest
 * beyond a fixed number. Collect does both in one transaction, and nothing here reads the records
 * back.
 */
#include "standins/server/services/TelemetryService.h"

#include "engine/core/Json.h"
#include "engine/io/Files.h"

namespace StandIns {

TelemetryService::TelemetryService(const std::string& dataDirectory)
    : database(Engine::Files::Combine(dataDirectory, "telemetry.db"),
               "CREATE TABLE IF NOT EXISTS records (id INTEGER PRIMARY KEY, type TEXT, json TEXT)")
{
}

void TelemetryService::AddRoutes(Routes& routes)
{
    routes.Post("/telemetry", [this](const Request& request) { return Collect(request); });
}

Response TelemetryService::Collect(const Request& request)
{
    const Engine::Json batch = request.BodyAsJson();
    database.Transaction([&] {
        for (const Engine::Json& record : batch.at("payloads")) {
            database.Execute("INSERT INTO records (type, json) VALUES (?, ?)",
                             {record.at("MetricsType").get<std::string>(), Engine::ToText(record)});
        }
        // Counts by id, not by rows: if the highest id is 10250, those up to 250 go. With fewer
        // than 10000 the bound is negative or zero, and nothing is deleted.
        database.Execute("DELETE FROM records WHERE id <= (SELECT MAX(id) FROM records) - ?", {MOST_RECORDS});
    });
    return Response::Text("OK");
}

} // namespace StandIns
