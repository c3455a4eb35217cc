#include "engine/platform/Device.h"

#include "engine/util/Text.h"

#include <SDL.h>
#include <malloc.h>
#include <sys/utsname.h>

namespace Engine {
namespace {

Device Detect()
{
    Device device;
    if (utsname system{}; uname(&system) == 0) {
        device.operatingSystem = fmt::format("{} {}", system.sysname, system.release);
        device.model = system.machine;
    }
    device.processorCount = SDL_GetCPUCount();
    return device;
}

} // namespace

Device& Device::Instance()
{
    static Device device = Detect();
    return device;
}

bool Device::CanOpenUrl(const std::string& url)
{
    const std::string address = Text::ToLower(url);
    const bool isWeb = address.starts_with("http://") || address.starts_with("https://");
    return isWeb && std::ranges::none_of(url, [](unsigned char byte) { return byte < ' '; });
}

bool Device::OpenUrl(const std::string& url)
{
    return CanOpenUrl(url) && SDL_OpenURL(url.c_str()) == 0;
}

void Device::TuneAllocator()
{
    // Left alone, the threshold rises to the largest block yet freed, and every thread gets a heap of its own.
    constexpr int SMALLEST_MAPPED_BLOCK = 256 * 1024;
    constexpr int HEAP_COUNT = 2;
    constexpr int LARGEST_FREE_END = 16 * 1024 * 1024;
    constexpr int HEAP_STEP = 1024 * 1024;
    mallopt(M_MMAP_THRESHOLD, SMALLEST_MAPPED_BLOCK);
    mallopt(M_ARENA_MAX, HEAP_COUNT);
    // Memory that was handed back comes again a page at a time, at a high price. `ReturnFreeMemory` has its moments.
    mallopt(M_TRIM_THRESHOLD, LARGEST_FREE_END);
    mallopt(M_TOP_PAD, HEAP_STEP);
}

void Device::ReturnFreeMemory()
{
    malloc_trim(0);
}

} // namespace Engine
