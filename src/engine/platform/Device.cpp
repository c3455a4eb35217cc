#include "engine/platform/Device.h"

#include "engine/util/Text.h"

#include <SDL.h>
#include <malloc.h>
#include <sys/mman.h>
#include <sys/utsname.h>
#include <unistd.h>

namespace Engine {
namespace {

constexpr int MEGABYTE = 1024 * 1024;
constexpr int HEAP_RESERVE = 256 * MEGABYTE;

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

/// Takes addresses, not memory: that comes with the first touch, in large pages rather than hundreds of small ones.
void ReserveHeap()
{
    constexpr std::uintptr_t LARGE_PAGE = 2 * MEGABYTE;
    const auto heapEnd = [] { return reinterpret_cast<std::uintptr_t>(sbrk(0)); };
    const std::uintptr_t start = (heapEnd() + LARGE_PAGE - 1) / LARGE_PAGE * LARGE_PAGE;
    mallopt(M_TOP_PAD, HEAP_RESERVE);
    // The heap grows when a block does not fit.
    void* volatile block = std::malloc(MEGABYTE);
    std::free(block);
    mallopt(M_TOP_PAD, MEGABYTE);
    if (heapEnd() > start) {
        madvise(reinterpret_cast<void*>(start), heapEnd() - start, MADV_HUGEPAGE);
    }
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
    // Every thread would get a heap of its own.
    constexpr int HEAP_COUNT = 2;
    constexpr int LARGEST_BLOCK_ON_HEAP = 32 * MEGABYTE;
    mallopt(M_ARENA_MAX, HEAP_COUNT);
    mallopt(M_MMAP_THRESHOLD, LARGEST_BLOCK_ON_HEAP);
    // Beyond the reserve, or the first large block to be freed would give it back.
    mallopt(M_TRIM_THRESHOLD, 2 * HEAP_RESERVE);
    ReserveHeap();
}

} // namespace Engine
