#include "sdk/frame/Library.h"

#include "engine/native/SharedLibrary.h"

namespace Tessarine::Sdk {

void* BindEntry(std::atomic<void*>& cache, const char* library, const char* entry)
{
    if (void* known = cache.load()) {
        return known;
    }
    void* address = Engine::SharedLibrary::FindFunction(library, entry);
    if (!address) {
        throw NotSupportedError(fmt::format("Unable to find method for p/invoke: '{}'", entry));
    }
    cache.store(address);
    return address;
}

} // namespace Tessarine::Sdk
