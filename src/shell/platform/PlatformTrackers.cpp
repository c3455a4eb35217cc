// Which performance trackers each platform has.

#include "devtools/performance/PerformanceTrackers.h"
#include "shell/platform/OrreryPlatforms.h"

namespace OrreryPlatform {

using namespace Tessarine::Performance;

// The base hands out null trackers, so a platform that overrides nothing, like the web one, still
// gives its callers an object and not a null pointer.
std::unique_ptr<CpuUsageTracker> TessarineLumensOrreryPlatform::CreateCpuUsageTracker()
{
    return std::make_unique<NullCpuUsageTracker>();
}

std::unique_ptr<MemoryTracker> TessarineLumensOrreryPlatform::CreateMemoryTracker()
{
    return std::make_unique<NullMemoryTracker>();
}

std::unique_ptr<GpuUsageTracker> TessarineLumensOrreryPlatform::CreateGpuUsageTracker()
{
    return std::make_unique<NullGpuUsageTracker>();
}

std::unique_ptr<CpuUsageTracker> MobileOrreryPlatform::CreateCpuUsageTracker()
{
    return std::make_unique<MobileCpuUsageTracker>();
}

std::unique_ptr<MemoryTracker> MobileOrreryPlatform::CreateMemoryTracker()
{
    return std::make_unique<MobileMemoryTracker>();
}

// iOS has no such override: it takes the mobile CPU and memory trackers but keeps the base's null
// GPU tracker.
std::unique_ptr<GpuUsageTracker> AndroidOrreryPlatform::CreateGpuUsageTracker()
{
    return std::make_unique<AndroidGpuUsageTracker>();
}

} // namespace OrreryPlatform
