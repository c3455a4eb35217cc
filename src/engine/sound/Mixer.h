#pragma once

#include "engine/sound/Limiter.h"
#include "engine/sound/Sampler.h"

#include <array>
#include <mutex>

namespace Engine {

/// Turns timed notes into samples: a sampler for each bus, the buses' volumes, and a limiter so that nothing clips.
/// Until its instruments are loaded it renders silence. Safe to use from any thread.
class Mixer {
public:
    /// Names the notes of one effect or piece.
    using Group = std::uint64_t;

    struct Note {
        Group group = 0;
        SoundBus bus = SoundBus::SFX;
        Instrument instrument;
        double start = 0;
        double end = 0;
        int key = 0;
        int velocity = 0;
        int slide = 0;
        /// Semitones, for all of the note.
        float detune = 0;
        /// Added to the instrument's own.
        float pan = 0;
    };

    /// Takes a noticeable time, during which the mixer can be used.
    void LoadInstruments(const std::string& soundFontPath);

    /// Seconds, advancing with the samples rendered.
    double Now() const;
    /// Jumps to that time if the mixer has strayed far from it.
    void KeepUpWith(double time);

    void Schedule(const Note& note);
    /// The group's notes end then at the latest.
    void EndGroup(Group group, double time);
    void SetGroupPan(Group group, float pan);
    /// The change is smoothed.
    void SetBusGain(SoundBus bus, float gain);

    /// Fills the buffer with pairs of left and right samples.
    void Render(std::span<float> samples);

private:
    struct Bus {
        std::unique_ptr<Sampler> sampler;
        float gain = 0;
        float targetGain = 0;
    };

    struct SoundingNote {
        Note note;
        int channel;
    };

    Sampler& SamplerOf(const Note& note) { return *buses[static_cast<size_t>(note.bus)].sampler; }
    void RenderBlock(std::span<float> block);
    void StartDueNotes();
    void UpdateSoundingNotes();
    static void AddBus(Bus& bus, std::span<float> block);

    mutable std::mutex mutex;
    std::array<Bus, SOUND_BUS_COUNT> buses;
    std::multimap<double, Note> waiting;
    std::vector<SoundingNote> sounding;
    double now = 0;
    Limiter limiter;
};

} // namespace Engine
