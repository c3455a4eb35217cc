#include "telemetry/client/WendermoorBase.h"

#include <cstring>

#include <fmt/format.h>

#include "app/debug/OrreryLog.h"
#include "app/net/OrreryHttp.h"
#include "engine/core/WhileAlive.h"
#include "engine/crypto/Crypto.h"
#include "engine/io/Settings.h"
#include "engine/scene/Time.h"
#include "engine/time/Clock.h"
#include "engine/util/Numbers.h"
#include "services/config/IThrottle.h"

namespace Kestro::Wendermoor {
namespace {

using Engine::Json;
namespace Crypto = Engine::Crypto;

constexpr const char* IN_FLIGHT_KEY = "__internal_inFlight";
constexpr int HTTP_OK = 200;

/// The collector takes at most 15 significant digits, and whole values without a decimal point.
Json ForTheWire(const Json& value)
{
    if (!value.is_number_float()) {
        return value;
    }
    return Engine::TryParseJson(fmt::format("{:.15g}", value.get<double>())).value_or(Json());
}

double NewSamplingKey()
{
    std::uint32_t bits = 0;
    std::memcpy(&bits, Crypto::RandomBytes(sizeof bits).data(), sizeof bits);
    const auto key = static_cast<float>(static_cast<double>(bits) / UINT32_MAX);

    // Rounding can give 1, which no probability exceeds.
    return std::min(key, std::nextafter(1.0f, 0.0f));
}

} // namespace

WendermoorBase::WendermoorBase(ClientIdentity identity, const Tessarine::IThrottle& throttle, Utilities::IHttp& http,
                               Tessarine::OrreryFilePersistor persistor, Tessarine::ILog& log)
    : identity(std::move(identity)), throttle(throttle), http(http), persistor(std::move(persistor)), log(log)
{
    LoadMetricsQueue();
}

void WendermoorBase::SendMetric(const std::string& type, Record record)
{
    const double probability = throttle.GetSamplingValueFor(type);
    if (GetPersistentSamplingKey() >= probability && isYarmInitialized) {
        return;
    }
    record["MetricsType"] = type;
    record["MetricsVersion"] = identity.metricsVersion;
    if (Json& version = record["ClientVersion"]; !version.is_string() || version == "") {
        version = identity.productVersion;
    }
    record["SamplingProb"] = probability;
    record["UnixTime"] = Engine::Clock::UtcNow().ToUnixSeconds();

    const std::scoped_lock lock(queueLock);
    metricsQueue.push_back(std::move(record));
    isQueueDirty = true;
}

void WendermoorBase::Update()
{
    if (std::exchange(isYarmInitialized, throttle.IsInitialized()) != throttle.IsInitialized()) {
        FilterQueueBySample();
    }
    if (isYarmInitialized && retryCounter.Expired()) {
        FlushQueuedData();
    }
    SaveWhatHasWaited();
}

void WendermoorBase::SaveWhatHasWaited()
{
    const std::scoped_lock lock(queueLock);
    secondsUnsaved = isQueueDirty ? secondsUnsaved + Engine::Time::UnscaledDelta() : 0;
    if (secondsUnsaved >= SECONDS_UNTIL_SAVE) {
        SaveMetricsQueue();
    }
}

void WendermoorBase::Close()
{
    const std::scoped_lock lock(queueLock);
    if (isQueueDirty) {
        SaveMetricsQueue();
    }
}

void WendermoorBase::FlushQueuedData()
{
    const std::scoped_lock lock(queueLock);
    if (isSending || metricsQueue.empty()) {
        return;
    }
    log.Debug("Sending payload to Wendermoor");
    isSending = true;
    EnsureQueueLimit();
    const std::string batch = GeneratePayloadJsonFromQueueAndTagInFlightEntries();
    log.Debug(fmt::format("Sending metrics to Wendermoor [{}]: {}", identity.metricsServiceUrl, batch));
    http.Post(identity.metricsServiceUrl, batch, Engine::WhileAlive(this, &WendermoorBase::OnResponse),
              {{"Content-Type", "application/json"}});
}

void WendermoorBase::OnResponse(int status, const std::string& body)
{
    isSending = false;
    if (status != HTTP_OK) {
        log.Warning("Unable to sent metrics to Wendermoor at this time: " + body);
        log.Debug("Attempting to resend to Wendermoor in 5 seconds");
        retryCounter = Utilities::Counter(DEFAULT_RETRY_DELAY);
        return;
    }
    log.Debug("Wendermoor call succeeded. Return value was: " + body);
    const std::scoped_lock lock(queueLock);
    std::erase_if(metricsQueue, [](const Record& record) { return record.contains(IN_FLIGHT_KEY); });
    isQueueDirty = !metricsQueue.empty();
    if (!isFileEmpty) {
        // A kill must not send them twice.
        SaveMetricsQueue();
    }
}

std::string WendermoorBase::GeneratePayloadJsonFromQueueAndTagInFlightEntries()
{
    const Json sender{
        {"ProductName", identity.product}, {"PlatformName", identity.platform}, {"DeviceID", GetHashedDeviceId()}};
    Json payloads = Json::array();
    for (Record& record : metricsQueue) {
        record.erase(IN_FLIGHT_KEY);
        Json& payload = payloads.emplace_back(record);
        std::transform(payload.begin(), payload.end(), payload.begin(), ForTheWire);
        payload.update(sender);
        record[IN_FLIGHT_KEY] = nullptr;
    }
    return Engine::ToText({{"meta", {{"posttime", Engine::Clock::UtcNow().ToUnixSeconds()}}}, {"payloads", payloads}});
}

Json WendermoorBase::GetHashedDeviceId() const
{
    if (!identity.deviceID || identity.deviceID->empty()) {
        return identity.deviceID ? Json("") : Json();
    }
    return Crypto::ToBase64(
        Crypto::Hmac(Crypto::Digest::Md5, Engine::Settings::Get("telemetry.deviceIdKey"), *identity.deviceID));
}

std::optional<double> WendermoorBase::ReadSamplingKey()
{
    const std::optional<std::string> text = persistor.Read<std::string>(PERSISTANT_SAMPLING_KEY_KEY);
    if (!text) {
        if (persistor.Has(PERSISTANT_SAMPLING_KEY_KEY)) {
            log.Warning("Unable to read sampling key for Wendermoor: its file is damaged");
        }
        return std::nullopt;
    }
    if (const std::optional<double> key = Engine::Numbers::ParseDouble(*text); key && *key >= 0 && *key < 1) {
        log.Debug("Loaded existing sampling key for Wendermoor: " + *text);
        return key;
    }
    log.Warning("Unable to parse Wendermoor sampling key");
    return std::nullopt;
}

double WendermoorBase::GetPersistentSamplingKey()
{
    if (!samplingKey) {
        samplingKey = ReadSamplingKey();
    }
    if (!samplingKey) {
        samplingKey = NewSamplingKey();
        log.Debug(fmt::format("Generating new sampling key for Wendermoor: {}", *samplingKey));
        persistor.Write(PERSISTANT_SAMPLING_KEY_KEY, fmt::to_string(*samplingKey));
    }
    return *samplingKey;
}

void WendermoorBase::FilterQueueBySample()
{
    const std::scoped_lock lock(queueLock);
    for (Record& record : metricsQueue) {
        record["SamplingProb"] = throttle.GetSamplingValueFor(record["MetricsType"].get<std::string>());
    }
    const auto isThinnedOut = [this](const Record& record) {
        return GetPersistentSamplingKey() >= record["SamplingProb"].get<double>();
    };
    isQueueDirty = std::erase_if(metricsQueue, isThinnedOut) > 0 || isQueueDirty;
}

void WendermoorBase::EnsureQueueLimit()
{
    if (metricsQueue.size() > MAX_QUEUE_SIZE) {
        log.Debug(fmt::format("Removing {} messages from the metrics queue.", metricsQueue.size() - MAX_QUEUE_SIZE));
        metricsQueue.erase(metricsQueue.begin(), metricsQueue.end() - MAX_QUEUE_SIZE);
    }
}

void WendermoorBase::LoadMetricsQueue()
{
    const Json stored = persistor.Read<Json>(PERSISTANT_METRICS_QUEUE_KEY).value_or(Json());
    for (const Json& record : stored.is_array() ? stored : Json::array()) {
        if (record.contains("MetricsType") && record["MetricsType"].is_string()) {
            metricsQueue.push_back(record);
        }
    }
    log.Debug(fmt::format("Loaded metrics from file: {}", metricsQueue.size()));
    isFileEmpty = metricsQueue.empty();
    EnsureQueueLimit();
}

void WendermoorBase::SaveMetricsQueue()
{
    EnsureQueueLimit();
    log.Debug(fmt::format("Saving metrics to file: {}", metricsQueue.size()));
    persistor.Write(PERSISTANT_METRICS_QUEUE_KEY, Json(metricsQueue));
    isQueueDirty = false;
    isFileEmpty = metricsQueue.empty();
}

} // namespace Kestro::Wendermoor
