#pragma once

#include <string>

namespace Tessarine::Events {

/// A bar of the music starts now.
struct MusicBar {
    float Duration = 0;
};

/// A beat of the music starts now.
struct MusicBeat {
    float Duration = 0;
};

/// The music has reached a cue.
struct MusicString {
    std::string callback;
};

} // namespace Tessarine::Events
