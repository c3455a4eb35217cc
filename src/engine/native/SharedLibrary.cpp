/*
 * Opens a library in the lib directory next to the program's own and looks up one function in it
 * by name.
 */
#include "engine/native/SharedLibrary.h"

#include "engine/io/Files.h"

#include <dlfcn.h>

namespace Engine::SharedLibrary {

void* FindFunction(const std::string& library, const std::string& function)
{
    const std::string path = Files::Combine(Files::ProgramDirectory(), "../lib/lib" + library + ".so");
    // The handle is never closed, so the addresses handed out stay valid.
    void* loaded = dlopen(path.c_str(), RTLD_NOW | RTLD_LOCAL);
    return loaded ? dlsym(loaded, function.c_str()) : nullptr;
}

} // namespace Engine::SharedLibrary
