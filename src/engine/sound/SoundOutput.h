#pragma once

#include "engine/sound/Mixer.h"

namespace Engine {

/// Where the mix goes: the sound device, or a file.
class SoundOutput {
public:
    /// Sets an environment variable, and so must come before the program's first thread.
    static void PrepareDevice();
    /// Plays on a thread of its own, and loads its instruments on another. Null when there is no device.
    static std::unique_ptr<SoundOutput> OpenDevice(const std::string& soundFontPath);
    /// Renders exactly the time that passes into a WAV file, which is complete once the output is destroyed.
    static std::unique_ptr<SoundOutput> Record(const std::string& soundFontPath, std::string wavPath);

    virtual ~SoundOutput() = default;

    /// Whether the instruments have been loaded, or found missing.
    virtual bool IsReady() const { return true; }
    /// The player's clock has reached that time.
    virtual void AdvanceTo(double /*time*/) {}
    virtual void SetPaused(bool /*paused*/) {}

    Mixer mixer;
};

} // namespace Engine
