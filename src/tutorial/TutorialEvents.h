#pragma once

#include "engine/time/DateTime.h"

#include <optional>
#include <string>

namespace Tessarine {
class LevelDescription;
}

namespace Tessarine::Events {

/// A tutorial sequence has begun.
struct DialogSequenceStarted {};

/// A tutorial sequence has finished or was aborted.
struct DialogSequenceEnded {};

/// A sequence has moved on, for telemetry.
struct FUEEventTriggered {
    std::string Location;
    /// The element now shown; the number of elements at the end.
    int FUEEventNumber = 0;
    std::string FUEEventName;
    /// How long the element before it was on screen.
    std::optional<Engine::TimeSpan> FUEEventTime;
    bool FUEEventCompleted = false;
    /// Null on the map.
    LevelDescription* Level = nullptr;
};

/// Something has happened that a tutorial element may be waiting for.
struct FueEvent {
    std::string identifier;
};

/// A test driver has touched an intro page.
struct FakeCinematicTouchEvent {};

// Requests of the developer tools, which the game does not act on.
struct AutoCompleteFUE {};
struct ResetFUE {};
struct ResetFUEBoard {};

} // namespace Tessarine::Events
