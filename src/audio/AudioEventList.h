#pragma once

#include "audio/AudioEvent.h"

#include <span>

namespace Kestro::Audio {

/// Every event, as a member of its name: `AudioEventList::PLAY_GEM_CASCADE`. The banks in assets/audio say how each
/// sounds.
struct AudioEventList {
#define EVENT(name) static AudioEvent name;
#include "audio/AudioEventNames.inc"
#undef EVENT

    /// In name order.
    static std::span<AudioEvent* const> All();
};

} // namespace Kestro::Audio
