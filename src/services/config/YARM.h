#pragma once

#include "app/platform/Timers.h"
#include "engine/core/Handle.h"
#include "services/config/IThrottle.h"

#include <optional>
#include <string>
#include <vector>

namespace Kestro::Utilities {
class IHttp;
}

namespace Tessarine {

class ILog;

/// The throttle file: `{"Throttles": [{"name": "gameplay", "value": 0.25}]}`.
class YarmData {
public:
    /// Nothing when the body is not a JSON object.
    static std::optional<YarmData> Parse(std::string_view body);

    /// The value of the first entry with that name.
    double GetValue(std::string_view name, double defaultValue) const;

private:
    struct Unit {
        std::string name;
        double value = 0;
    };

    std::vector<Unit> throttles;
};

/// The telemetry's throttle client. It keeps no cache, and a type that the file does not list is always reported.
class YARM : public IThrottle, public Engine::Tracked {
public:
    static constexpr double UNINITIALIZED_THROTTLE_VALUE = 1.0;
    static constexpr double DEFAULT_THROTTLE_VALUE = 1.0;
    static constexpr Engine::TimeSpan YARM_REFRESH_DELAY{5 * Engine::TimeSpan::TICKS_PER_MINUTE};

    /// `http` and `log` must outlive the client.
    YARM(std::string_view gameName, std::string_view environment, std::string_view gameThrottleFile,
         Kestro::Utilities::IHttp& http, ILog& log);

    /// Asks for the file unless it did so within the refresh delay.
    void Update();

    bool IsInitialized() const override { return isInitialized; }
    double GetSamplingValueFor(std::string_view key) const override;

private:
    void OnYARMResponse(int status, const std::string& body);

    Kestro::Utilities::IHttp& http;
    ILog& log;
    std::string yarmUrl;
    Kestro::Utilities::Counter counter;
    std::optional<YarmData> throttleData;
    bool isInitialized = false;
};

} // namespace Tessarine
