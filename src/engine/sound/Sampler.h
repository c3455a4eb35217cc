#pragma once

#include "engine/sound/SoundBank.h"

#include <span>

namespace Engine {

/// Sampled instruments in a room. Each note plays on a channel of its own, so that it can be placed and bent alone.
class Sampler {
public:
    static constexpr int SAMPLE_RATE = 44100;

    /// Takes a noticeable time. Logs a warning and gives null when the sound font cannot be loaded.
    static std::unique_ptr<Sampler> Load(const std::string& soundFontPath);
    ~Sampler();

    /// Gives the note's channel.
    int StartNote(const Instrument& instrument, int key, int velocity);
    void EndNote(int channel, int key);
    void SetPan(int channel, float pan);
    void SetBend(int channel, float semitones);

    /// Fills the buffer with pairs of left and right samples.
    void Render(std::span<float> samples);

private:
    struct Synth;

    explicit Sampler(std::unique_ptr<Synth> synth);

    std::unique_ptr<Synth> synth;
    int nextChannel = 0;
};

} // namespace Engine
