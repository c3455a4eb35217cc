/*
 * Queues what other threads ask for and carries it out on the thread that renders. Render cuts the
 * buffer into blocks; each block first takes the requests, then starts and ends notes, adds up the
 * buses, limits the sum, applies the pause's fade and moves the clock on. A note passes from the
 * waiting list to the sounding list, where it is kept with the sampler channel that plays it. The
 * mutex guards just the request queue and newly loaded samplers.
 */
#include "engine/sound/Mixer.h"

#include <algorithm>
#include <cmath>

namespace Engine {

namespace {

/// Notes start and end on the edges of blocks, which are 1.5 ms long.
constexpr size_t BLOCK_SAMPLES = 2 * 64;
/// Notes that are later than this, as after a stall, are left out.
constexpr double LATEST_START_SECONDS = 0.1;
constexpr float INAUDIBLE_GAIN = 1e-6f;
/// The share of the way to its target that a gain moves with each pair of samples.
constexpr float BUS_SMOOTHING = 1.0f / (0.06f * Sampler::SAMPLE_RATE);
/// By which a pause's gain moves with each pair of samples.
constexpr float PAUSE_STEP = 1.0f / (0.03f * Sampler::SAMPLE_RATE);

} // namespace

// Loads one sampler for each bus before taking the lock, which is then held just for the handover.
// If one fails, the mixer keeps what it had.
void Mixer::LoadInstruments(const std::string& soundFontPath)
{
    Samplers samplers;
    for (std::unique_ptr<Sampler>& sampler : samplers) {
        sampler = Sampler::Load(soundFontPath);
        if (!sampler) {
            return;
        }
    }
    const std::lock_guard lock(mutex);
    loadedSamplers = std::move(samplers);
}

void Mixer::Schedule(const Note& note)
{
    Ask(note);
}

void Mixer::EndGroup(Group group, double time)
{
    Ask(GroupEnd{group, time});
}

void Mixer::SetGroupPan(Group group, float pan)
{
    Ask(GroupPan{group, pan});
}

void Mixer::SetBusGain(SoundBus bus, float gain)
{
    Ask(BusGain{bus, gain});
}

void Mixer::SetPaused(bool paused)
{
    Ask(Pause{paused});
}

void Mixer::Ask(const Request& request)
{
    const std::lock_guard lock(mutex);
    requests.push_back(request);
}

void Mixer::TakeRequests()
{
    // If another thread holds the lock, its requests wait for a later block. The swap hands back
    // the vector that was emptied last time, whose memory is used again.
    if (const std::unique_lock lock(mutex, std::try_to_lock); lock) {
        std::swap(requests, takenRequests);
        // Moving a sampler out leaves null behind, so this loop ends at once in later blocks until
        // new ones are loaded.
        for (size_t index = 0; index < SOUND_BUS_COUNT && loadedSamplers[index]; ++index) {
            buses[index].sampler = std::move(loadedSamplers[index]);
        }
    }
    for (const Request& request : takenRequests) {
        std::visit([this](const auto& what) { Do(what); }, request);
    }
    takenRequests.clear();
}

void Mixer::Do(const Note& note)
{
    waiting.push_back(note);
}

// With an end at 2.0, a waiting note from 2.5 to 3 is dropped and one from 1.5 to 3 ends at 2.0. A
// note that ends sooner keeps its end.
void Mixer::Do(const GroupEnd& end)
{
    const auto shorten = [&end](Note& note) {
        note.end = note.group == end.group ? std::min(note.end, end.time) : note.end;
    };
    std::erase_if(waiting, [&end](const Note& note) { return note.group == end.group && note.start >= end.time; });
    std::ranges::for_each(waiting, shorten);
    std::ranges::for_each(sounding, shorten, &SoundingNote::note);
}

// A waiting note gets its pan when it starts; a sounding one needs its channel changed now, to the
// same sum that StartNote uses.
void Mixer::Do(const GroupPan& change)
{
    for (Note& note : waiting) {
        note.pan = note.group == change.group ? change.pan : note.pan;
    }
    for (const auto& [note, channel] : sounding) {
        if (note.group == change.group) {
            SamplerOf(note).SetPan(channel, note.instrument.pan + change.pan);
        }
    }
}

void Mixer::Do(const BusGain& change)
{
    buses[static_cast<size_t>(change.bus)].targetGain = change.gain;
}

void Mixer::Do(const Pause& pause)
{
    isPaused = pause.isPaused;
}

void Mixer::Render(std::span<float> samples)
{
    // The buses are added onto the buffer, and a silent block leaves it as it is.
    std::ranges::fill(samples, 0.0f);
    while (!samples.empty()) {
        const std::span<float> block = samples.first(std::min(samples.size(), BLOCK_SAMPLES));
        RenderBlock(block);
        samples = samples.subspan(block.size());
    }
}

void Mixer::RenderBlock(std::span<float> block)
{
    TakeRequests();
    // Returns before the clock moves, so waiting notes keep their distance through a pause. While
    // the fade still runs, time and notes go on.
    isSilent = isPaused && pauseGain == 0;
    if (isSilent) {
        return;
    }
    // The samplers arrive all together, so the first one stands for the rest. Until then the clock
    // runs and notes stay in the waiting list.
    if (buses.front().sampler) {
        StartDueNotes();
        UpdateSoundingNotes();
        for (Bus& bus : buses) {
            AddBus(bus, block);
        }
        limiter.Process(block);
    }
    Fade(block);
    now = now + static_cast<double>(block.size() / 2) / Sampler::SAMPLE_RATE;
}

void Mixer::StartDueNotes()
{
    for (const Note& note : waiting) {
        // At 5.0 a note due at 4.95 starts, while one due at 4.85 is removed below without being
        // played.
        if (note.start <= now && note.start >= now - LATEST_START_SECONDS) {
            StartNote(note);
        }
    }
    std::erase_if(waiting, [this](const Note& note) { return note.start <= now; });
}

void Mixer::StartNote(const Note& note)
{
    Instrument placed = note.instrument;
    placed.pan += note.pan;
    const int channel = SamplerOf(note).StartNote(placed, note.key, note.velocity);
    SamplerOf(note).SetBend(channel, note.detune);
    sounding.push_back({note, channel});
}

void Mixer::UpdateSoundingNotes()
{
    for (const auto& [note, channel] : sounding) {
        if (note.end <= now) {
            SamplerOf(note).EndNote(channel, note.key);
        } else if (note.slide != 0 && note.start < now) {
            // Here the note has begun and not yet ended, so the divisor is above zero. Halfway
            // through, a slide of 4 adds 2 semitones to the detune.
            const double progress = (now - note.start) / (note.end - note.start);
            SamplerOf(note).SetBend(channel, note.detune + static_cast<float>(note.slide * progress));
        }
    }
    std::erase_if(sounding, [this](const SoundingNote& entry) { return entry.note.end <= now; });
}

// The sampler renders even at zero gain, so its notes move on while the bus is muted. The gain
// covers about 63 percent of the way to its target in 0.06 seconds.
void Mixer::AddBus(Bus& bus, std::span<float> block)
{
    std::array<float, BLOCK_SAMPLES> samples;
    bus.sampler->Render(std::span(samples).first(block.size()));
    for (size_t left = 0; left < block.size(); left += 2) {
        bus.gain += (bus.targetGain - bus.gain) * BUS_SMOOTHING;
        block[left] += samples[left] * bus.gain;
        block[left + 1] += samples[left + 1] * bus.gain;
    }
    // A fade to silence would otherwise end in denormal numbers, which are very slow to multiply.
    if (bus.targetGain == 0 && bus.gain < INAUDIBLE_GAIN) {
        bus.gain = 0;
    }
}

void Mixer::Fade(std::span<float> block)
{
    for (size_t left = 0; left < block.size(); left += 2) {
        // Equal steps with a clamp reach exactly 0 after about 0.03 seconds, which the test for
        // silence in RenderBlock relies on.
        pauseGain = std::clamp(pauseGain + (isPaused ? -PAUSE_STEP : PAUSE_STEP), 0.0f, 1.0f);
        block[left] *= pauseGain;
        block[left + 1] *= pauseGain;
    }
}

} // namespace Engine
