#pragma once

#include "engine/time/DateTime.h"

namespace Tessarine {

/// Something timed that is shown with a countdown.
class ICountdownProvider {
public:
    virtual ~ICountdownProvider() = default;

    /// Negative once it has run out.
    virtual Engine::TimeSpan GetTimeRemaining() const = 0;

    /// Whether to show hours, minutes and seconds even when days are left.
    virtual bool ShouldOverrideDisplayToUseHours() const = 0;
};

} // namespace Tessarine
