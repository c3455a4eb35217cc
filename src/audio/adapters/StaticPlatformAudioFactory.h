#pragma once

#include "audio/adapters/SoundEngine.h"

namespace PlatformAudio {

/// The platform's pair of adapters, chosen on first use and kept until the process ends.
class StaticPlatformAudioFactory {
public:
    static PlatformAudio::SoundEngine& SoundEngine();
    static PlatformAudio::MusicCallback& MusicCallback();
};

} // namespace PlatformAudio
