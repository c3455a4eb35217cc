#pragma once

#include <memory>
#include <string>

#include "engine/time/Clock.h"

// Each tracker samples its source at its own pace, and keeps the results as texts ready to show.
namespace Tessarine::Performance {

/// Comes due, over and over, when more than its length of real time has passed.
class Interval {
public:
    explicit Interval(double seconds) : seconds(seconds) {}

    /// True at most once for each interval.
    bool HasPassed();

private:
    double seconds;
    double lastUpdate = Engine::Clock::RealSeconds();
};

/// The trackers that depend on the platform. These bases serve where a platform tells nothing: their texts stay empty.
class PerformanceTracker {
public:
    virtual ~PerformanceTracker() = default;
    virtual void Track() {}
};

/// How busy the processor is.
class CpuUsageTracker : public PerformanceTracker {
public:
    std::string FormattedCpuUsage;
};

/// The graphics clock, and the temperature.
class GpuUsageTracker : public PerformanceTracker {
public:
    std::string FormattedGpuFrequency;
    std::string FormattedTemperature;
};

/// Memory in bytes, and the number of objects.
class MemoryTracker : public PerformanceTracker {
public:
    /// Until then the figures stay as they were at first.
    void Enable() { enabled = true; }

    std::string FormattedResidentMemoryUsage;
    std::string FormattedScriptHeapSize;
    std::string FormattedScriptHeapSizeUsed;
    std::string FormattedObjectCount;

protected:
    bool enabled = false;
};

using NullCpuUsageTracker = CpuUsageTracker;
using NullGpuUsageTracker = GpuUsageTracker;
using NullMemoryTracker = MemoryTracker;

/// The game's processor time over the last two intervals, in tenths of a second.
class MobileCpuUsageTracker : public CpuUsageTracker {
public:
    static constexpr double UpdateIntervalInSeconds = 1;

    MobileCpuUsageTracker() { FormattedCpuUsage = std::string("0"); }
    void Track() override;

private:
    Interval interval{UpdateIntervalInSeconds};
    double cpuUsage = 0;
    double oldCpuUsage = 0;
};

/// Reads the graphics clock and the battery's temperature from the system's files, where it has them.
class AndroidGpuUsageTracker : public GpuUsageTracker {
public:
    static constexpr double GpuFrequencyUpdateIntervalInSeconds = 5;
    static constexpr double TemperatureUpdateIntervalInSeconds = 30;

    /// `root` is put before the files' paths.
    explicit AndroidGpuUsageTracker(const std::string& root = {});
    void Track() override;

private:
    std::string gpuFreqFile;
    std::string temperatureFile;
    Interval gpuFrequencyInterval{GpuFrequencyUpdateIntervalInSeconds};
    Interval temperatureInterval{TemperatureUpdateIntervalInSeconds};
};

/// Asks the phone for the resident memory, and the engine for the rest.
class MobileMemoryTracker : public MemoryTracker {
public:
    static constexpr double ResidentMemoryUpdateIntervalInSeconds = 5;
    static constexpr double ScriptHeapSizeUpdateIntervalInSeconds = 1;

    MobileMemoryTracker();
    void Track() override;

private:
    void ReadResidentMemory();
    void ReadHeapAndObjects();

    Interval residentMemoryInterval{ResidentMemoryUpdateIntervalInSeconds};
    Interval heapAndObjectsInterval{ScriptHeapSizeUpdateIntervalInSeconds};
};

/// Frames per second of real time: the last frame's, the average between two calls of Track, and the worst.
class CrossPlatformFrameRateTracker : public PerformanceTracker {
public:
    static constexpr float MinFpsThreshold = 15;

    /// Once a frame.
    void Update(float frameSeconds);
    void Track() override;

    std::string FormattedInstantFPS() const;
    std::string FormattedMinimumFPS() const;
    std::string FormattedFPSUnderThresholdCount() const { return std::to_string(fpsUnderThresholdCount); }
    std::string FormattedMinFPSThreshold() const;

    std::string FormattedFPS = "0";

private:
    float accumulatedFrames = 0;
    int frames = 0;
    float instantFps = 0;
    /// Above any real rate, until a frame has been measured.
    float minimumFps = 1000;
    bool firstUpdate = true;
    int fpsUnderThresholdCount = 0;
};

} // namespace Tessarine::Performance
