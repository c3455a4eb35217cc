#pragma once

#include <future>
#include <memory>
#include <mutex>
#include <optional>
#include <string>
#include <vector>

#include "app/platform/Timers.h"
#include "engine/core/Handle.h"
#include "engine/core/Json.h"
#include "profile/files/Cache.h"

namespace Kestro::Utilities {
class IHttp;
}

namespace Tessarine {
class ILog;
class IThrottle;
} // namespace Tessarine

namespace Kestro::Wendermoor {

/// A JSON object of texts, numbers, flags and nulls.
using Record = Engine::Json;

/// Who is reporting, and to where.
struct ClientIdentity {
    std::string metricsServiceUrl;
    std::string product;
    std::string platform;
    std::string productVersion;
    std::string metricsVersion;

    /// Only its keyed hash is sent.
    std::optional<std::string> deviceID;
};

/// Queues records on the device, thins them by the throttle's probabilities, and posts them in batches until the
/// collector has taken them.
class WendermoorBase : public Engine::Tracked {
public:
    static constexpr size_t MAX_QUEUE_SIZE = 300;
    static constexpr const char* PERSISTANT_METRICS_QUEUE_KEY = "metrics_data_v1";
    static constexpr const char* PERSISTANT_SAMPLING_KEY_KEY = "metrics_sampling_key_v1";
    /// What the collector takes within this time never needs the disk.
    static constexpr float SECONDS_UNTIL_SAVE = 1;
    static constexpr Engine::TimeSpan DEFAULT_RETRY_DELAY{5 * Engine::TimeSpan::TICKS_PER_SECOND};

    /// The collaborators must outlive it. It begins with the queue that an earlier run has left.
    WendermoorBase(ClientIdentity identity, const Tessarine::IThrottle& throttle, Utilities::IHttp& http,
                   Tessarine::OrreryFilePersistor persistor, Tessarine::ILog& log);

    void SendMetric(const std::string& type, Record record);

    void SetMetricsServiceUrl(std::string url) { identity.metricsServiceUrl = std::move(url); }

    /// Once a frame.
    void Update();

    /// Writes what has not been written yet.
    void Close();

    /// Posts the queue now, whatever the retry timer and the throttle say, unless a batch is out.
    void FlushQueuedData();

private:
    /// A record waits as text, since a frame has no time to put hundreds into words.
    struct QueuedRecord {
        std::string type;
        double samplingProbability = 1;
        std::shared_ptr<const std::string> text;
        bool isInFlight = false;
    };

    void Enqueue(Record record);
    std::optional<double> ReadSamplingKey();
    double GetPersistentSamplingKey();
    void FilterQueueBySample();
    void EnsureQueueLimit();
    void LoadMetricsQueue();
    void SaveMetricsQueue();
    void SaveWhatHasWaited();
    bool IsSaving() const;
    std::string GeneratePayloadJsonFromQueueAndTagInFlightEntries();
    Engine::Json GetHashedDeviceId() const;
    void OnResponse(int status, const std::string& body);

    ClientIdentity identity;
    const Tessarine::IThrottle& throttle;
    Utilities::IHttp& http;
    Tessarine::OrreryFilePersistor persistor;
    Tessarine::ILog& log;

    std::recursive_mutex queueLock;

    /// Oldest first.
    std::vector<QueuedRecord> metricsQueue;
    /// The latest write of the queue, which a thread makes.
    std::future<void> saving;
    bool isQueueDirty = false;
    bool isFileEmpty = true;
    float secondsUnsaved = 0;
    bool isSending = false;
    bool isYarmInitialized = false;

    /// From 0 up to 1. A type is reported by the installations whose key is below its probability.
    std::optional<double> samplingKey;
    Utilities::Counter retryCounter;
};

} // namespace Kestro::Wendermoor
