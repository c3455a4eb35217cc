#pragma once

#include <memory>
#include <string>
#include <vector>

#include "devtools/performance/GemMetricsTracker.h"
#include "devtools/performance/PerformanceTrackers.h"
#include "engine/scene/SceneObject.h"

namespace Engine {
class Label;
}

// Figures for testers. The game never opens these itself: put a template in a scene, or make it the Hud's TestPrefab.
namespace Tessarine::Performance {

/// A table of captions and values, rewritten once a second of real time.
class MetricsOverlay : public Engine::Component {
public:
    static constexpr double UpdateIntervalInSeconds = 1;

    static void Describe(Engine::Fields<MetricsOverlay>& fields);

protected:
    using Rows = std::vector<std::pair<std::string, std::string>>;

    virtual Rows Measure() const = 0;
    void OnUpdate() override;

private:
    Engine::Handle<Engine::Label> captions;
    Engine::Handle<Engine::Label> values;
    Interval refresh{UpdateIntervalInSeconds};
};

/// Frame rate, processor, memory, graphics and the device.
class CrossPlatformAutomationPerformanceMetrics : public MetricsOverlay {
public:
    void EnableMemoryLogging() { memoryTracker->Enable(); }

private:
    Rows Measure() const override;
    void OnCreate() override;
    void OnUpdate() override;
    void DoTracking();

    CrossPlatformFrameRateTracker frameRateTracker;
    std::unique_ptr<CpuUsageTracker> cpuUsageTracker;
    std::unique_ptr<MemoryTracker> memoryTracker;
    std::unique_ptr<GpuUsageTracker> gpuUsageTracker;
};

/// Gems destroyed, by colour.
class GemMetricsView : public MetricsOverlay {
private:
    Rows Measure() const override;
    void OnCreate() override { gemMetricsTracker.emplace(); }

    std::optional<GemMetricsTracker> gemMetricsTracker;
};

/// The player's id on the backend.
class TarquelLogsView : public MetricsOverlay {
private:
    Rows Measure() const override;
};

} // namespace Tessarine::Performance
