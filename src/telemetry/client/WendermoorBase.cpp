#include "telemetry/client/WendermoorBase.h"

#include <array>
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

constexpr int HTTP_OK = 200;
constexpr const char* TYPE_KEY = "MetricsType";
constexpr const char* PROBABILITY_KEY = "SamplingProb";
/// Each batch says who sends it, whatever its records say. The last is a mark in the files of earlier versions.
constexpr std::array UNWANTED_KEYS{"ProductName", "PlatformName", "DeviceID", "__internal_inFlight"};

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
    record[TYPE_KEY] = type;
    record["MetricsVersion"] = identity.metricsVersion;
    if (Json& version = record["ClientVersion"]; !version.is_string() || version == "") {
        version = identity.productVersion;
    }
    record[PROBABILITY_KEY] = probability;
    record["UnixTime"] = Engine::Clock::UtcNow().ToUnixSeconds();

    const std::scoped_lock lock(queueLock);
    Enqueue(std::move(record));
    isQueueDirty = true;
}

void WendermoorBase::Enqueue(Record record)
{
    const Json& probability = record[PROBABILITY_KEY];
    QueuedRecord queued{.type = record[TYPE_KEY].get<std::string>(),
                        .samplingProbability = probability.is_number() ? probability.get<double>() : 1};
    std::transform(record.begin(), record.end(), record.begin(), ForTheWire);
    for (const char* key : UNWANTED_KEYS) {
        record.erase(key);
    }
    queued.text = std::make_shared<const std::string>(Engine::ToText(record));
    metricsQueue.push_back(std::move(queued));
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
    if (secondsUnsaved >= SECONDS_UNTIL_SAVE && !IsSaving()) {
        SaveMetricsQueue();
    }
}

bool WendermoorBase::IsSaving() const
{
    return saving.valid() && saving.wait_for(std::chrono::seconds(0)) != std::future_status::ready;
}

void WendermoorBase::Close()
{
    const std::scoped_lock lock(queueLock);
    if (isQueueDirty) {
        SaveMetricsQueue();
    }
    if (saving.valid()) {
        saving.wait();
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
    std::erase_if(metricsQueue, std::mem_fn(&QueuedRecord::isInFlight));
    isQueueDirty = !metricsQueue.empty() || !isFileEmpty;
    if (!isFileEmpty) {
        // In this frame: a kill must not send them twice.
        secondsUnsaved = SECONDS_UNTIL_SAVE;
    }
}

std::string WendermoorBase::GeneratePayloadJsonFromQueueAndTagInFlightEntries()
{
    const std::string sender = Engine::ToText(
        {{"ProductName", identity.product}, {"PlatformName", identity.platform}, {"DeviceID", GetHashedDeviceId()}});
    std::string batch =
        fmt::format(R"({{"meta":{{"posttime":{}}},"payloads":)", Engine::Clock::UtcNow().ToUnixSeconds());
    char separator = '[';
    for (QueuedRecord& record : metricsQueue) {
        batch += std::exchange(separator, ',');
        // Two objects become one.
        batch.append(*record.text, 0, record.text->size() - 1).append(",").append(sender, 1);
        record.isInFlight = true;
    }
    return batch + "]}";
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
    for (QueuedRecord& queued : metricsQueue) {
        const double probability = throttle.GetSamplingValueFor(queued.type);
        if (std::exchange(queued.samplingProbability, probability) != probability) {
            Record record = Engine::ParseJson(*queued.text);
            record[PROBABILITY_KEY] = ForTheWire(probability);
            queued.text = std::make_shared<const std::string>(Engine::ToText(record));
        }
    }
    const auto isThinnedOut = [this](const QueuedRecord& record) {
        return GetPersistentSamplingKey() >= record.samplingProbability;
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
    for (const Json& item : stored.is_array() ? stored : Json::array()) {
        // Earlier versions stored the records as they are.
        Record record = item.is_string() ? Engine::TryParseJson(item.get<std::string>()).value_or(Json()) : item;
        if (record.contains(TYPE_KEY) && record[TYPE_KEY].is_string()) {
            Enqueue(std::move(record));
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
    std::vector<std::shared_ptr<const std::string>> texts;
    std::ranges::transform(metricsQueue, std::back_inserter(texts), &QueuedRecord::text);
    if (saving.valid()) {
        // Side by side, the older write could end last.
        saving.wait();
    }
    saving = std::async(std::launch::async, [persistor = persistor, texts = std::move(texts)] {
        Json stored = Json::array();
        for (const auto& text : texts) {
            stored.push_back(*text);
        }
        persistor.Write(PERSISTANT_METRICS_QUEUE_KEY, stored);
    });
    isQueueDirty = false;
    isFileEmpty = metricsQueue.empty();
}

} // namespace Kestro::Wendermoor
