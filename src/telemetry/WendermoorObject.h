#pragma once

#include "telemetry/Counters.h"
#include "telemetry/WendermoorData.h"

namespace Kestro::Wendermoor {
class Wendermoor;
}

namespace Tessarine {

class LevelDescription;
class OfferDescription;

/// The game's telemetry reporter. It drives the client and keeps the saved figures.
class WendermoorObject : public Engine::Component, public Persistence::IPersistableConsumer {
public:
    WendermoorObject();
    ~WendermoorObject() override;

    static WendermoorObject& Instance();

    /// Dropped when the player does not share usage.
    void SendMetric(const std::string& type, Engine::Json record);

    WendermoorData& GetTrackedData();
    FrameRateCounter& FrameRate() const { return *frameRateCounter; }

    /// Whole days; -1 for never.
    int DaysSinceInstall();
    int DaysSinceLastPurchase();
    int DaysSinceLastSpend();

    /// From 1; 0 for a level that is not on the saga map.
    static int GetLevelNumber(const LevelDescription* level);
    static int GetMaxLevel();

    /// Raises the purchase figures to at least what these offers show.
    void ReportMTXRestored(const std::vector<OfferDescription*>& offers);

    void OnNetworkDataLoaded(const Persistence::PersistableType& type,
                             const std::shared_ptr<Persistence::IPersistable>& newData) override;

private:
    void OnCreate() override;
    void OnUpdate() override;
    void OnApplicationPause(bool paused) override;
    void OnApplicationQuit() override;

    std::unique_ptr<Kestro::Wendermoor::Wendermoor> wendermoor;
    std::shared_ptr<WendermoorData> data;
    Engine::Handle<FrameRateCounter> frameRateCounter;
};

} // namespace Tessarine
