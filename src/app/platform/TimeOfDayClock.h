#pragma once

#include "engine/time/DateTime.h"

#include <cstdint>

namespace Tessarine::Platform {

/// The time base of lives, timed items, crafting, daily features and gifts.
class ITimeOfDayClock {
public:
    virtual ~ITimeOfDayClock() = default;

    virtual Engine::DateTime CurrentTime() const = 0;
};

/// The device's clock, in UTC.
class TimeOfDayClock final : public ITimeOfDayClock {
public:
    Engine::DateTime CurrentTime() const override;

    /// Whole seconds since 1970, a half going to the even neighbour.
    static std::int64_t ToUnixTime(Engine::DateTime date);
    static Engine::DateTime FromUnixTime(std::int64_t seconds);
};

} // namespace Tessarine::Platform
