/*
 * Fetches the telemetry's throttle file and answers sampling questions from the last copy that
 * parsed. Update is meant to be called repeatedly and sends a request only when its counter has
 * expired; the answer arrives later in OnYARMResponse.
 */
#include "services/config/YARM.h"

#include "app/debug/OrreryLog.h"
#include "app/net/OrreryHttp.h"
#include "engine/core/Json.h"
#include "engine/core/WhileAlive.h"
#include "engine/net/Http.h"
#include "services/config/ConfigurationHost.h"

#include <algorithm>

namespace Tessarine {

std::optional<YarmData> YarmData::Parse(std::string_view body)
{
    std::optional<Engine::Json> file = Engine::TryParseJson(body);
    if (!file || !file->is_object()) {
        return std::nullopt;
    }
    YarmData data;
    for (Engine::Json& entry : (*file)["Throttles"]) {
        // A malformed entry is skipped by itself, so the rest of the file still counts.
        if (entry.is_object() && entry["name"].is_string() && entry["value"].is_number()) {
            data.throttles.push_back({entry["name"].get<std::string>(), entry["value"].get<double>()});
        }
    }
    return data;
}

double YarmData::GetValue(std::string_view name, double defaultValue) const
{
    const auto unit = std::ranges::find(throttles, name, &Unit::name);
    return unit != throttles.end() ? unit->value : defaultValue;
}

YARM::YARM(std::string_view gameName, std::string_view environment, std::string_view gameThrottleFile,
           Kestro::Utilities::IHttp& http, ILog& log)
    : http(http), log(log),
      yarmUrl(fmt::format("{}/sst/{}", ConfigurationHost::Address(gameName, environment), gameThrottleFile))
{
}

void YARM::Update()
{
    if (!counter.Expired()) {
        return;
    }
    log.Debug("Loading YARM throttle values: " + yarmUrl);
    // Started before the answer is known, so a failure also waits the full delay.
    counter = Kestro::Utilities::Counter(YARM_REFRESH_DELAY);
    http.Get(yarmUrl, Engine::WhileAlive(this, &YARM::OnYARMResponse));
}

double YARM::GetSamplingValueFor(std::string_view key) const
{
    // With the sample file "gameplay" gives 0.25, and an unlisted type gives 1.0. After a failed
    // first request there is still no data, so the uninitialized value stays in force.
    return throttleData ? throttleData->GetValue(key, DEFAULT_THROTTLE_VALUE) : UNINITIALIZED_THROTTLE_VALUE;
}

void YARM::OnYARMResponse(int status, const std::string& body)
{
    isInitialized = true;
    if (status != Engine::Http::STATUS_OK) {
        log.Error(ConfigurationHost::FailureText(status, body));
    } else if (auto parsed = YarmData::Parse(body)) {
        // A body that does not parse leaves the earlier values in place.
        throttleData = std::move(parsed);
    }
}

} // namespace Tessarine
