#pragma once

#include <cstdlib>
#include <string>

namespace Testing {

/// How a soak test is told to run longer, or from another seed, than it does by default.
inline int FromEnvironment(const char* name, int fallback)
{
    const char* text = std::getenv(name);
    return text ? std::stoi(text) : fallback;
}

} // namespace Testing
