#include "devtools/performance/PerformanceTrackers.h"

#include <ctime>

#include <fmt/format.h>

#include "engine/io/Files.h"
#include "engine/native/NativeBridge.h"
#include "engine/platform/Diagnostics.h"
#include "engine/scene/SceneObject.h"
#include "engine/util/Numbers.h"
#include "engine/util/Text.h"

namespace Tessarine::Performance {
namespace {

constexpr double MILLISECONDS_PER_CPU_UNIT = 100;
constexpr double HIGHEST_PLAUSIBLE_CPU_USAGE = 1000;
constexpr int TENTHS_PER_DEGREE = 10;

constexpr const char* PERFORMANCE_MEMORY_CLASS = "com.kestro.performancememory.PerformanceMemory";
constexpr const char* TEMPERATURE_FILE = "/sys/class/power_supply/battery/temp";
constexpr std::array GPU_FREQUENCY_FILES{"/sys/class/kgsl/kgsl-3d0/gpuclk",
                                         "/sys/module/pvrsrvkm/parameters/sgx_gpu_clk",
                                         "/sys/devices/14ac0000.mali/clock"};

std::string WithoutDecimals(double value)
{
    return fmt::format("{:.0f}", value);
}

std::optional<std::string> FirstLineOf(const std::string& path)
{
    const std::optional<std::string> text = Engine::Files::Read(path);
    return text ? std::optional(text->substr(0, text->find('\n'))) : std::nullopt;
}

int CountBelow(const Engine::SceneObject& parent)
{
    int count = 0;
    for (const auto& child : parent.ChildList()) {
        count += 1 + static_cast<int>(child->ComponentList().size()) + CountBelow(*child);
    }
    return count;
}

} // namespace

bool Interval::HasPassed()
{
    const double now = Engine::Clock::RealSeconds();
    if (now - lastUpdate <= seconds) {
        return false;
    }
    lastUpdate = now;
    return true;
}

void MobileCpuUsageTracker::Track()
{
    if (!interval.HasPassed()) {
        return;
    }
    const double milliseconds = 1000.0 * static_cast<double>(std::clock()) / CLOCKS_PER_SEC;
    const double usage = (milliseconds - oldCpuUsage) / MILLISECONDS_PER_CPU_UNIT;
    oldCpuUsage = std::exchange(cpuUsage, milliseconds);
    FormattedCpuUsage = usage < 0 || usage > HIGHEST_PLAUSIBLE_CPU_USAGE ? "" : WithoutDecimals(usage);
}

AndroidGpuUsageTracker::AndroidGpuUsageTracker(const std::string& root) : temperatureFile(root + TEMPERATURE_FILE)
{
    FormattedGpuFrequency = "0";
    FormattedTemperature = "0";
    const auto exists = [&](const char* path) { return Engine::Files::Exists(root + path); };
    if (const auto found = std::ranges::find_if(GPU_FREQUENCY_FILES, exists); found != GPU_FREQUENCY_FILES.end()) {
        gpuFreqFile = root + *found;
    }
}

void AndroidGpuUsageTracker::Track()
{
    if (gpuFrequencyInterval.HasPassed()) {
        FormattedGpuFrequency = FirstLineOf(gpuFreqFile).value_or(FormattedGpuFrequency);
    }
    if (temperatureInterval.HasPassed()) {
        if (const auto tenths = Engine::Numbers::ParseInt(FirstLineOf(temperatureFile).value_or(""))) {
            FormattedTemperature = std::to_string(*tenths / TENTHS_PER_DEGREE);
        }
    }
}

MobileMemoryTracker::MobileMemoryTracker()
{
    ReadResidentMemory();
    ReadHeapAndObjects();
}

void MobileMemoryTracker::Track()
{
    if (enabled && residentMemoryInterval.HasPassed()) {
        ReadResidentMemory();
    }
    if (enabled && heapAndObjectsInterval.HasPassed()) {
        ReadHeapAndObjects();
    }
}

void MobileMemoryTracker::ReadResidentMemory()
{
    const Engine::NativeObject reader = Engine::NativeBridge::New(PERFORMANCE_MEMORY_CLASS);
    FormattedResidentMemoryUsage = WithoutDecimals(reader.Call<double>("getUsedMemorySize"));
}

void MobileMemoryTracker::ReadHeapAndObjects()
{
    const Engine::Diagnostics::Memory memory = Engine::Diagnostics::MeasureMemory();
    FormattedScriptHeapSize = std::to_string(memory.heapReserved);
    FormattedScriptHeapSizeUsed = std::to_string(memory.heapUsed);
    FormattedObjectCount = std::to_string(CountBelow(Engine::Stage()));
}

void CrossPlatformFrameRateTracker::Update(float frameSeconds)
{
    instantFps = frameSeconds > 0 ? 1 / frameSeconds : 0;
    accumulatedFrames += instantFps;
    ++frames;
    if (!std::exchange(firstUpdate, false) && instantFps > 0) {
        fpsUnderThresholdCount += instantFps < MinFpsThreshold ? 1 : 0;
        minimumFps = std::min(minimumFps, instantFps);
    }
}

void CrossPlatformFrameRateTracker::Track()
{
    if (frames > 0) {
        FormattedFPS = WithoutDecimals(accumulatedFrames / static_cast<float>(frames));
    }
    accumulatedFrames = 0;
    frames = 0;
}

std::string CrossPlatformFrameRateTracker::FormattedInstantFPS() const
{
    return WithoutDecimals(std::floor(instantFps));
}

std::string CrossPlatformFrameRateTracker::FormattedMinimumFPS() const
{
    return WithoutDecimals(std::floor(minimumFps));
}

std::string CrossPlatformFrameRateTracker::FormattedMinFPSThreshold() const
{
    return WithoutDecimals(MinFpsThreshold);
}

} // namespace Tessarine::Performance
