#pragma once

#include <string_view>

namespace Tessarine {

/// Tells the telemetry what share of the devices should report each type of record.
class IThrottle {
public:
    virtual ~IThrottle() = default;

    /// True once the first request has been answered, whatever the answer.
    virtual bool IsInitialized() const = 0;

    /// A probability from 0 to 1.
    virtual double GetSamplingValueFor(std::string_view key) const = 0;
};

} // namespace Tessarine
