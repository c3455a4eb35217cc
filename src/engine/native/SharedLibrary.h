#pragma once

#include <string>

/// The shared libraries that come with the program, in ../lib. Safe on any thread.
namespace Engine::SharedLibrary {

/// The address of a C function in "lib<library>.so", which is loaded if need be and then stays.
/// Null when the library or the function is missing.
void* FindFunction(const std::string& library, const std::string& function);

} // namespace Engine::SharedLibrary
