/*
 * Reads throttles and typed properties out of a game-service file that the base class downloads
 * and caches. Both a cached and a downloaded body go through ProcessJsonResponse, which replaces
 * the two JSON objects that the getters search. The file can also set its own refresh interval
 * through one of its properties.
 */
#include "services/config/YARMClient.h"

#include "app/debug/OrreryLog.h"
#include "engine/core/Json.h"
#include "engine/io/Settings.h"
#include "engine/util/Numbers.h"
#include "engine/util/Text.h"
#include "services/config/ConfigurationHost.h"

namespace Tessarine {
namespace {

using Engine::Json;
namespace Numbers = Engine::Numbers;

/// Null unless `parent` is an object with that member.
const Json* Member(const Json& parent, std::string_view name)
{
    const auto found = parent.find(name);
    return found != parent.end() ? &*found : nullptr;
}

// A section that is missing or of the wrong type becomes an empty object, so lookups find nothing
// and fall back on their defaults.
Json ObjectOrEmpty(const Json* value)
{
    return value && value->is_object() ? *value : Json::object();
}

// Booleans count as 1 or 0, so they can be read as any numeric type. Strings are handled by the
// callers beforehand.
std::optional<double> AsNumber(const Json& value)
{
    if (value.is_boolean()) {
        return value.get<bool>() ? 1 : 0;
    }
    return value.is_number() ? std::optional(value.get<double>()) : std::nullopt;
}

std::optional<int> ToInteger(const Json& value)
{
    if (value.is_string()) {
        return Numbers::ParseInt(value.get<std::string>());
    }
    const std::optional<double> number = AsNumber(value);
    if (!number) {
        return std::nullopt;
    }
    const double rounded = Numbers::RoundToEven(*number);
    const int integer = Numbers::Saturate(rounded);
    // A number outside the range of int no longer equals its saturated form and is refused:
    // 3000000000 gives nothing. A fraction is rounded and accepted, with ties going to the even
    // number, so 2.5 gives 2 and 3.5 gives 4.
    return integer == rounded ? std::optional(integer) : std::nullopt;
}

std::optional<float> ToFloat(const Json& value)
{
    if (value.is_string()) {
        return Numbers::ParseFloat(value.get<std::string>());
    }
    const std::optional<double> number = AsNumber(value);
    return number ? std::optional(static_cast<float>(*number)) : std::nullopt;
}

std::optional<bool> ToBoolean(const Json& value)
{
    if (value.is_string()) {
        return Engine::Text::ParseBool(value.get<std::string>());
    }
    const std::optional<double> number = AsNumber(value);
    // Any number but zero is true, 0.5 included.
    return number ? std::optional(*number != 0) : std::nullopt;
}

std::optional<std::string> ToString(const Json& value)
{
    if (value.is_string()) {
        return value.get<std::string>();
    }
    if (value.is_boolean()) {
        return Engine::Text::FromBool(value.get<bool>());
    }
    return value.is_number() ? std::optional(Numbers::ToString(value.get<double>())) : std::nullopt;
}

} // namespace

YARMClient::YARMClient(std::string gameThrottleFile, Kestro::Utilities::IHttp& http, ILog& log)
    : CachedConfigFile(std::move(gameThrottleFile), http, log), throttles(std::make_unique<Json>(Json::object())),
      properties(std::make_unique<Json>(Json::object()))
{
    // This has to wait until both objects exist, because ProcessJsonResponse assigns through their
    // pointers.
    LoadCache();
}

// Defined here because the header only forward-declares the JSON type, and unique_ptr needs the
// complete type to delete it.
YARMClient::~YARMClient() = default;

double YARMClient::GetSamplingValueFor(std::string_view key) const
{
    // Throttles from the cache are not used until the first request has been answered. If that
    // request fails, the cached ones then apply.
    if (!IsInitialized()) {
        return UNINITIALIZED_THROTTLE_VALUE;
    }
    const Json* entry = Member(*throttles, key);
    const Json* value = entry ? Member(*entry, "value") : nullptr;
    return value && value->is_number() ? value->get<double>() : DEFAULT_THROTTLE_VALUE;
}

template <class T>
T YARMClient::Converted(std::string_view key, T defaultValue, std::optional<T> (*convert)(const Json&)) const
{
    const Json* value = Member(*properties, key);
    if (!value) {
        return defaultValue;
    }
    const std::optional<T> converted = convert(*value);
    // A missing key gives the default silently; only a value that is present but cannot be
    // converted is logged.
    if (!converted) {
        Log().Warning(fmt::format("YARM cannot parse value for '{}': {} is not of the type asked for", key,
                                  Engine::ToText(*value)));
    }
    return converted.value_or(defaultValue);
}

float YARMClient::GetFloatProperty(std::string_view key, float defaultValue) const
{
    return Converted(key, defaultValue, ToFloat);
}

int YARMClient::GetIntegerProperty(std::string_view key, int defaultValue) const
{
    return Converted(key, defaultValue, ToInteger);
}

bool YARMClient::GetBooleanProperty(std::string_view key, bool defaultValue) const
{
    return Converted(key, defaultValue, ToBoolean);
}

std::string YARMClient::GetStringProperty(std::string_view key, std::string_view defaultValue) const
{
    // The default is made a std::string so that T is deduced alike from it and from the converter.
    return Converted(key, std::string(defaultValue), ToString);
}

bool YARMClient::ContainsKey(std::string_view key) const
{
    return Member(*properties, key) != nullptr;
}

std::vector<std::string> YARMClient::GetKeys() const
{
    std::vector<std::string> keys;
    for (const auto& property : properties->items()) {
        keys.push_back(property.key());
    }
    return keys;
}

std::string YARMClient::GetYARMUrl() const
{
    const std::string host = Engine::Settings::Get("gameServiceHost");
    return fmt::format("{}/{}/{}{}", host, YARM_VERSION, FileName(), ConfigurationHost::CacheBuster());
}

bool YARMClient::ProcessJsonResponse(const std::string& body)
{
    // Kept before parsing, so GetFullPayload also shows a body that was refused.
    rawJsonBody = body;
    const std::optional<Json> file = Engine::TryParseJson(body);
    if (!file || !file->is_object()) {
        return false;
    }
    *throttles = ObjectOrEmpty(Member(*file, "Throttles"));
    *properties = ObjectOrEmpty(Member(*file, "Properties"));
    // The present interval serves as the default, so a file without the property leaves the length
    // unchanged: the initial five minutes go in as 300 and come back as 300. The properties must
    // have been replaced before this lookup.
    const int currentSeconds = Numbers::Saturate(RefreshInterval().TotalSeconds());
    SetRefreshInterval(Engine::TimeSpan::FromSeconds(GetIntegerProperty("YARM.RefreshInterval", currentSeconds)));
    return true;
}

} // namespace Tessarine
