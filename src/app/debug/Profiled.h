#pragma once

#include <string_view>

namespace Tessarine {

/// Names a stretch of code for a profiler, from its creation to the end of its scope. Free in this build.
class [[maybe_unused]] Profiled {
public:
    [[nodiscard]] static Profiled Scope(std::string_view /*name*/) { return {}; }
};

/// Times a stretch of code, from its creation to the end of its scope. Free in this build.
class [[maybe_unused]] TimeProfiler {
public:
    explicit TimeProfiler(std::string_view /*message*/) {}
};

} // namespace Tessarine
