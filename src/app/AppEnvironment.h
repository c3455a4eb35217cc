#pragma once

#include <string>
#include <string_view>

namespace Tessarine {

/// The build environment, which decides the servers that the game talks to.
class AppEnvironment {
public:
    enum class EnvironmentType { Test, Audio, Nightly, Feature, Content, Stage, Live };

    static EnvironmentType GetEnvironmentType();
    static bool IsReleaseBuild() { return GetEnvironmentType() == EnvironmentType::Live; }
    static bool IsStagingBuild() { return GetEnvironmentType() == EnvironmentType::Stage; }

    /// The enumerator's name, such as "Live".
    static std::string NameOf(EnvironmentType type);
    /// Throws std::invalid_argument for a text that is none of the seven names.
    static EnvironmentType Parse(std::string_view name);
};

/// Lets features that need much memory, such as video ads, stand back on small devices.
class LowMemoryDeviceChecker {
public:
    /// No supported device counts as one at present.
    static bool IsLowMemoryDevice() { return false; }
};

} // namespace Tessarine
