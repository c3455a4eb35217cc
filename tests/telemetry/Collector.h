#pragma once

#include <gmock/gmock.h>

#include "engine/core/Json.h"
#include "engine/io/Files.h"
#include "standins/sdk/runtime/Runtime.h"
#include "standins/server/Database.h"

// What has arrived at the two ends of telemetry.
namespace Testing {

using Records = std::vector<Engine::Json>;

/// In the order of arrival: those of one type that have these values.
inline Records Collected(const std::string& type, const Engine::Json& values = Engine::Json::object())
{
    StandIns::Database database(Engine::Files::DataPath("server/telemetry.db"),
                                "CREATE TABLE IF NOT EXISTS records (id INTEGER PRIMARY KEY, type, json)");
    Records records;
    for (const auto& row : database.Query("SELECT json FROM records ORDER BY id")) {
        Engine::Json record = Engine::ParseJson(row.Text(0));
        Engine::Json wanted = record;
        wanted.update(values);
        if (record["MetricsType"] == type && record == wanted) {
            records.push_back(std::move(record));
        }
    }
    return records;
}

inline Engine::Json Column(const Records& records, const std::string& field)
{
    Engine::Json values = Engine::Json::array();
    for (const Engine::Json& record : records) {
        values.push_back(record.value(field, Engine::Json("absent")));
    }
    return values;
}

/// The SDK's custom events, each with its number as "eventType" and its parameters as "01" to "10".
inline Records CustomEvents()
{
    Records events;
    for (const auto& logged : StandIns::Corvel::Sdk()->tracking.events) {
        if (logged.type == "TARQUELTRACKING::CUSTOM") {
            Engine::Json& event = events.emplace_back();
            for (const auto& [key, value] : logged.parameters) {
                event[key.starts_with("keyValue") ? key.substr(8) : key] = value;
            }
        }
    }
    return events;
}

/// Compares as text, so that "0", 0 and null all differ. "absent" stands for a field that must not be there.
inline void ExpectFields(const Engine::Json& record, const std::string& fields)
{
    const Engine::Json expected = Engine::ParseJson(fields);
    for (const auto& [name, value] : expected.items()) {
        EXPECT_EQ(record.value(name, Engine::Json("absent")).dump(), value.dump()) << name << " in " << record;
    }
}

/// The details of a currency event as "item amount balance".
inline std::vector<std::string> DetailsOf(const Engine::Json& event)
{
    std::vector<std::string> lines;
    for (const auto& detail : Collected("GameCurrencyEventDetails", {{"CurrencyEventID", event["CurrencyEventID"]}})) {
        lines.push_back(fmt::format("{} {} {}", detail["ItemName"].get<std::string>(), detail["Amount"].dump(),
                                    detail["CurrentBalance"].dump()));
    }
    return lines;
}

} // namespace Testing
