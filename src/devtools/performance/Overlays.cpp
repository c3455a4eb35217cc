/*
 * Shows live figures as two labels side by side, captions and values. The base class decides when
 * to rewrite them and asks the derived view for its rows through Measure. The performance view
 * also samples its trackers on a timer of its own, so Measure mostly reads text that they already
 * hold. The gem view reads the tallies of a tracker that it owns.
 */
#include "devtools/performance/Overlays.h"

#include "sdk/environment/CorvelBridge_TarquelEnvironment.h"
#include <numeric>

#include "app/App.h"
#include "app/AppEnvironment.h"
#include "app/platform/IPlugIns.h"
#include "app/platform/os/TessarineLumensOrreryPlatform.h"
#include "engine/platform/Diagnostics.h"
#include "engine/scene/MeasuredTime.h"
#include "engine/scene/Time.h"
#include "engine/ui/Label.h"
#include "shell/platform/StaticOrreryPlatform.h"

namespace Tessarine::Performance {
namespace {

constexpr float TRACKING_SECONDS = 0.5f;
// Must match the order and length of GemMetricsTracker::Counts, since AddCounts indexes it without
// a check.
constexpr std::array COLOR_NAMES{"Blue", "Green", "Purple", "Red", "White", "Yellow", "Orange"};

void AddCounts(std::vector<std::pair<std::string, std::string>>& rows, std::string kind,
               const GemMetricsTracker::Counts& counts)
{
    // The total comes first, then one indented row per colour: 2 blue and 1 purple give a total of
    // 3 and seven rows, five of them 0.
    rows.emplace_back(std::move(kind), std::to_string(std::reduce(counts.begin(), counts.end())));
    for (size_t index = 0; index < counts.size(); ++index) {
        rows.emplace_back(std::string("    ") + COLOR_NAMES[index], std::to_string(counts[index]));
    }
}

} // namespace

void MetricsOverlay::Describe(Engine::Fields<MetricsOverlay>& fields)
{
    fields.Add("captions", &MetricsOverlay::captions);
    fields.Add("values", &MetricsOverlay::values);
}

void MetricsOverlay::OnUpdate()
{
    if (!refresh.HasPassed()) {
        return;
    }
    std::string captionLines;
    std::string valueLines;
    for (const auto& [caption, value] : Measure()) {
        // One line break per row in both texts keeps a value level with its caption; a break
        // inside either would shift the rows after it.
        captionLines += caption + "\n";
        valueLines += value + "\n";
    }
    captions->SetText(captionLines);
    values->SetText(valueLines);
}

void CrossPlatformAutomationPerformanceMetrics::OnCreate()
{
    auto& platform = OrreryPlatform::StaticOrreryPlatform::Get();
    // The trackers must exist before the timer starts, because DoTracking uses them without a null
    // check. EnableMemoryLogging likewise needs OnCreate to have run.
    cpuUsageTracker = platform.CreateCpuUsageTracker();
    memoryTracker = platform.CreateMemoryTracker();
    gpuUsageTracker = platform.CreateGpuUsageTracker();
    // Twice as often as the table is rewritten, so the samples shown are about half a second old
    // at most.
    CallEvery(0, TRACKING_SECONDS, [this] { DoTracking(); });
}

void CrossPlatformAutomationPerformanceMetrics::DoTracking()
{
    frameRateTracker.Track();
    cpuUsageTracker->Track();
    memoryTracker->Track();
    gpuUsageTracker->Track();
}

void CrossPlatformAutomationPerformanceMetrics::OnUpdate()
{
    // The frame rate needs the time of every frame, so this stands outside the base method, which
    // returns early on most of them.
    frameRateTracker.Update(Engine::Time::MeasuredDelta());
    MetricsOverlay::OnUpdate();
}

MetricsOverlay::Rows CrossPlatformAutomationPerformanceMetrics::Measure() const
{
    return {
        {"FPS now", frameRateTracker.FormattedInstantFPS()},
        {"FPS average", frameRateTracker.FormattedFPS},
        {"FPS lowest", frameRateTracker.FormattedMinimumFPS()},
        {"Frames under " + frameRateTracker.FormattedMinFPSThreshold(),
         frameRateTracker.FormattedFPSUnderThresholdCount()},
        {"Allocated", std::to_string(Engine::Diagnostics::MeasureMemory().heapUsed)},
        {"CPU", cpuUsageTracker->FormattedCpuUsage},
        {"Resident", memoryTracker->FormattedResidentMemoryUsage},
        {"Heap", memoryTracker->FormattedScriptHeapSize},
        {"Heap used", memoryTracker->FormattedScriptHeapSizeUsed},
        {"Objects", memoryTracker->FormattedObjectCount},
        {"Environment", AppEnvironment::NameOf(AppEnvironment::GetEnvironmentType())},
        {"Device", App::PlugIns().GetDeviceName()},
        {"GPU clock", gpuUsageTracker->FormattedGpuFrequency},
        {"Temperature", gpuUsageTracker->FormattedTemperature},
    };
}

MetricsOverlay::Rows GemMetricsView::Measure() const
{
    // The tracker is made in OnCreate, so the optional is filled before the first update. Special
    // gems stand apart because they may also be counted under their colours below.
    Rows rows{{"Special gems", std::to_string(gemMetricsTracker->specialGemsDestroyed)}};
    AddCounts(rows, "Gems", gemMetricsTracker->gemsDestroyed);
    AddCounts(rows, "Halo gems", gemMetricsTracker->halogemsDestroyed);
    return rows;
}

MetricsOverlay::Rows TarquelLogsView::Measure() const
{
    // Read again at each refresh, so a changed id shows up within about a second.
    return {{"Tarquel id", CorvelBridge_TarquelEnvironment::GetComponent().GetTarquelId()}};
}

} // namespace Tessarine::Performance
