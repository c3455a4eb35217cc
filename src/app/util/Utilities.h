#pragma once

#include "engine/time/DateTime.h"

#include <cstdint>
#include <string_view>

namespace Tessarine {

/// Hashing that must give the same number on every device.
class Utilities {
public:
    /// Continues the SDBM hash over the UTF-16 code units of a text.
    static std::uint32_t ToSDBM(std::string_view text, std::uint32_t hash = 0);
};

/// Scales time spans.
class TimeSpanExtension {
public:
    static Engine::TimeSpan Multiply(Engine::TimeSpan span, int factor);
    /// Truncates toward zero to whole ticks.
    static Engine::TimeSpan Multiply(Engine::TimeSpan span, double factor);
};

} // namespace Tessarine
