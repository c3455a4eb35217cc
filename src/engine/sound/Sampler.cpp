/*
 * Plays notes through FluidSynth, each on a MIDI channel of its own, so that volume, pan, reverb
 * and bend act on that one note. StartNote gives the channel, which the caller passes back to
 * bend, pan or end the note. Channels are taken in turn, so a number stands for its note just
 * until the turn comes round again. The synthesizer's own locking is switched off, so calls on one
 * sampler must not overlap.
 */
#include "engine/sound/Sampler.h"

#include "engine/core/Log.h"
#include "engine/io/Files.h"
#include "engine/platform/CPointer.h"

#include <fluidsynth.h>

#include <algorithm>
#include <cmath>

namespace Engine {

namespace {

/// Not the full 256: the library marks idle voices with channel 255, and crashes when that channel is used.
constexpr int CHANNEL_COUNT = 240;
constexpr int DRUM_BANK = 128;
constexpr int BEND_RANGE_SEMITONES = 24;
// The middle of the 14-bit range from 0 to 16383, where a channel is not bent.
constexpr float BEND_CENTRE = 8192;
constexpr float CONTROLLER_TOP = 127;

enum Controller { Volume = 7, Pan = 10, Reverb = 91 };

// Limits the fraction to 0 to 1 first. A half gives 63.5, rounded to 64, the middle position of a
// MIDI pan.
int ControllerValue(float fraction)
{
    return static_cast<int>(std::lround(std::clamp(fraction, 0.0f, 1.0f) * CONTROLLER_TOP));
}

/// Keeps the library from probing sound devices and from writing to standard error.
void QuietenLibrary()
{
    // The list ends at its null, so this registers no drivers at all.
    const char* noDrivers[] = {nullptr};
    fluid_audio_driver_register(noDrivers);
    for (int level = FLUID_PANIC; level < LAST_LOG_LEVEL; ++level) {
        fluid_set_log_function(level, nullptr, nullptr);
    }
}

fluid_settings_t* MakeSettings()
{
    fluid_settings_t* settings = new_fluid_settings();
    fluid_settings_setnum(settings, "synth.sample-rate", Sampler::SAMPLE_RATE);
    fluid_settings_setint(settings, "synth.midi-channels", CHANNEL_COUNT);
    fluid_settings_setint(settings, "synth.polyphony", 128);
    // Saves the library's lock on each call, as one thread at a time uses a synthesizer.
    fluid_settings_setint(settings, "synth.threadsafe-api", 0);
    fluid_settings_setint(settings, "synth.lock-memory", 0);
    fluid_settings_setint(settings, "synth.chorus.active", 0);
    fluid_settings_setnum(settings, "synth.gain", 1.0);
    // Later releases have several, and another one is the default. Earlier ones have no such setting.
    fluid_settings_setstr(settings, "synth.reverb.engine", "fdn");
    fluid_settings_setnum(settings, "synth.reverb.room-size", 0.72);
    fluid_settings_setnum(settings, "synth.reverb.damp", 0.35);
    fluid_settings_setnum(settings, "synth.reverb.width", 1.0);
    fluid_settings_setnum(settings, "synth.reverb.level", 0.9);
    return settings;
}

} // namespace

// The order of the members matters: the synthesizer is made from the settings and must be
// destroyed before them.
struct Sampler::Synth {
    CPointer<fluid_settings_t, delete_fluid_settings> settings{MakeSettings()};
    CPointer<fluid_synth_t, delete_fluid_synth> fluid{new_fluid_synth(settings.get())};
    // Stays so if any step of loading fails, which lets Load check for all failures at once.
    int font = FLUID_FAILED;
};

std::unique_ptr<Sampler> Sampler::Load(const std::string& soundFontPath)
{
    // Must come before the settings are made, as making them asks the registered drivers for their
    // options.
    QuietenLibrary();
    auto synth = std::make_unique<Synth>();
    if (synth->fluid && Files::Exists(soundFontPath) && fluid_is_soundfont(soundFontPath.c_str())) {
        synth->font = fluid_synth_sfload(synth->fluid.get(), soundFontPath.c_str(), 0);
    }
    if (synth->font == FLUID_FAILED) {
        Log::Warning("The sound font {} cannot be loaded; the game stays silent", soundFontPath);
        return nullptr;
    }
    return std::unique_ptr<Sampler>(new Sampler(std::move(synth)));
}

Sampler::Sampler(std::unique_ptr<Synth> synth) : synth(std::move(synth)) {}

// Defined here, where Synth is a complete type that can be destroyed.
Sampler::~Sampler() = default;

int Sampler::StartNote(const Instrument& instrument, int key, int velocity)
{
    // Taking the channels in turn leaves the longest time for a note's tail to die away.
    const int channel = nextChannel;
    nextChannel = (nextChannel + 1) % CHANNEL_COUNT;

    fluid_synth_t* fluid = synth->fluid.get();
    // Cuts off what is left of the channel's previous note, which would otherwise change with the
    // settings below.
    fluid_synth_all_sounds_off(fluid, channel);
    fluid_synth_program_select(fluid, channel, synth->font, instrument.isDrumKit ? DRUM_BANK : 0, instrument.program);
    fluid_synth_pitch_wheel_sens(fluid, channel, BEND_RANGE_SEMITONES);
    // Amplitude goes with the square of the volume controller.
    fluid_synth_cc(fluid, channel, Volume, ControllerValue(std::sqrt(std::max(instrument.gain, 0.0f))));
    fluid_synth_cc(fluid, channel, Reverb, ControllerValue(instrument.reverb));
    SetPan(channel, instrument.pan);
    // A channel keeps its bend, so the last note's must be undone before this one begins.
    SetBend(channel, 0);
    fluid_synth_noteon(fluid, channel, key, velocity);
    return channel;
}

void Sampler::EndNote(int channel, int key)
{
    fluid_synth_noteoff(synth->fluid.get(), channel, key);
}

void Sampler::SetPan(int channel, float pan)
{
    // Maps -1 to 1 onto 0 to 1. Sums of pans that go beyond are limited in ControllerValue.
    fluid_synth_cc(synth->fluid.get(), channel, Pan, ControllerValue((pan + 1) / 2));
}

void Sampler::SetBend(int channel, float semitones)
{
    // 12 semitones give 8192 * 1.5 = 12288. The full 24 would give 16384, one too many for 14
    // bits, hence the limit.
    const float bend = BEND_CENTRE * (1 + semitones / BEND_RANGE_SEMITONES);
    fluid_synth_pitch_bend(synth->fluid.get(), channel, static_cast<int>(std::clamp(bend, 0.0f, 2 * BEND_CENTRE - 1)));
}

void Sampler::Render(std::span<float> samples)
{
    const int frames = static_cast<int>(samples.size() / 2);
    // Both channels go to one buffer, left from index 0 and right from index 1, each in steps of
    // 2. What the buffer held is overwritten.
    fluid_synth_write_float(synth->fluid.get(), frames, samples.data(), 0, 2, samples.data(), 1, 2);
}

} // namespace Engine
