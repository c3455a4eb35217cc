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

void Device::ReturnFreeMemory()
{
    malloc_trim(0);
}

} // namespace Engine
