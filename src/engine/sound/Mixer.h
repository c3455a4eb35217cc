#pragma once

#include "engine/sound/Limiter.h"
#include "engine/sound/Sampler.h"

#include <array>
#include <atomic>
#include <mutex>
#include <variant>

namespace Engine {

/// Turns timed notes into samples: a sampler for each bus, the buses' volumes, and a limiter so that nothing clips.
/// Until its instruments are loaded it renders silence.
///
/// One thread renders and others tell it what to play, which it does from its next block on. It never waits for them:
/// on a busy machine a thread can be stopped for longer than a buffer lasts.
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
    double Now() const { return now; }

    void Schedule(const Note& note);
    /// The group's notes end then at the latest.
    void EndGroup(Group group, double time);
    void SetGroupPan(Group group, float pan);
    /// The change is smoothed.
    void SetBusGain(SoundBus bus, float gain);

    /// Fades out and stands still, or goes on from there: a sudden silence clicks.
    void SetPaused(bool paused);
    bool IsSilent() const { return isSilent; }

    /// Fills the buffer with pairs of left and right samples.
    void Render(std::span<float> samples);

private:
    using Samplers = std::array<std::unique_ptr<Sampler>, SOUND_BUS_COUNT>;

    struct GroupEnd {
        Group group;
        double time;
    };
    struct GroupPan {
        Group group;
        float pan;
    };
    struct BusGain {
        SoundBus bus;
        float gain;
    };
    struct Pause {
        bool isPaused;
    };
    using Request = std::variant<Note, GroupEnd, GroupPan, BusGain, Pause>;

    struct Bus {
        std::unique_ptr<Sampler> sampler;
        float gain = 0;
        float targetGain = 0;
    };

    struct SoundingNote {
        Note note;
        int channel;
    };

    void Ask(const Request& request);

    // On the thread that renders.
    void TakeRequests();
    void Do(const Note& note);
    void Do(const GroupEnd& end);
    void Do(const GroupPan& change);
    void Do(const BusGain& change);
    void Do(const Pause& pause);

    Sampler& SamplerOf(const Note& note) { return *buses[static_cast<size_t>(note.bus)].sampler; }
    void RenderBlock(std::span<float> block);
    void StartDueNotes();
    void StartNote(const Note& note);
    void UpdateSoundingNotes();
    static void AddBus(Bus& bus, std::span<float> block);
    void Fade(std::span<float> block);

    std::mutex mutex;
    std::vector<Request> requests;
    Samplers loadedSamplers;

    std::atomic<double> now = 0;
    std::atomic<bool> isSilent = false;

    // Only the thread that renders uses what follows. It allocates nothing once these have grown, since the heap has
    // locks of its own.
    std::vector<Request> takenRequests;
    std::array<Bus, SOUND_BUS_COUNT> buses;
    std::vector<Note> waiting;
    std::vector<SoundingNote> sounding;
    Limiter limiter;
    bool isPaused = false;
    float pauseGain = 1;
};

} // namespace Engine
