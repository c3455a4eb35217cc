#include "engine/sound/Mixer.h"

#include <algorithm>
#include <cmath>

namespace Engine {

namespace {

/// Notes start and end on the edges of blocks, which are 1.5 ms long.
constexpr size_t BLOCK_SAMPLES = 2 * 64;
constexpr double LARGEST_DRIFT_SECONDS = 0.15;
/// Notes that are later than this, as after a stall, are left out.
constexpr double LATEST_START_SECONDS = 0.1;
constexpr float INAUDIBLE_GAIN = 1e-6f;
/// The share of the way to its target that a gain moves with each pair of samples.
constexpr float BUS_SMOOTHING = 1.0f / (0.06f * Sampler::SAMPLE_RATE);

} // namespace

void Mixer::LoadInstruments(const std::string& soundFontPath)
{
    std::array<std::unique_ptr<Sampler>, SOUND_BUS_COUNT> samplers;
    for (std::unique_ptr<Sampler>& sampler : samplers) {
        sampler = Sampler::Load(soundFontPath);
        if (!sampler) {
            return;
        }
    }
    const std::lock_guard lock(mutex);
    for (size_t index = 0; index < SOUND_BUS_COUNT; ++index) {
        buses[index].sampler = std::move(samplers[index]);
    }
}

double Mixer::Now() const
{
    const std::lock_guard lock(mutex);
    return now;
}

void Mixer::KeepUpWith(double time)
{
    const std::lock_guard lock(mutex);
    if (std::abs(time - now) > LARGEST_DRIFT_SECONDS) {
        now = time;
    }
    waiting.erase(waiting.begin(), waiting.lower_bound(now - LATEST_START_SECONDS));
}

void Mixer::Schedule(const Note& note)
{
    const std::lock_guard lock(mutex);
    waiting.emplace(note.start, note);
}

void Mixer::EndGroup(Group group, double time)
{
    const std::lock_guard lock(mutex);
    const auto shorten = [=](Note& note) { note.end = note.group == group ? std::min(note.end, time) : note.end; };
    std::erase_if(waiting, [=](const auto& entry) { return entry.second.group == group && entry.first >= time; });
    for (auto& [start, note] : waiting) {
        shorten(note);
    }
    for (SoundingNote& entry : sounding) {
        shorten(entry.note);
    }
}

void Mixer::SetGroupPan(Group group, float pan)
{
    const std::lock_guard lock(mutex);
    for (auto& [start, note] : waiting) {
        note.pan = note.group == group ? pan : note.pan;
    }
    for (const auto& [note, channel] : sounding) {
        if (note.group == group) {
            SamplerOf(note).SetPan(channel, note.instrument.pan + pan);
        }
    }
}

void Mixer::SetBusGain(SoundBus bus, float gain)
{
    const std::lock_guard lock(mutex);
    buses[static_cast<size_t>(bus)].targetGain = gain;
}

void Mixer::Render(std::span<float> samples)
{
    std::ranges::fill(samples, 0.0f);
    while (!samples.empty()) {
        const std::span<float> block = samples.first(std::min(samples.size(), BLOCK_SAMPLES));
        RenderBlock(block);
        samples = samples.subspan(block.size());
    }
}

void Mixer::RenderBlock(std::span<float> block)
{
    // Held for one block only, so that the game's frame need not wait for a whole buffer.
    const std::lock_guard lock(mutex);
    if (buses.front().sampler) {
        StartDueNotes();
        UpdateSoundingNotes();
        for (Bus& bus : buses) {
            AddBus(bus, block);
        }
        limiter.Process(block);
    }
    now += static_cast<double>(block.size() / 2) / Sampler::SAMPLE_RATE;
}

void Mixer::StartDueNotes()
{
    while (!waiting.empty() && waiting.begin()->first <= now) {
        const Note note = waiting.extract(waiting.begin()).mapped();
        Instrument placed = note.instrument;
        placed.pan += note.pan;
        const int channel = SamplerOf(note).StartNote(placed, note.key, note.velocity);
        SamplerOf(note).SetBend(channel, note.detune);
        sounding.push_back({note, channel});
    }
}

void Mixer::UpdateSoundingNotes()
{
    for (const auto& [note, channel] : sounding) {
        if (note.end <= now) {
            SamplerOf(note).EndNote(channel, note.key);
        } else if (note.slide != 0 && note.start < now) {
            const double progress = (now - note.start) / (note.end - note.start);
            SamplerOf(note).SetBend(channel, note.detune + static_cast<float>(note.slide * progress));
        }
    }
    std::erase_if(sounding, [this](const SoundingNote& entry) { return entry.note.end <= now; });
}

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

} // namespace Engine
