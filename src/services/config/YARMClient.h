#pragma once

#include "engine/core/JsonFwd.h"
#include "services/config/CachedConfigFile.h"
#include "services/config/IThrottle.h"

#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace Tessarine {

/// A client of the game service, whose files hold `{"Throttles": {TYPE: {"value": 0.5}}, "Properties": {NAME: VALUE}}`.
class YARMClient : public CachedConfigFile, public IThrottle {
public:
    static constexpr std::string_view YARM_VERSION = "v2";
    static constexpr double UNINITIALIZED_THROTTLE_VALUE = 1.0;

    /// Unlike `YARM`, this client samples out the types that its file does not list.
    static constexpr double DEFAULT_THROTTLE_VALUE = 0.0;

    YARMClient(std::string gameThrottleFile, Kestro::Utilities::IHttp& http, ILog& log);
    ~YARMClient() override;

    bool IsInitialized() const override { return WasAnswered(); }
    double GetSamplingValueFor(std::string_view key) const override;

    /// A property is converted to the type asked for; one that cannot be gives a warning and the default.
    float GetFloatProperty(std::string_view key, float defaultValue) const;
    int GetIntegerProperty(std::string_view key, int defaultValue) const;
    bool GetBooleanProperty(std::string_view key, bool defaultValue) const;
    std::string GetStringProperty(std::string_view key, std::string_view defaultValue) const;

    bool ContainsKey(std::string_view key) const;
    std::vector<std::string> GetKeys() const;
    const Engine::Json& GetDictionary() const { return *properties; }

    /// The last body received, whether or not it parsed.
    const std::string& GetFullPayload() const { return rawJsonBody; }

private:
    std::string GetYARMUrl() const override;
    bool ProcessJsonResponse(const std::string& body) override;

    template <class T>
    T Converted(std::string_view key, T defaultValue, std::optional<T> (*convert)(const Engine::Json&)) const;

    std::unique_ptr<Engine::Json> throttles;
    std::unique_ptr<Engine::Json> properties;
    std::string rawJsonBody;
};

} // namespace Tessarine
